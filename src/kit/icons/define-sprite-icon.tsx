/*
 * Makes icon components whose drawing lies once in the page's sprite and is named by its id.
 * defineLineIcon wraps the lines into a symbol, and defineSpriteIcon ties that text to a
 * component. The symbol is handed over by the first render or by mountIcon, whichever comes first.
 */
import { useState } from 'react';
import { getPageSprite } from './page-sprite';
import { SpriteIcon, type SpriteIconProps } from './sprite-icon';
import { SvgSymbol } from './svg-symbol';

interface IconProps extends Omit<SpriteIconProps, 'iconId' | 'width' | 'height'> {
  width?: number | string;
  height?: number | string;
}

export interface SpriteIconComponent {
  (props: IconProps): React.JSX.Element;
  displayName: string;
  /** Puts the drawing into the page's sprite; the first showing of the icon does it, too. */
  mountIcon: () => void;
}

function defineSpriteIcon(
  displayName: string,
  iconId: string,
  viewBox: string,
  symbolText: string,
  defaultWidth: number,
  defaultHeight: number,
  attributes?: Partial<SpriteIconProps>,
): SpriteIconComponent {
  // Belongs to the icon's definition, not to one showing of it, so twenty copies on a page still
  // add one symbol.
  let isMounted = false;
  const mountIcon = () => {
    if (isMounted) return;
    isMounted = true;
    getPageSprite()?.add(new SvgSymbol(symbolText));
  };

  const Icon = ({ width, height, ...rest }: IconProps) => {
    // As an initialiser it runs during the first render of each copy, so the symbol is handed over
    // before the markup that names it is committed. The state itself is not used.
    useState(mountIcon);
    return (
      <SpriteIcon
        {...attributes}
        viewBox={viewBox}
        {...rest}
        iconId={iconId}
        width={toSize(width, defaultWidth)}
        height={toSize(height, defaultHeight)}
      />
    );
  };
  return Object.assign(Icon, { displayName, mountIcon });
}

function toSize(given: number | string | undefined, fallback: number): number {
  // Number('') is 0 and would make the icon vanish, so an empty string counts as not given. "40"
  // becomes 40, while "left", "40px" and undefined give NaN and fall back.
  const size = given === '' ? Number.NaN : Number(given);
  return Number.isFinite(size) ? size : fallback;
}

/**
 * Stands on the outer group, so a stroke-width in groupAttributes, on the inner one, overrides it
 * for the lines.
 */
const LINE_ATTRIBUTES =
  'fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"';

/** An icon drawn with lines in a square of 24 pixels, as most of the set is. */
export function defineLineIcon(
  displayName: string,
  iconId: string,
  lines: string,
  width = 24,
  height = 24,
  groupAttributes = '',
): SpriteIconComponent {
  const viewBox = `0 0 ${width} ${height}`;
  return defineSpriteIcon(
    displayName,
    iconId,
    viewBox,
    `<symbol xmlns="http://www.w3.org/2000/svg" id="${iconId}" viewBox="${viewBox}"><g ${LINE_ATTRIBUTES}><g ${groupAttributes}>${lines}</g></g></symbol>`,
    width,
    height,
  );
}
