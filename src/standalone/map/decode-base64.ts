/** The platform's decoder skips blanks and line breaks, does without the padding, and throws on anything else. */
export function decodeBase64(text: string): string {
  return new TextDecoder().decode(Uint8Array.from(atob(text), (character) => character.charCodeAt(0)));
}
