type WritableDeep<T> = T extends (...args: never[]) => unknown
  ? T
  : T extends object
    ? { -readonly [K in keyof T]: WritableDeep<T[K]> }
    : T;
type ReadonlyDeep<T> = T extends (...args: never[]) => unknown
  ? T
  : T extends object
    ? { readonly [K in keyof T]: ReadonlyDeep<T[K]> }
    : T;

/**
 * Mark the declared shape of defaults and of values read from stores; the values stay the same.
 * @public
 */
export const types = {
  nullable: <T>(value?: T | null): T | null => value ?? null,
  nonNullable: <T>(value: T | null | undefined): NonNullable<T> => value as NonNullable<T>,
  optional: <T>(value?: T): T | undefined => value,
  from: <T>(value: T): T => value,
  readonly: <T>(value: T): Readonly<T> => value,
  readonlyDeep: <T>(value: T): ReadonlyDeep<T> => value as ReadonlyDeep<T>,
  writable: <T>(value: T): { -readonly [K in keyof T]: T[K] } => value,
  writableDeep: <T>(value: T): WritableDeep<T> => value as WritableDeep<T>,
};
