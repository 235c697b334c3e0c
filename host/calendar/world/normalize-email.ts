/** E-mails name people whatever their letter case: phones like to begin a word with a capital. */
export function normalizeEmail(email: string): string {
  return email.trim().toLowerCase();
}
