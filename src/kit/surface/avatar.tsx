/*
 * Fills a square span with the first of picture, initials and icon that can be shown, and puts the
 * children after it. A picture that fails to load is remembered in state, which makes the next
 * draw fall through to the initials or the icon.
 */
import { type ReactNode, useState } from 'react';
import { isRenderable } from '../element/is-renderable';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './avatar.css';

export interface AvatarProps extends Omit<KitElementProps, 'size'> {
  src?: string;
  /**
   * Also rules the initials: without it they are hidden from assistive technology.
   */
  alt?: string;
  /** Pixels. */
  size?: number;
  /** Shown without a picture. */
  initials?: string;
  /** Shown without initials. */
  fallbackIcon?: ReactNode;
}

/** The icon that fits into an avatar of the size, on the grid of 4 pixels. */
export const getAvatarFallbackIconSize = (avatarSize: number): number =>
  Math.max(8, Math.round((avatarSize * 0.6) / 4) * 4);

export function Avatar({
  src,
  alt = '',
  size = 48,
  initials,
  fallbackIcon,
  style,
  children,
  ...rest
}: AvatarProps) {
  // Keeps the failed address instead of a flag, so a new src is tried at once with nothing to
  // reset.
  const [brokenSrc, setBrokenSrc] = useState<string>();
  const hasPicture = Boolean(src) && src !== brokenSrc;
  // Lettering grows with the avatar: a size of 48 gives a font size of 19.2 pixels.
  return (
    <KitElement
      Component="span"
      {...rest}
      baseClassName="kestoAvatar"
      style={{ width: size, height: size, fontSize: size * 0.4, ...style }}
    >
      {hasPicture ? (
        <img
          loading="lazy"
          src={src}
          alt={alt}
          className="kestoAvatar__picture"
          onError={() => setBrokenSrc(src)}
        />
      ) : isRenderable(initials) ? (
        <span aria-hidden={alt ? undefined : true}>{initials}</span>
      ) : (
        fallbackIcon
      )}
      {children}
    </KitElement>
  );
}
