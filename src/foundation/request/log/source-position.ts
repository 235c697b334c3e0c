export interface SourcePosition {
  fn: string;
  file: string;
  line: number;
  column: number;
}

/** Entries have a place for the caller's position, but nothing finds it out. */
export const UNKNOWN_POSITION: Readonly<SourcePosition> = {
  fn: 'unknown',
  file: 'unknown',
  line: 0,
  column: 0,
};

const STACK_ROWS = [
  // at name (https://host/file.js:1:2)
  /\bat\s+(?<name>.+?)\s*\((?<location>(?:https?:|file:|\/).*:\d+)\)/,
  // at https://host/file.js:1:2
  /\bat\s+(?<location>(?:https?:|file:|\/)\S*:\d+)/,
  // name@https://host/file.js:1:2
  /^(?<name>[^@]*)@(?<location>(?:https?:|file:|\/)\S*:\d+)/,
  /^(?<location>https?:\/\/\S+)/,
];

/** Reads one line of an error's stack, as any of the browsers writes it. */
export function parseStackRow(row: string): SourcePosition | null {
  const trimmed = row.trim();
  for (const pattern of STACK_ROWS) {
    const { name, location } = pattern.exec(trimmed)?.groups ?? {};
    if (!location) continue;
    const [, file = location, line = 0, column = 0] = /^(.*?)(?::(\d+))?(?::(\d+))?$/.exec(location) ?? [];
    return { fn: name?.trim() || '<anonymous>', file, line: Number(line), column: Number(column) };
  }
  return null;
}
