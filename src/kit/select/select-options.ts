import type { ReactNode } from 'react';

export type SelectValue = string | number;

export interface SelectOption {
  value: SelectValue;
  label?: ReactNode;
  disabled?: boolean;
  /** Whatever the caller's own drawing of an option reads. */
  [field: string]: unknown;
}

/** Anything but a function keeps every option: the caller has filtered already. */
export type SelectFilter<Option extends SelectOption> =
  ((text: string, option: Option) => boolean) | false | null;

export function findNextEnabledIndex(options: readonly SelectOption[], index = -1): number {
  return options.findIndex((option, position) => position > index && !option.disabled);
}

export function findPreviousEnabledIndex(options: readonly SelectOption[], index = options.length): number {
  for (let position = Math.min(index, options.length) - 1; position >= 0; position--) {
    if (!options[position]?.disabled) return position;
  }
  return -1;
}

export function findOptionIndexByValue(
  options: readonly SelectOption[],
  value: SelectValue | undefined,
  isClearAllowed = false,
): number {
  if (value === undefined || (value === '' && isClearAllowed)) return -1;
  // The platform's select gives every value back as text.
  return options.findIndex((option) =>
    typeof option.value === 'number' && typeof value === 'string'
      ? value !== '' && option.value === Number(value)
      : option.value === value,
  );
}

export function filterOptions<Option extends SelectOption>(
  options: Option[],
  text: string,
  filter: SelectFilter<Option> | undefined,
): Option[] {
  return typeof filter === 'function' ? options.filter((option) => filter(text, option)) : options;
}

/** Finds the typed words anywhere in the label, whatever their case; "ё" and "е" are one letter to most who type. */
export function containsTypedText(text: string, option: SelectOption): boolean {
  const simplify = (value: unknown) =>
    String(value ?? '')
      .toLowerCase()
      .replace(/ё/g, 'е');
  const label = simplify(typeof option.label === 'object' ? option.value : option.label);
  return simplify(text)
    .split(/\s+/)
    .every((word) => label.includes(word));
}
