/** Equal as one value in two spellings: the number 5 and the text "5", null and an absent value. */
export function isLooselyEqual(first: unknown, second: unknown): boolean {
  if (first === second) return true;
  // Objects would be compared by their texts, which says nothing about their content.
  if (isObjectLike(first) || isObjectLike(second)) return false;
  // biome-ignore lint/suspicious/noDoubleEquals: servers answer one id now as a number, now as a text.
  return first == second;
}

function isObjectLike(value: unknown): boolean {
  return (typeof value === 'object' && value !== null) || typeof value === 'function';
}
