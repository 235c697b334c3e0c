import { findTexts } from './find-texts';
import { closest } from './letter-page';
import { restyle } from './restyle';

/** About as many letters as a line of a phone has. */
const LINE_LETTERS = 30;
const LEAST_COLUMN = '8em';

const hasLongWord = (text: string) => text.split(/[ \t\r\n]+/).some((word) => word.length > LINE_LETTERS);

/** Lets text wrap that was written for a screen of any width. Short cells of tables stay in one piece. */
export function loosenText(letter: HTMLElement): void {
  // Some programs write every blank as one at which no line may end.
  for (const { node, text } of findTexts(letter)) {
    if (text.includes('\u00A0') && hasLongWord(text)) {
      node.nodeValue = text.replace(/(\S)\u00A0(?=\S)/g, '$1 ');
    }
  }
  restyle(letter, { 'overflow-wrap': 'break-word' });
  const texts = findTexts(letter).map(({ parent, text }) => ({
    parent,
    isUnbroken: hasLongWord(text),
    mayWrap: text.length > LINE_LETTERS || !closest(parent, 'table'),
    whiteSpace: getComputedStyle(parent).whiteSpace,
  }));
  for (const { parent, isUnbroken, mayWrap, whiteSpace } of texts) {
    // Unlike "break-word", this also lets a column become narrower than its longest word.
    if (isUnbroken) {
      restyle(parent, { 'overflow-wrap': 'anywhere' });
      // Else down to a single letter, where its neighbours take all the room.
      const box = closest(parent, 'td, th, div');
      if (box) restyle(box, { 'min-width': LEAST_COLUMN });
    }
    if (mayWrap && whiteSpace === 'nowrap') restyle(parent, { 'white-space': 'normal' });
    if (mayWrap && whiteSpace === 'pre') restyle(parent, { 'white-space': 'pre-wrap' });
  }
}
