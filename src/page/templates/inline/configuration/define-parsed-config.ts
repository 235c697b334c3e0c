type Failure = 'Config parse' | 'Config init getter';

/** What went wrong, the id of the element, the error and, when it could not be parsed, the element's text. */
type ReportFailure = (failure: Failure, id: string, error: unknown, raw?: string) => void;

/** Makes a global of a JSON element. The text is parsed at the first read, and never again. */
export function defineParsedConfig(name: string, id: string, report: ReportFailure): void {
  let config: unknown;
  let isRead = false;
  const read = () => {
    if (isRead) return config;
    isRead = true;
    let raw = '';
    try {
      raw = document.getElementById(id)?.textContent ?? '';
      config = Object.freeze(JSON.parse(raw));
    } catch (error) {
      report('Config parse', id, error, raw);
    }
    return config;
  };
  try {
    Object.defineProperty(window, name, { configurable: false, get: read });
  } catch (error) {
    report('Config init getter', id, error);
    Object.assign(window, { [name]: {} });
  }
}
