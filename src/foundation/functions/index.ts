export { getOrCreate } from './get-or-create';
export { listen } from './listen';
export { noop } from './noop';
export { resolveValue, tryOr, type ValueOrGetter } from './resolve-value';
