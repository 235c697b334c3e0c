import { useState } from 'react';
import { Icon } from './icon';
import { getImageAddress } from './toolbar-layout';

interface LayoutImageProps {
  image: string | undefined;
  size?: number;
  /** Drawn when the page names no picture, or one that does not load. */
  fallback?: string;
}

/** Tinted like the text around it, as a phone does: the page chooses its files once, and the theme may change. */
export function LayoutImage({ image, size = 24, fallback }: LayoutImageProps) {
  const [failed, setFailed] = useState<string>();
  if (!image || failed === image) return fallback ? <Icon svg={fallback} size={size} /> : null;
  const address = getImageAddress(image);
  return (
    <span className="layout-image" style={{ WebkitMaskImage: `url(${JSON.stringify(address)})` }}>
      <img src={address} width={size} height={size} alt="" onError={() => setFailed(image)} />
    </span>
  );
}
