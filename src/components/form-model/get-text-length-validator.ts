/** The server's limits are in UTF-8 bytes unless it is set up to count characters. The limit itself is too long. */
export function getTextLengthValidator(countsCharacters: boolean): (text: string, limit: number) => boolean {
  return (text, limit) =>
    text === '' || (countsCharacters ? [...text].length : new TextEncoder().encode(text).length) < limit;
}
