interface Place {
  /** New lines in front of it. */
  written: readonly string[];
  isKept: boolean;
}

const toLines = (text: string) => (text ? text.split(/\r?\n/) : []);

/** What became of each line in `text`. One more place stands for the end. */
function trace(lines: readonly string[], text: readonly string[]): Place[] {
  // How many lines the two have in common from there on: by itself, a blank line could be any other one.
  const common: number[][] = [[]];
  for (const line of [...lines].reverse()) {
    const [next = []] = common;
    const row: number[] = [];
    for (let place = text.length - 1; place >= 0; place--) {
      row[place] =
        line === text[place] ? (next[place + 1] ?? 0) + 1 : Math.max(next[place] ?? 0, row[place + 1] ?? 0);
    }
    common.unshift(row);
  }
  const count = (line: number, place: number) => common[line]?.[place] ?? 0;

  let place = 0;
  const places = lines.map((known, line) => {
    const start = place;
    while (text[place] !== known && count(line, place + 1) > count(line + 1, place)) place++;
    const written = text.slice(start, place);
    const isKept = text[place] === known;
    if (isKept) place++;
    return { written, isKept };
  });
  return [...places, { written: text.slice(place), isKept: false }];
}

const isWithin = (lines: readonly string[], others: readonly string[]) => {
  let found = 0;
  for (const line of others) if (line === lines[found]) found++;
  return found === lines.length;
};

/** Both may have written the same, and one of them more. */
function joinWritten(theirs: readonly string[], mine: readonly string[]): readonly string[] {
  if (isWithin(theirs, mine)) return mine;
  return isWithin(mine, theirs) ? theirs : [...theirs, ...mine];
}

/** What was written, changed or taken out between `before` and `mine`, line by line, done to `theirs`. */
export function mergeLines(before: string, mine: string, theirs: string): string {
  if (mine === before) return theirs;
  if (theirs === before) return mine;
  const lines = toLines(before);
  const other = trace(lines, toLines(theirs));
  return trace(lines, toLines(mine))
    .flatMap(({ written, isKept }, index) => [
      ...joinWritten(other[index]?.written ?? [], written),
      ...(isKept && other[index]?.isKept ? [lines[index]] : []),
    ])
    .join('\n');
}
