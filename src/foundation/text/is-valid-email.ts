/**
 * Tests only an address's rough shape, untrimmed, so a blank around it fails.
 */
const EMAIL = /^\S+@\S+\.\S{2,10}$/;

export function isValidEmail(text: string): boolean {
  return EMAIL.test(text);
}
