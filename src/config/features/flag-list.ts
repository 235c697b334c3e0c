export interface FlagToken {
  /** As written, with the "-" that switches a flag off. */
  written: string;
  name: string;
  isOn: boolean;
  value: string | null;
}

const TOKEN = /([\w.-]+)(?::(.*))?/;

/** Reads "alpha beta:10 -gamma": on, on with a value, off. */
export function parseFlagList(text: string): FlagToken[] {
  return text
    .trim()
    .split(/\s+/)
    .flatMap((token) => {
      const [, written, value = null] = TOKEN.exec(token) ?? [];
      if (!written) return [];
      const isOn = !written.startsWith('-');
      return [{ written, name: isOn ? written : written.slice(1), isOn, value }];
    });
}
