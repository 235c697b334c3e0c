import { once } from 'es-toolkit';

type Failure = 'Config parse' | 'Config init getter';

/** What went wrong, the id of the element, the error and, when it could not be parsed, the element's text. */
type ReportFailure = (failure: Failure, id: string, error: unknown, raw?: string) => void;

/** Makes a global of a JSON element. The text is parsed at the first read, and never again. */
export function defineParsedConfig(name: string, id: string, report: ReportFailure): void {
  const read = once((): unknown => {
    let raw = '';
    try {
      raw = document.getElementById(id)?.textContent ?? '';
      return Object.freeze(JSON.parse(raw));
    } catch (error) {
      report('Config parse', id, error, raw);
      return undefined;
    }
  });
  try {
    Object.defineProperty(window, name, { configurable: false, get: read });
  } catch (error) {
    report('Config init getter', id, error);
    Object.assign(window, { [name]: {} });
  }
}
