import type { Scheme } from '../attributes/scheme';
import type { Attributes } from '../model-core';

/** Puts changes that could not be saved under those made since. Only records merged field by field are looked into. */
export function mergeUnsaved(older: Attributes, newer: Attributes, scheme: Scheme, prefix = ''): Attributes {
  const merged = { ...older, ...newer };
  for (const key of Object.keys(newer)) {
    const path = prefix + key;
    if (key in older && scheme.containers.get(path)?.kind === 'set') {
      merged[key] = mergeUnsaved(older[key] as Attributes, newer[key] as Attributes, scheme, `${path}.`);
    }
  }
  return merged;
}
