/**
 * Whoever answers a text knows best whom it means. Until the answer to a new one comes, only those stay offered who fit it,
 * too: on a slow network a tap would invite somebody else.
 */
export function keepFitting<Person extends { email: string; name: string }>(
  found: readonly Person[],
  answeredText: string,
  text: string,
): readonly Person[] {
  if (text === answeredText) return found;
  const words = text.toLowerCase().split(/\s+/);
  return found.filter(({ email, name }) => {
    const person = `${name} ${email}`.toLowerCase();
    return words.every((word) => person.includes(word));
  });
}
