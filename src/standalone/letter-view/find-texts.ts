/** Elements made for lines of text. Most letters have theirs in a div as well, which may hold anything. */
export const TEXT_BLOCKS = 'p, li, h1, h2, h3, h4, h5, h6';

interface LetterText {
  /** The element that the text stands in, without another between them. */
  parent: HTMLElement;
  node: Node;
  text: string;
}

/** The letter's words where they stand. Blanks that only hold a place, as newsletters are full of, are none. */
export function findTexts(root: HTMLElement): LetterText[] {
  const texts: LetterText[] = [];
  const walker = Document.prototype.createTreeWalker.call(document, root, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const { parentElement: parent, nodeValue } = node;
    const text = nodeValue ?? '';
    if (!(parent instanceof HTMLElement) || parent instanceof HTMLStyleElement) continue;
    if (/[\p{L}\p{N}\p{P}\p{S}]/u.test(text)) texts.push({ parent, node, text });
  }
  return texts;
}
