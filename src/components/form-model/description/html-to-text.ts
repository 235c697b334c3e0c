const BLOCK_TAG = /^(?:P|DIV|H[1-6]|UL|OL|LI|TABLE|TR|BLOCKQUOTE|PRE|HR)$/;
const UNSEEN_TAG = /^(?:SCRIPT|STYLE|TITLE)$/;

/** Marks the edge of a block; edges that meet make one line break. No parsed document holds this character. */
const EDGE = '\0';

function readLink(link: Element, text: string): string {
  const address = link.getAttribute('href')?.replace(/^mailto:/, '');
  if (!address || address === text || address.startsWith('#')) return text;
  return text ? `${text} ${address}` : address;
}

function readNode(node: Node): string {
  if (node.nodeType === Node.TEXT_NODE) return node.textContent ?? '';
  if (!(node instanceof Element) || UNSEEN_TAG.test(node.tagName)) return '';
  if (node.tagName === 'BR') return '\n';
  const text = Array.from(node.childNodes, readNode).join('');
  if (node.tagName === 'A') return readLink(node, text);
  if (node.tagName === 'LI') return `${EDGE}• ${text.split(EDGE).filter(Boolean).join(EDGE)}${EDGE}`;
  if (node.tagName === 'TD' || node.tagName === 'TH') return `${text} `;
  return BLOCK_TAG.test(node.tagName) ? `${EDGE}${text}${EDGE}` : text;
}

/** Keeps the text's own line breaks and wraps nothing; a link is followed by its address. */
export function htmlToText(html: string): string {
  // A parsed document runs no script and loads no picture.
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  return readNode(body)
    .split(EDGE)
    .filter((block) => block.trim() !== '')
    .join('\n')
    .trim();
}
