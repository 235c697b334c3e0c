import { findTexts } from './find-texts';
import { restyle } from './restyle';

/** On the screen. What is hardly smaller stays as it is. */
const READABLE_PX = 8;
const TOLERABLE_PX = 7.5;
/** Letters hide their notes for other programs in tiny text. */
const HIDDEN_PX = 3;

interface Scaled {
  element: HTMLElement;
  scale: number;
}

/** Enlarges the text that would be too small once its element is scaled, and answers which elements had such text. */
export function keepTextReadable(all: readonly Scaled[]): Set<HTMLElement> {
  const small = all.flatMap(({ element, scale }) =>
    findTexts(element).flatMap(({ parent }) => {
      const { fontSize, lineHeight, paddingLeft, paddingRight } = getComputedStyle(parent);
      const size = Number.parseFloat(fontSize);
      if (size <= HIDDEN_PX || size * scale >= TOLERABLE_PX) return [];
      const styles: Record<string, string> = {
        'font-size': `${READABLE_PX / scale}px`,
        // Lines whose height is given in pixels would run into each other.
        'line-height': String(Math.max(1, Number.parseFloat(lineHeight) / size) || 'normal'),
      };
      if (parent instanceof HTMLTableCellElement) {
        // And so would columns.
        styles['padding-left'] = `max(0.3em, ${paddingLeft})`;
        styles['padding-right'] = `max(0.3em, ${paddingRight})`;
      }
      return [{ element, parent, styles }];
    }),
  );
  for (const { parent, styles } of small) restyle(parent, styles);
  return new Set(small.map(({ element }) => element));
}
