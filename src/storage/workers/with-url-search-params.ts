/**
 * Gives every URL that the function builds this query. The bundler writes the address of a worker's script, and
 * knows it only in a form that leaves no room for one.
 */
export function withUrlSearchParams<T>(build: () => T, params: string | Record<string, string | number>): T {
  const PlatformUrl = URL;
  const search =
    typeof params === 'string'
      ? params
      : new URLSearchParams(Object.entries(params).map(([name, value]) => [name, String(value)])).toString();

  globalThis.URL = class extends PlatformUrl {
    constructor(...args: ConstructorParameters<typeof URL>) {
      super(...args);
      this.search = search;
    }
  };
  try {
    return build();
  } finally {
    globalThis.URL = PlatformUrl;
  }
}
