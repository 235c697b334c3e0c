export type ClassValue = string | false | null | undefined | Record<string, unknown>;

/** Joins what applies: texts as they are, of a record the keys whose value holds. */
export function classNames(...values: ClassValue[]): string {
  let joined = '';
  const add = (name: string) => {
    joined += joined ? ` ${name}` : name;
  };
  for (const value of values) {
    if (!value) continue;
    if (typeof value === 'string') add(value);
    else for (const name of Object.keys(value)) if (value[name]) add(name);
  }
  return joined;
}
