export { noop } from './noop';
export { resolveValue, tryOr, type ValueOrGetter } from './resolve-value';
