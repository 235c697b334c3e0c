import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { countShared, type Line, readRichLines, writeRichLines } from './rich-lines';

interface Place {
  /** New lines in front of it. */
  written: readonly Line[];
  /** The line itself, unless it was taken out. */
  kept?: Line;
}

const PLAIN = {
  read: (text: string) => text.split(/\r?\n/).map((line): Line => ({ text: line, holders: [], shared: 0 })),
  write: (lines: readonly Line[]) => lines.map(({ text }) => text).join('\n'),
  /** By it a line is known again. */
  getKey: ({ text }: Line) => text,
};

const RICH: typeof PLAIN = {
  read: readRichLines,
  write: writeRichLines,
  // Each program spells markup in its own way, and quotes, blanks and other signs, too.
  getKey: ({ text }) => text.replace(/<[^>]*>|&#?\w+;|[\s"'>]/g, '') || text.trim(),
};

/** What became of each line in `text`. One more place stands for the end. */
function trace(lines: readonly Line[], text: readonly Line[], getKey: typeof PLAIN.getKey): Place[] {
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

/** One after the other, but what goes on with the line above stays under it. */
function weave(above: Line | undefined, first: readonly Line[], second: readonly Line[]): Line[] {
  const woven: Line[] = [];
  const rest = [...second];
  let last = above;
  for (const line of first) {
    while (last && rest[0] && countShared(last, rest[0]) > countShared(last, line)) {
      last = rest[0];
      woven.push(last);
      rest.shift();
    }
    woven.push(line);
    last = line;
  }
  return [...woven, ...rest];
}

interface Gap {
  theirs: readonly Line[];
  mine: readonly Line[];
  /** Of both, in their order. */
  all: readonly Line[];
}

const NOTHING: Gap = { theirs: [], mine: [], all: [] };

/** Both may have written the same, and one of them more. */
function joinWritten({ theirs, mine, all }: Gap, getKey: typeof PLAIN.getKey): readonly Line[] {
  const [other, own] = [theirs.map(getKey), mine.map(getKey)];
  if (isWithin(other, own)) return mine;
  return isWithin(own, other) ? theirs : all;
}

/** What stands under an item does not pass to the one above when somebody else takes the item out. */
function partLines(gone: Line | undefined, below: Place | undefined, written: readonly Line[]): void {
  const next = below?.written[0] ?? below?.kept;
  const isReplaced = written.some(({ holders }) => holders.length === gone?.holders.length);
  if (gone && next && !isReplaced) next.left = Math.min(next.shared, gone.left ?? gone.shared);
}

/** One may have changed the text of a line, and the other its place. */
function joinLine(before: Line | undefined, mine: Line, theirs: Line): Line {
  const { text } = mine.text === before?.text ? theirs : mine;
  const isMoved = mine.shared !== before?.shared || String(mine.holders) !== String(before.holders);
  return { ...(isMoved ? mine : theirs), text, left: undefined };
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
  const { read, write, getKey } = isRich ? RICH : PLAIN;
  const toLines = (text: string) => (text ? read(text) : []);
  const lines = toLines(before);
  const own = trace(lines, toLines(mine), getKey);
  const other = trace(lines, toLines(theirs), getKey);
  const merged: Line[] = [];
  /** Since the last line that both have left. */
  let gap = NOTHING;
  own.forEach(({ written, kept }, index) => {
    const { written: added = [], kept: current } = other[index] ?? {};
    // Above a line that the other has written anew.
    const isAbove = kept && !current;
    const last = [...merged, ...gap.all].pop();
    gap = {
      theirs: [...gap.theirs, ...added],
      mine: [...gap.mine, ...written],
      all: [...gap.all, ...(isAbove ? weave(last, written, added) : weave(last, added, written))],
    };
    if (kept && current) {
      merged.push(...joinWritten(gap, getKey), joinLine(lines[index], kept, current));
      gap = NOTHING;
      return;
    }
    if (kept) partLines(kept, own[index + 1], gap.theirs);
    else partLines(current, other[index + 1], gap.mine);
  });
  return write([...merged, ...joinWritten(gap, getKey)]);
}
