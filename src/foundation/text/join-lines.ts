/** For a text of one line. Each gap is looked at once: a pattern around the line break would try it from every blank. */
export const joinLines = (text: string): string =>
  text.replace(/\s+/g, (gap) => (gap.includes('\n') ? ' ' : gap));
