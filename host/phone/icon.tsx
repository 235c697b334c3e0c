import type { CSSProperties } from 'react';

interface IconProps {
  /** The text of an SVG file. */
  svg: string;
  size?: number;
}

export function Icon({ svg, size = 22 }: IconProps) {
  const style = { '--icon-size': `${size}px` } as CSSProperties;
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings come with the build
  return <span className="icon" style={style} aria-hidden dangerouslySetInnerHTML={{ __html: svg }} />;
}
