import { isArray, isError, isPlainObject, isString } from '@/foundation/guards';

const KEPT_ENTRIES = 500;

/** What the sign-in did, for whoever looks into a failure. It never holds a token. */
export class RuntimeLog {
  private readonly entries: ['info' | 'warn', unknown[]][] = [];
  private readonly secrets = new Set<string>();

  info(...values: unknown[]): void {
    this.add('info', values);
  }

  warn(...values: unknown[]): void {
    this.add('warn', values);
  }

  /** A token may also stand in a text: in the message of an error, for one. */
  keepSecret(token: string): void {
    this.secrets.add(token);
  }

  /** A callback that throws must not break the sign-in. */
  guard<Args extends unknown[]>(callback: ((...args: Args) => unknown) | undefined, ...args: Args): void {
    try {
      callback?.(...args);
    } catch (error) {
      this.warn(error);
    }
  }

  /** Levels and their values, in turns. */
  read(): unknown[] {
    return this.entries.flat();
  }

  private add(level: 'info' | 'warn', values: unknown[]): void {
    this.entries.push([level, values.map((value) => this.clean(value))]);
    if (this.entries.length > KEPT_ENTRIES) this.entries.shift();
  }

  private clean(value: unknown): unknown {
    if (isError(value)) return this.clean(value.stack || value.message);
    if (isString(value)) return [...this.secrets].reduce((text, token) => text.replaceAll(token, ''), value);
    if (isArray(value)) return value.map((entry) => this.clean(entry));
    if (!isPlainObject(value)) return value;
    const { access_token: _token, ...fields } = value;
    return Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, this.clean(field)]));
  }
}
