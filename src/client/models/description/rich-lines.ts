import { isBlock } from './is-block';

/** A line, and where it stands. */
export interface Line {
  text: string;
  /** The tags of the lists, items and quotes around it. */
  holders: readonly string[];
  /** How many of them a line above may have begun. */
  shared: number;
  /** Fewer than that, once the line that has begun them is gone. */
  left?: number;
}

const ITEM = '<li>';
const isList = (tag = '') => /^<[ou]l/.test(tag);

/** Tags that nobody closes would grow with each line. */
const MOST_MARKS = 20;

const getName = (tag: string) => /^<\/?([a-z]\w*)/i.exec(tag)?.[1]?.toLowerCase() ?? '';

const close = (tags: readonly string[]) =>
  tags.reduceRight((html, tag) => (tag ? `${html}</${getName(tag)}>` : html), '');

/** What is still open after the end of a tag. */
function leave(tags: readonly string[], name: string): readonly string[] {
  const place = tags.map(getName).lastIndexOf(name);
  return place < 0 ? tags : tags.slice(0, place);
}

/** Text outside of paragraphs becomes one, as it does in the editor, and so does each line of a paragraph. */
export function readRichLines(html: string): Line[] {
  const lines: Line[] = [];
  let holders: readonly string[] = [];
  /** The place of the first item that has no line yet. */
  let begun = Number.POSITIVE_INFINITY;
  let paragraph = '<p>';
  /** What is bold, say, goes on being so in the next line. */
  let marks: readonly string[] = [];
  let text = '';
  /** Even if there is no text. */
  let isLine = false;
  /** A table is one line, whatever it holds. */
  let tables = 0;

  const end = (line = paragraph + text + close([paragraph, ...marks])) => {
    if (isLine || text.replace(/<[^>]*>/g, '').trim()) {
      lines.push({ text: line, holders, shared: Math.min(begun, holders.length) });
      begun = Number.POSITIVE_INFINITY;
    }
    isLine = false;
    text = marks.join('');
  };

  for (const token of html.split(/(<\/?[a-z][^>]*>)/i)) {
    const name = getName(token);
    const isEnd = token[1] === '/';
    const isWhole = name === 'table' || name === 'pre';
    if (tables > 0) {
      text += token;
      if (isWhole) tables += isEnd ? -1 : 1;
      isLine = tables === 0;
      if (isLine) end(text);
    } else if (name === 'br') {
      isLine = true;
      end();
    } else if (!isBlock(name)) {
      text += token;
      if (isEnd) marks = leave(marks, name);
      else if (name && name !== 'img' && marks.length < MOST_MARKS) marks = [...marks, token];
    } else {
      end();
      paragraph = '<p>';
      const last = holders[holders.length - 1];
      // An item may be left open where the next one begins.
      if (isEnd || (name === 'li' && last === ITEM)) holders = leave(holders, name);
      if (isEnd) continue;
      if (isWhole) {
        tables = 1;
        text = token;
      } else if (name === 'li') {
        begun = Math.min(begun, holders.length);
        holders = [...holders, ITEM];
      } else if (/^(?:[ou]l|blockquote)$/.test(name)) {
        // Of its tag the editor keeps the first number. Some programs write a list beside the item that it belongs to.
        const [start = ''] = / start="?(?!1\D)\d+"?/.exec(token) ?? [];
        if (isList(last)) holders = [...holders, ITEM];
        // With a number of its own it does not go on with the one above.
        if (start) begun = Math.min(begun, holders.length);
        holders = [...holders, `<${name}${start}>`];
      } else {
        isLine = /^(?:p|h[1-6r])$/.test(name);
        if (name === 'hr') end(token);
        else if (isLine) paragraph = token;
      }
    }
  }
  end();
  return lines;
}

/** How much of what is open after a line goes on in the next one. */
export function countShared({ holders }: Line, next: Line): number {
  const { left = next.shared } = next;
  // Somebody may have cut the list in two above this line, and its end begins with another number.
  const isSame = (tag: string, place: number) => getName(tag) === getName(holders[place] ?? '');
  const parting = next.holders.findIndex((tag, place) => place >= left || !isSame(tag, place));
  return parting < 0 ? next.holders.length : parting;
}

export function writeRichLines(lines: readonly Line[]): string {
  let html = '';
  let last: Line = { text: '', holders: [], shared: 0 };
  const open: string[] = [];
  for (const line of lines) {
    const kept = countShared(last, line);
    const tags = line.holders.slice(kept);
    // An item that is gone leaves its place to those under it.
    for (let place = 0; place < line.shared - kept; place++) {
      if (tags[place] === ITEM && isList(tags[place + 1])) tags.fill('', place, place + 2);
    }
    html += close(open.splice(kept, open.length, ...tags)) + tags.join('') + line.text;
    last = line;
  }
  return html + close(open);
}
