import type { LetterText } from './letter-content';
import { closest } from './letter-page';
import { restyle, restyleEach } from './restyle';

/** About as many letters as a line of a phone has. */
export const LINE_LETTERS = 30;
const LEAST_COLUMN = '8em';
/** On the screen. */
const READABLE_PX = 12;
/** Letters hide their notes for other programs in tiny text. */
const HIDDEN_PX = 3;

const hasLongWord = (text: string) => text.split(/[ \t\r\n]+/).some((word) => word.length > LINE_LETTERS);
const hasColumns = (text: string) => /\S(\t| {3,})\S/.test(text);

/** Lets text wrap that was written for a screen of any width. Short cells of tables stay in one piece. */
export function loosenTexts(texts: readonly LetterText[]): void {
  const measured = texts.map(({ parent, node, text }) => ({
    parent,
    node,
    text,
    isUnbroken: hasLongWord(text),
    mayWrap: text.length > LINE_LETTERS || !closest(parent, 'table'),
    whiteSpace: getComputedStyle(parent).whiteSpace,
  }));
  for (const { parent, node, text, isUnbroken, mayWrap, whiteSpace } of measured) {
    if (whiteSpace === 'pre' && hasColumns(text)) {
      restyle(closest(parent, 'pre') ?? parent, { 'overflow-x': 'auto' });
      continue;
    }
    // Some programs write every blank as one at which no line may end.
    const loose = isUnbroken ? text.replace(/(\S)\u00A0(?=\S)/g, '$1 ') : text;
    if (loose !== text) node.nodeValue = loose;
    if (hasLongWord(loose)) {
      // Unlike "break-word", this also lets a column become narrower than its longest word.
      restyle(parent, { 'overflow-wrap': 'anywhere' });
      // Else down to a single letter, where its neighbours take all the room.
      const box = closest(parent, 'td, th, div');
      if (box) restyle(box, { 'min-width': LEAST_COLUMN });
    }
    if (mayWrap && whiteSpace === 'nowrap') restyle(parent, { 'white-space': 'normal' });
    if (mayWrap && whiteSpace === 'pre') restyle(parent, { 'white-space': 'pre-wrap' });
  }
}

/** Enlarges what is too small to read once it is scaled. */
export function enlargeTexts(texts: readonly LetterText[], getScale: (parent: HTMLElement) => number): void {
  const parents = texts.map(({ parent }) => parent);
  restyleEach(parents, (parent) => {
    const { fontSize, lineHeight, paddingLeft, paddingRight } = getComputedStyle(parent);
    const size = Number.parseFloat(fontSize);
    const readable = READABLE_PX / getScale(parent);
    if (size <= HIDDEN_PX || size >= readable) return undefined;
    const styles: Record<string, string> = {
      'font-size': `${readable}px`,
      // Lines whose height is given in pixels would run into each other.
      'line-height': String(Math.max(1, Number.parseFloat(lineHeight) / size) || 'normal'),
    };
    if (parent instanceof HTMLTableCellElement) {
      // And so would columns.
      styles['padding-left'] = `max(0.3em, ${paddingLeft})`;
      styles['padding-right'] = `max(0.3em, ${paddingRight})`;
    }
    return styles;
  });
}
