/*
 * Fills the icon place of a tile: a spinner while loading, then the thumbnail, or the file type's
 * icon if there is no thumbnail or it cannot be loaded.
 */
import { type ComponentType, useState } from 'react';
import { Spinner } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './tiles.module.css';

const ICON_TEST_ID = 'attach-thumb-icon';

function ImgWithFallbackIcon({ url, Icon }: { url: string; Icon: ComponentType }) {
  // A failed picture gives way to the icon, and it stays so for as long as this component is
  // mounted.
  const [hasFailed, setHasFailed] = useState(false);
  if (hasFailed) return <Icon {...getTestIdProps(ICON_TEST_ID)} />;
  return (
    <img
      src={url}
      alt=""
      className={styles.thumbnail}
      onError={() => setHasFailed(true)}
      {...getTestIdProps('attach-thumb')}
    />
  );
}

interface AttachThumbnailProps {
  isLoading?: boolean;
  /** Of the file's type. */
  Icon: ComponentType;
  thumbUrl?: string;
}

export function AttachThumbnail({ isLoading, Icon, thumbUrl }: AttachThumbnailProps) {
  if (isLoading) return <Spinner size="small" />;
  return thumbUrl ? (
    <ImgWithFallbackIcon url={thumbUrl} Icon={Icon} />
  ) : (
    <Icon {...getTestIdProps(ICON_TEST_ID)} />
  );
}
