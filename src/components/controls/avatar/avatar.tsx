/*
 * Draws an avatar with a user icon as its fallback, in two variants, of which a config constant
 * picks the one exported as Avatar. One passes its picture straight on; the other first loads it
 * through a detached Image.
 */
import { memo, useEffect, useState } from 'react';
import { AVATAR_WITH_PLACEHOLDER } from '@/config/constants';
import { getAvatarFallbackIconSize, Avatar as KitAvatar, type AvatarProps as KitAvatarProps } from '@/kit';
import { Icon24User } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './avatar.module.css';

export interface AvatarProps extends KitAvatarProps {
  testId?: string;
}

const DefaultAvatar = memo(function DefaultAvatar({ size = 20, testId, ...rest }: AvatarProps) {
  const iconSize = getAvatarFallbackIconSize(size);
  return (
    <KitAvatar
      size={size}
      fallbackIcon={<Icon24User width={iconSize} height={iconSize} className={styles.fallback} />}
      {...rest}
      {...getTestIdProps(testId)}
    />
  );
});

/** Shows its picture only once that has loaded. */
export const AvatarWithPlaceholder = memo(function AvatarWithPlaceholder({ src, ...rest }: AvatarProps) {
  const [loadedSrc, setLoadedSrc] = useState<string>();

  useEffect(() => {
    if (!src) return;
    const image = new Image();
    image.onload = () => setLoadedSrc(src);
    image.src = src;
    // Without this, a late load of an earlier src would overwrite loadedSrc and hide the current
    // picture.
    return () => {
      image.onload = null;
    };
  }, [src]);

  // Comparing with the current src brings the fallback back as soon as src changes, with no state
  // to reset. A picture that fails to load leaves the fallback in place.
  return <DefaultAvatar {...rest} src={src === loadedSrc ? src : undefined} />;
});

export const Avatar = AVATAR_WITH_PLACEHOLDER ? AvatarWithPlaceholder : DefaultAvatar;
