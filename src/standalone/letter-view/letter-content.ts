import { find } from './letter-page';

export interface LetterText {
  /** The element that the text stands in. Formulas, which have no styles in every web view, go with what is around. */
  parent: HTMLElement;
  node: Node;
  text: string;
}

export interface LetterContent {
  /** In the document's order: what lies around an element comes before it. */
  elements: HTMLElement[];
  /** The letter's words where they stand. Blanks that only hold a place, as newsletters are full of, are none. */
  texts: LetterText[];
  /** What comes after the last element that was read, if anything does. */
  rest: Node | null;
}

/** More than long threads have. Whatever comes after them stays as it was written, and can be scrolled to. */
const MOST_ELEMENTS = 5000;

export function readLetter(): LetterContent {
  const content: LetterContent = { elements: [], texts: [], rest: null };
  const walker = Document.prototype.createTreeWalker.call(
    document,
    find('#mail-scale-wrapper'),
    NodeFilter.SHOW_ELEMENT + NodeFilter.SHOW_TEXT,
  );
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    if (content.elements.length === MOST_ELEMENTS) {
      content.rest = node;
      break;
    }
    if (node instanceof HTMLElement) content.elements.push(node);
    if (node.nodeType !== Node.TEXT_NODE) continue;
    let parent: Element | null = node.parentElement;
    while (parent && !(parent instanceof HTMLElement)) parent = parent.parentElement;
    const text = node.nodeValue ?? '';
    if (!parent || parent instanceof HTMLStyleElement) continue;
    if (/[\p{L}\p{N}\p{P}\p{S}]/u.test(text)) content.texts.push({ parent, node, text });
  }
  return content;
}
