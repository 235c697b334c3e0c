export interface TypeNames {
  /** "Data-Ready", "dataready" and "data-ready" are one type. */
  normalized: string;
  /** The member that an object handles its own event with: "onDataReady" for "data-ready". */
  handler: string;
}

const MAX_KNOWN = 2000;
const known = new Map<string, TypeNames>();

/** Worked out once for each event type: loading a list emits some of them thousands of times. */
export function getTypeNames(type: string): TypeNames {
  let names = known.get(type);
  if (!names) {
    const camelCased = type.replace(/-(.)/g, (_match, char: string) => char.toUpperCase());
    names = {
      normalized: type.toLowerCase().replace(/-/g, ''),
      handler: `on${camelCased.charAt(0).toUpperCase()}${camelCased.slice(1)}`,
    };
    if (known.size >= MAX_KNOWN) known.clear();
    known.set(type, names);
  }
  return names;
}
