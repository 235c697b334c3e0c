import { isBlock } from '@/client/models';

/** What lies in a row or a grid stands apart, whatever it is by itself. */
const isEdge = (node: Node | null) =>
  node instanceof HTMLElement &&
  (isBlock(node.localName, node.style.display) || /flex|grid/.test(node.parentElement?.style.display ?? ''));

function findHolder(node: Node): Element | null {
  let holder = node.parentElement;
  while (holder && !isEdge(holder)) holder = holder.parentElement;
  return holder;
}

/** Those of a program, and of most chats. */
function showsLineBreaks({ parentElement: parent }: Node): boolean {
  const holder = parent?.closest('pre, [style*="white-space" i]');
  // Read as it is written: newer browsers copy a part of the property, which older ones do not know.
  const [, value] = /white-space(?:-collapse)?:\s*(\w+)/i.exec(holder?.getAttribute('style') ?? '') ?? [];
  return /^(?:pre|break)/i.test(value ?? holder?.localName ?? '');
}

/** Stands for a line break until the markup is written out. */
const LINE_BREAK = '\u2028';

/**
 * The source of a page is broken into lines anywhere, and a browser shows a blank there. Only text that no element
 * holds may be plain text, whose lines are its own.
 */
function readLines(text: Text): string {
  if (!showsLineBreaks(text)) {
    if (findHolder(text)) return text.data.replace(/[ \t]*\n\s*/g, ' ');
    if (isEdge(text.previousSibling)) text.data = text.data.trimStart();
    if (isEdge(text.nextSibling)) text.data = text.data.trimEnd();
  }
  return text.data.replaceAll('\n', LINE_BREAK);
}

/** HTML that shows the same lines when styles are gone, and all elements but the `kept` ones. */
export function writeLines(body: HTMLElement, kept: readonly string[]): string {
  for (const element of body.querySelectorAll(':not(br)')) {
    if (!isEdge(element) || kept.includes(element.localName)) continue;
    // One made by the page would have pictures load and scripts run.
    const line = body.ownerDocument.createElement('div');
    element.replaceWith(line);
    line.append(element);
  }
  const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode;
    if (text instanceof Text && text.data.includes('\n')) text.data = readLines(text);
  }
  return body.innerHTML.replaceAll(LINE_BREAK, '<br>');
}

/** A browser shows nothing of a line break after the last text of a block or before the next one. */
export function endsLine(node: Node): boolean {
  const { previousSibling, nextSibling, parentElement: parent } = node;
  if (nextSibling) return isEdge(nextSibling) && previousSibling !== null && !isEdge(previousSibling);
  return !parent || isEdge(parent) || endsLine(parent);
}

/** Other programs write an empty line as a line break that has a block, or the room between two, to itself. */
export function isEmptyLine(element: Element): boolean {
  const { previousSibling, nextSibling } = element;
  if (element.localName === 'br') return isEdge(nextSibling) && (!previousSibling || isEdge(previousSibling));
  const [first, second] = element.querySelectorAll('br');
  return element.textContent === '' && !second && first !== undefined && findHolder(first) === element;
}
