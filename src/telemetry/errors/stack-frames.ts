export interface StackFrame {
  /** The line as it stands in the stack. */
  text: string;
  fn: string;
  source: string;
  line: number;
  col: number;
}

/** Longer lines are no frames but quoted texts, which would keep the patterns busy. */
const longestFrame = 1000;

const location = String.raw`((?:http|file|[/:<a-z])[^)\s]*:\d+)`;
const forms = [
  new RegExp(String.raw`^\s*at\s+(?:(\S+).*\()?${location}\)?`),
  new RegExp(`^(.*?)(?:/<)*@${location}$`),
  /^()(https?:\/\/.*)$/,
];

function parseLine(text: string): StackFrame | undefined {
  if (text.length > longestFrame) return undefined;
  for (const form of forms) {
    const [, fn, place] = form.exec(text) ?? [];
    if (place === undefined) continue;
    const [, source = '', line = 0, col = 0] = /^(.*?):(\d+)(?::(\d+))?$/.exec(place) ?? [];
    return { text, fn: fn || '<anonymous>', source, line: Number(line), col: Number(col) };
  }
  return undefined;
}

/** The calls in a stack text, innermost first, however the browser writes them. */
export function parseStack(stack: string): StackFrame[] {
  return stack
    .trim()
    .split('\n')
    .flatMap((line) => parseLine(line) ?? []);
}
