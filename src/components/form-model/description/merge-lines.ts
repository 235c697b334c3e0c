/** The same line may stand in a text twice. */
function toLines(text: string): string[] {
  const counts = new Map<string, number>();
  return (text ? text.split('\n') : []).map((line) => {
    const count = (counts.get(line) ?? 0) + 1;
    counts.set(line, count);
    return `${line}\n${count}`;
  });
}

/** What was written, changed or taken out between `before` and `mine`, line by line, done to `theirs`. */
export function mergeLines(before: string, mine: string, theirs: string): string {
  const [known, own, other] = [toLines(before), toLines(mine), toLines(theirs)];
  const merged = own.filter((line) => other.includes(line) || !known.includes(line));
  let place = 0;
  for (const line of other) {
    const found = merged.indexOf(line);
    if (found >= 0) place = found + 1;
    else if (!known.includes(line)) merged.splice(place++, 0, line);
  }
  return merged.map((line) => line.slice(0, line.lastIndexOf('\n'))).join('\n');
}
