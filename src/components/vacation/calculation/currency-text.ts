const rubles = new Intl.NumberFormat('ru-RU', {
  style: 'currency',
  currency: 'RUB',
  minimumFractionDigits: 0,
  maximumFractionDigits: 0,
});

/** "9 555 ₽" */
export function formatRubles(amount: number): string {
  return rubles.format(amount);
}

/** "40 000 ₽/мес" */
export function formatGroupedNumber(digits: string, suffix = ''): string {
  return digits && digits.replace(/\B(?=(\d{3})+$)/g, ' ') + suffix;
}

const getDigits = (text: string) => text.replace(/\D/g, '');

interface CurrencyEdit {
  /** What the field holds right after the edit, and where its caret is. */
  text: string;
  caret: number;
  /** Soft keyboards name no key, but do tell the kind of edit. */
  inputType: string;
}

/** The digits after an edit, and the caret in their grouped text. An edit that makes too many changes nothing. */
export function applyCurrencyEdit(
  previousDigits: string,
  { text, caret, inputType }: CurrencyEdit,
  maxLength: number,
): { digits: string; caret: number } {
  let before = getDigits(text.slice(0, caret));
  let after = getDigits(text.slice(caret));

  // Only the blank between two groups was deleted, and grouping would bring it back: the digit beyond it was meant.
  if (before + after === previousDigits) {
    if (inputType === 'deleteContentBackward') before = before.slice(0, -1);
    if (inputType === 'deleteContentForward') after = after.slice(1);
  }

  const isRefused = before.length + after.length > Math.max(maxLength, previousDigits.length);
  const digits = isRefused ? previousDigits : before + after;
  return { digits, caret: getCaretAfterDigits(digits, digits.length - after.length) };
}

function getCaretAfterDigits(digits: string, count: number): number {
  const match = formatGroupedNumber(digits).match(new RegExp(`^( ?\\d){0,${Math.max(count, 0)}}`));
  return match?.[0].length ?? 0;
}
