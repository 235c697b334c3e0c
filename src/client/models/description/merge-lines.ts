import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { isBlock } from './is-block';

interface Place {
  /** New lines in front of it. */
  written: readonly string[];
  /** The line itself, unless it was taken out. */
  kept?: string;
}

interface Format {
  split: (text: string) => string[];
  separator: string;
  /** By it a line is known again. */
  getKey: (line: string) => string;
}

const PLAIN: Format = { split: (text) => text.split(/\r?\n/), separator: '\n', getKey: (line) => line };

const BLOCK_EDGE = /<\/?(?:p|h\d|[ou]l|li|t\w+|pre|blockquote)\b/;

/** As the editor does with text outside of paragraphs, such as a call's code, and with the lines of other programs. */
function toParagraph(html: string): string {
  const end = html.search(BLOCK_EDGE);
  const text = end < 0 ? html : html.slice(0, end);
  const isSeen = /<br\b/.test(text) || text.replace(/<[^>]*>/g, '').trim() !== '';
  return isSeen ? `<p>${text}</p>${html.slice(text.length)}` : html;
}

/** Each line becomes a paragraph. */
function toParagraphs(html: string): string {
  const text = html
    // Of other blocks the editor keeps the lines alone.
    .replace(/<\/?(?!hr\b)(\w+)[^>]*>/g, (tag, name) => (isBlock(name) && !BLOCK_EDGE.test(tag) ? '\0' : tag))
    .split('\0')
    .map(toParagraph)
    .join('');
  return text.replace(/<p\b.*?<\/p>/gs, (paragraph) =>
    paragraph.replace(/<br *\/?>(?=\s*<\/p>)/g, '').replace(/<br *\/?>/g, '</p><p>'),
  );
}

/** A paragraph or an item is a line, as is the start or end of a list. Each program spells markup in its own way. */
const RICH: Format = {
  split: (html) =>
    toParagraphs(html).split(
      /(?<=<(?:[ou]l|blockquote)[^>]*>|<\/(?:[ou]l|li|blockquote)>)|(?<=<\/(?:p|h\d|table|pre)>)(?!<\/)/,
    ),
  separator: '',
  // Quotes, blanks and other signs are spelled in several ways, too.
  getKey: (line) => line.replace(/<[^>]*>|&#?\w+;|[\s"'>]/g, '') || line.trim(),
};

/** What became of each line in `text`. One more place stands for the end. */
function trace(lines: readonly string[], text: readonly string[], getKey: Format['getKey']): Place[] {
  const [known, found] = [lines.map(getKey), text.map(getKey)];
  // How many lines the two have in common from there on: by itself, a blank line could be any other one.
  const common: number[][] = [[]];
  for (const key of [...known].reverse()) {
    const [next = []] = common;
    const row: number[] = [];
    for (let place = text.length - 1; place >= 0; place--) {
      row[place] =
        key === found[place] ? (next[place + 1] ?? 0) + 1 : Math.max(next[place] ?? 0, row[place + 1] ?? 0);
    }
    common.unshift(row);
  }
  const count = (line: number, place: number) => common[line]?.[place] ?? 0;

  let place = 0;
  const places = known.map((key, line) => {
    const start = place;
    // What is written in place of a line stays there.
    const isWritten = () => found[place] !== key && count(line, place + 1) >= count(line + 1, place);
    while (place < text.length && isWritten()) place++;
    const written = text.slice(start, place);
    return { written, kept: found[place] === key ? text[place++] : undefined };
  });
  return [...places, { written: text.slice(place) }];
}

const isWithin = (lines: readonly string[], others: readonly string[]) => {
  let found = 0;
  for (const line of others) if (line === lines[found]) found++;
  return found === lines.length;
};

interface Gap {
  theirs: readonly string[];
  mine: readonly string[];
  /** Of both, in their order. */
  all: readonly string[];
}

const NOTHING: Gap = { theirs: [], mine: [], all: [] };

/** Both may have written the same, and one of them more. */
function joinWritten({ theirs, mine, all }: Gap, getKey: Format['getKey']): readonly string[] {
  const [other, own] = [theirs.map(getKey), mine.map(getKey)];
  if (isWithin(other, own)) return mine;
  return isWithin(own, other) ? theirs : all;
}

/** What was written, changed or taken out between `before` and `mine`, line by line, done to `theirs`. */
export function mergeLines(
  before: string,
  mine: string,
  theirs: string,
  isRich = FORMATTED_EVENT_DESCRIPTION_ENABLED,
): string {
  if (mine === before) return theirs;
  if (theirs === before) return mine;
  const { split, separator, getKey } = isRich ? RICH : PLAIN;
  const toLines = (text: string) => (text ? split(text) : []);
  const lines = toLines(before);
  const other = trace(lines, toLines(theirs), getKey);
  /** Since the last line that both have left. */
  let gap = NOTHING;
  const merged = trace(lines, toLines(mine), getKey).flatMap(({ written, kept }, index) => {
    const { written: added = [], kept: current } = other[index] ?? {};
    // Above a line that the other has written anew.
    const isAbove = kept !== undefined && current === undefined;
    gap = {
      theirs: [...gap.theirs, ...added],
      mine: [...gap.mine, ...written],
      all: [...gap.all, ...(isAbove ? [...written, ...added] : [...added, ...written])],
    };
    if (kept === undefined || current === undefined) return [];
    const above = joinWritten(gap, getKey);
    gap = NOTHING;
    return [...above, kept === lines[index] ? current : kept];
  });
  return [...merged, ...joinWritten(gap, getKey)].join(separator);
}
