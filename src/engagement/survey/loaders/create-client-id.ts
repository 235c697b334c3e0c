/**
 * Makes a random id of 21 URL-safe characters from the platform's cryptographic generator.
 */
const ALPHABET = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ_-';
const ID_LENGTH = 21;

export function createClientId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(ID_LENGTH));
  // The alphabet has 64 characters and 256 is a multiple of 64, so the remainder favours none.
  return Array.from(bytes, (byte) => ALPHABET.charAt(byte % ALPHABET.length)).join('');
}
