/*
 * Tries CustomSelect through the page, as a user would: by clicks, keys and focus on the combobox
 * and its options. Small helpers press keys, choose by index and read the title or the highlighted
 * row. Most checks compare the values told to the owner with the text that the field shows.
 */
import { act, type ChangeEvent, useState } from 'react';
import { beforeAll, expect, it, vi } from 'vitest';
import { draw, find, fire } from '../testing/draw';
import { CustomSelect, type CustomSelectProps } from './custom-select';
import { loadDropdown } from './use-dropdown';

// The select draws no list until its dropdown component is at hand. Loading it first lets the
// tests look for options right after opening.
beforeAll(loadDropdown);

/**
 * The disabled option stands in the middle, so arrows have something to step over.
 */
const options = [
  { value: 1, label: 'Один' },
  { value: 2, label: 'Два', disabled: true },
  { value: 3, label: 'Три' },
];
const press = (key: string) => fire('[role="combobox"]', 'keydown', { key });
const getText = () => find('.kestoCustomSelectInput__title').textContent;
/**
 * Gives undefined when no row is highlighted.
 */
const getFocused = () => document.querySelector('[data-hovered="true"]')?.textContent;
/**
 * Opens a closed list and clicks the row at that index, disabled rows included, so 2 means 'Три'.
 * If there is no such row, the body is clicked instead.
 */
const choose = (index: number) => {
  fire('[role="combobox"]', 'click');
  fire(document.querySelectorAll('[role="option"]')[index] ?? document.body, 'click');
};

/** Keeps the values that the select told its owner of. */
function drawSelect(props: CustomSelectProps) {
  const told: string[] = [];
  // The target is the hidden select, so the number 3 arrives as the text '3'.
  const onChange = (event: ChangeEvent<HTMLSelectElement>) => told.push(event.target.value);
  draw(<CustomSelect options={options} onChange={onChange} {...props} />);
  return told;
}

it('tells each choice once, as text, to its owner and to the form around it', () => {
  const told = drawSelect({ defaultValue: 1, name: 'office' });
  const onFormChange = vi.fn();
  document.body.addEventListener('change', onFormChange, { once: true });
  choose(2);
  expect([told, getText()]).toEqual([['3'], 'Три']);
  expect(onFormChange).toHaveBeenCalledOnce();
  expect(find('select[name="office"]')).toHaveProperty('value', '3');
  // The option is chosen already, so this second click must add nothing to what was told.
  choose(2);
  expect(told).toEqual(['3']);
});

// The value stays at 1 whatever is chosen, which is how an owner refuses.
it('an owner that refuses keeps the old option, and is asked again each time', () => {
  const told = drawSelect({ value: 1 });
  choose(2);
  choose(2);
  expect([told, getText()]).toEqual([['3', '3'], 'Один']);
});

it('an owner that sets another value itself is not told of it', () => {
  const onChange = vi.fn();
  const select = (value: number | string) => (
    <CustomSelect options={options} value={value} onChange={onChange} />
  );
  const drawAgain = draw(select(1));
  // The text '3' has to find the option whose value is the number 3.
  drawAgain(select('3'));
  expect(getText()).toBe('Три');
  expect(onChange).not.toHaveBeenCalled();
});

it('arrows go round the list and over what is disabled', () => {
  drawSelect({});
  // Or the page would scroll along.
  expect(press('ArrowDown').defaultPrevented).toBe(true);
  // The press above only opened the list. With nothing highlighted, ArrowUp goes to the last
  // option, ArrowDown wraps to the first, the next one skips the disabled 'Два', and ArrowUp skips
  // it on the way back.
  const seen = ['ArrowUp', 'ArrowDown', 'ArrowDown', 'ArrowUp'].map((key) => {
    press(key);
    return getFocused();
  });
  expect(seen).toEqual(['Три', 'Один', 'Три', 'Один']);
  press('Enter');
  expect([getText(), document.querySelector('[role="listbox"]')]).toEqual(['Один', null]);
});

it('tells an owner that keeps the value as text once, also when it is cleared', () => {
  const told: string[] = [];
  const onFormChange = vi.fn();
  function Owner() {
    const [value, setValue] = useState('3');
    const onChange = (event: ChangeEvent<HTMLSelectElement>) => {
      told.push(event.target.value);
      setValue(event.target.value);
    };
    return (
      <CustomSelect
        options={options}
        value={value}
        onChange={onChange}
        allowClearButton
        placeholder="Любой"
      />
    );
  }
  draw(
    <form onChange={onFormChange}>
      <Owner />
    </form>,
  );
  choose(0);
  expect([told, onFormChange.mock.calls.length]).toEqual([['1'], 1]);
  // The clear button is away while the list is open, and Escape brings it back by closing the
  // list.
  fire('[role="combobox"]', 'click');
  expect(document.querySelector('.kestoIconButton')).toBeNull();
  press('Escape');
  fire('.kestoIconButton', 'click');
  expect([told, getText()]).toEqual([['1', ''], 'Любой']);
  expect(document.querySelector('.kestoIconButton')).toBeNull();
});

it('a click on a disabled option closes the list and chooses nothing', () => {
  const told = drawSelect({ defaultValue: 1 });
  // The row does not handle this click, so it bubbles to the select's frame, which clicks the
  // field, and that closes the open list.
  choose(1);
  expect([told, document.querySelector('[role="listbox"]')]).toEqual([[], null]);
});

it('focus and blur of the field are heard', () => {
  const heard: string[] = [];
  drawSelect({ onFocus: () => heard.push('focus'), onBlur: () => heard.push('blur') });
  act(() => find('[role="combobox"]').focus());
  act(() => find('[role="combobox"]').blur());
  expect(heard).toEqual(['focus', 'blur']);
});

it('a space between the words of a search chooses nothing', () => {
  const told = drawSelect({ searchable: true });
  press('ArrowDown');
  press('ArrowDown');
  // The space must reach the field as text, though the second arrow had highlighted an option.
  expect(press(' ').defaultPrevented).toBe(false);
  expect([told, getFocused()]).toEqual([[], undefined]);
});

it('the highlight stays with its option when the list changes under it', () => {
  const drawAgain = draw(<CustomSelect options={options} />);
  press('ArrowDown');
  press('ArrowDown');
  // The copy matters: reverse works in place and would change the options that the other tests
  // share. 'Один' moves from index 0 to 2 and the highlight follows it; below, only 'Три' is left,
  // so the highlight goes.
  drawAgain(<CustomSelect options={[...options].reverse()} />);
  expect(getFocused()).toBe('Один');
  drawAgain(<CustomSelect options={options.slice(2)} />);
  expect(getFocused()).toBeUndefined();
});
