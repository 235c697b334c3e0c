import type { Attributes } from '../model-core';
import type { ModelKind } from '../model-kind';
import { copyDefault } from './copy-default';
import { readPath } from './read-path';

/** Adds the required paths that the record lacks, with their defaults; the given record stays as it is. */
export function fillRequired(record: Attributes, kind: ModelKind): Attributes {
  const missing = kind.required.filter((path) => readPath(record, path) === undefined);
  return missing.reduce(
    (filled, path) => withValueAt(filled, path.split('.'), copyDefault(readPath(kind.defaults, path))),
    record,
  );
}

function withValueAt(record: unknown, [key = '', ...rest]: string[], value: unknown): Attributes {
  const fields = typeof record === 'object' && record !== null ? (record as Attributes) : {};
  return { ...fields, [key]: rest.length === 0 ? value : withValueAt(fields[key], rest, value) };
}
