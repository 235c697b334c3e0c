/** With each member named, if only as undefined: one that `T` gets later cannot be forgotten where this is asked for. */
export type EveryMember<T> = { [Name in keyof Required<T>]: T[Name] };

/** The names of the members that are lists. */
export type ListName<T> = {
  [Name in keyof T]-?: NonNullable<T[Name]> extends readonly unknown[] ? Name : never;
}[keyof T];
