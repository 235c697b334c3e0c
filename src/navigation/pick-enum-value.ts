/** The value when it is one of the enumeration's, else nothing. */
export function pickEnumValue<T extends string>(
  values: Readonly<Record<string, T>>,
  value: unknown,
): T | undefined {
  return Object.values(values).find((allowed) => allowed === value);
}
