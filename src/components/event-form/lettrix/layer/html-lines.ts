/** Elements that hold lines of text. */
const HOLDERS = 'p, div, li, td, th, h1, h2, h3, h4, h5, h6, blockquote, pre';

const isBlock = (node: Node | null) =>
  node instanceof Element && node.matches(`${HOLDERS}, ul, ol, table, hr`);

function readLines(text: Text): string {
  const holder = text.parentElement?.closest(HOLDERS);
  if (holder) return holder.closest('pre') ? text.data : text.data.replace(/[ \t\r]*\n\s*/g, ' ');
  const data = isBlock(text.previousSibling) ? text.data.trimStart() : text.data;
  return isBlock(text.nextSibling) ? data.trimEnd() : data;
}

/**
 * The source of a page is broken into lines anywhere, and a browser shows a blank there. Only text that no element
 * holds may be plain text, whose lines are its own.
 */
export function joinSourceLines(html: string): string {
  if (!html.includes('\n')) return html;
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode;
    if (text instanceof Text) text.data = readLines(text);
  }
  return body.innerHTML;
}

/** A browser shows nothing of a line break after the last text of a block or before the next one. */
export function endsLine(node: Node): boolean {
  const { previousSibling, nextSibling, parentElement: parent } = node;
  if (nextSibling) return isBlock(nextSibling) && previousSibling !== null && !isBlock(previousSibling);
  return !parent || isBlock(parent) || endsLine(parent);
}

/** Other programs write an empty line as a line break that has a block, or the room between two, to itself. */
export function isEmptyLine(element: Element): boolean {
  if (element.localName === 'br') return isBlock(element.previousSibling) && isBlock(element.nextSibling);
  const [first, second] = element.querySelectorAll('br');
  return element.textContent === '' && !second && first?.closest(HOLDERS) === element;
}
