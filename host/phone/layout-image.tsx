import { useState } from 'react';
import { Icon } from './icon';
import { getImageAddress } from './toolbar-layout';

interface LayoutImageProps {
  image: string | undefined;
  size?: number;
  /** Drawn when the page names no picture, or one that does not load. */
  fallback?: string;
}

export function LayoutImage({ image, size = 24, fallback }: LayoutImageProps) {
  const [failed, setFailed] = useState<string>();
  if (!image || failed === image) return fallback ? <Icon svg={fallback} size={size} /> : null;
  return (
    <img src={getImageAddress(image)} width={size} height={size} alt="" onError={() => setFailed(image)} />
  );
}
