/**
 * Turns `title` into `title-input`; a missing or empty id gives `input`.
 */
export function getInputTestId(testId: string | undefined): string {
  return testId ? `${testId}-input` : 'input';
}
