/** JSON escapes all that GraphQL's strings must, and in the same way. */
export function toStringLiteral(text: string): string {
  return JSON.stringify(text);
}

/** An enumeration's value stands in the text without quotes, so one from an address or a draft could end the field. */
export function toEnumLiteral(value: string): string {
  if (!/^[A-Za-z_]\w*$/.test(value)) throw new TypeError(`Not a value of an enumeration: ${value}`);
  return value;
}
