import { isBlock } from './is-block';

/** What the text below is made of. */
const READ_TAG = /^(?:A|BR|LI|SCRIPT|STYLE|TITLE)$/i;
const CELL_TAG = /^T[DH]$/i;
const UNSEEN_TAG = /^(?:SCRIPT|STYLE|TITLE)$/;

/** Marks the edge of a block; edges that meet make one line break. No parsed document holds this character. */
const EDGE = '\0';
/** Stands for a <br>, which is seen; the line breaks of the source between two blocks are not. */
const LINE_BREAK = '\u2028';
const SEEN = /[\S\u00a0\u2028]/;

/**
 * Writes all that can lie in each other as elements that hold nothing: an edge, the end of a cell, or no more than a
 * place. Deep or unclosed markup costs the parser many times its length, and ten kilobytes of it can end the page.
 */
function flatten(html: string): string {
  // The rich editor writes an empty line so.
  return html
    .replace(/<p><\/p>/g, '<p><br></p>')
    .replace(/<(\/?)([a-z][^\s<>/]*)/gi, (tag, slash: string, name: string) => {
      if (READ_TAG.test(name)) return tag;
      if (CELL_TAG.test(name)) return slash ? '<img' : '<wbr';
      return isBlock(name) ? '<hr' : '<wbr';
    });
}

function readLink(link: Element, text: string): string {
  const address = link.getAttribute('href')?.replace(/^mailto:/, '');
  if (!address || address === text || address.startsWith('#')) return text;
  return text ? `${text} ${address}` : address;
}

function readNode(node: Node): string {
  if (node.nodeType === Node.TEXT_NODE) return node.textContent ?? '';
  if (!(node instanceof Element) || UNSEEN_TAG.test(node.tagName)) return '';
  if (node.tagName === 'BR') return LINE_BREAK;
  if (node.tagName === 'HR') return EDGE;
  if (node.tagName === 'IMG') return ' ';
  const text = Array.from(node.childNodes, readNode).join('');
  if (node.tagName === 'A') return readLink(node, text);
  if (node.tagName === 'LI') return `${EDGE}• ${text.split(EDGE).filter(Boolean).join(EDGE)}${EDGE}`;
  return text;
}

/** Keeps the text's own line breaks and wraps nothing; a link is followed by its address. */
export function htmlToText(html: string): string {
  // A parsed document runs no script and loads no picture.
  const { body } = new DOMParser().parseFromString(flatten(html), 'text/html');
  return (
    readNode(body)
      .split(EDGE)
      .filter((block) => SEEN.test(block))
      // The last one of a block only ends its line.
      .map((block) => block.replace(/\u2028$/, '').replaceAll(LINE_BREAK, '\n'))
      .join('\n')
      .trim()
  );
}
