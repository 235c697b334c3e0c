import { type ChangeEvent, type ChangeEventHandler, useEffect, useRef, useState } from 'react';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { findOptionIndexByValue, type SelectOption, type SelectValue } from './select-options';

export interface HeldValueOptions {
  options: SelectOption[];
  value?: SelectValue;
  defaultValue?: SelectValue;
  allowClearButton: boolean;
  onChange?: ChangeEventHandler<HTMLSelectElement>;
}

export function dispatchFrom(element: Element | null, eventName: string): void {
  element?.dispatchEvent(new Event(eventName, { bubbles: true }));
}

/**
 * The hidden select holds what the user chose last; what the field shows may differ, as its owner decides that.
 * Choices are told by real change events of the hidden select, so that a form hears them, too.
 */
export function useHeldValue({ options, value, defaultValue, allowClearButton, onChange }: HeldValueOptions) {
  const select = useRef<HTMLSelectElement>(null);
  const isControlled = value !== undefined;
  const [heldValue, setHeldValue] = useState(value ?? defaultValue ?? (allowClearButton ? '' : undefined));
  const [ownValue, setOwnValue] = useState(heldValue);

  const [knownValue, setKnownValue] = useState(value);
  if (value !== knownValue) {
    setKnownValue(value);
    if (isControlled) {
      setHeldValue(value);
      setOwnValue(value);
    }
  }
  const selectedIndex = findOptionIndexByValue(options, isControlled ? value : ownValue, allowClearButton);

  const toldValue = useRef(heldValue);
  useEffect(() => {
    // An owner may hand the chosen number back as text.
    if (String(toldValue.current) === String(heldValue)) return;
    toldValue.current = heldValue;
    const isCleared = heldValue === '' && allowClearButton;
    if (isCleared || findOptionIndexByValue(options, heldValue) !== -1)
      dispatchFrom(select.current, 'change');
  });
  // The platform would choose the first option by itself.
  useLayoutEffectWhenDom(() => {
    if (heldValue === undefined && select.current) select.current.selectedIndex = -1;
  });

  return {
    select,
    heldValue,
    selectedIndex,
    choose: (chosen: SelectValue) => {
      const wasRefused = isControlled && value !== heldValue && heldValue === chosen;
      if (wasRefused) dispatchFrom(select.current, 'change');
      else setHeldValue(chosen);
    },
    onSelectChange: (event: ChangeEvent<HTMLSelectElement>) => {
      const index = findOptionIndexByValue(options, event.currentTarget.value, allowClearButton);
      if (index === selectedIndex) return;
      const chosen = options[index]?.value ?? '';
      toldValue.current = chosen;
      setHeldValue(chosen);
      if (!isControlled) setOwnValue(chosen);
      onChange?.(event);
    },
  };
}
