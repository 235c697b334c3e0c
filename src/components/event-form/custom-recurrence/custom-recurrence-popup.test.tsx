/*
 * Covers the custom recurrence editor, mostly through the rendered popup: a test opens it with a
 * rule and a date, presses buttons by their Russian names and looks at the summary or at the rule
 * handed back. The last cases call the reducer directly, since they concern only the values that
 * an end type brings along.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { type FormRecurrence, withRecurrenceDefaults } from '@/components/recurrence';
import { CustomRecurrencePopup } from './custom-recurrence-popup';
import {
  actions,
  customRecurrenceReducer,
  getInitialState,
  toFormRecurrence,
} from './custom-recurrence-state';

afterEach(cleanup);

/**
 * Months count from 0, so this is 17 March 2027, at 13:00.
 */
const wednesday = new Date(2027, 2, 17, 13);

/**
 * Without a rule the popup gets no initial state and has to build its own. A partial rule is
 * filled up with the defaults first.
 */
function open(rule?: Partial<FormRecurrence>, date = wednesday) {
  const onRule = vi.fn();
  const initialState = rule && withRecurrenceDefaults(rule);
  render(
    <CustomRecurrencePopup
      date={date}
      initialState={initialState}
      setRecurrenceValue={onRule}
      radarPrefix="edit"
    />,
  );
  return onRule;
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const getPressed = () =>
  screen.getAllByRole('button', { pressed: true }).map(({ textContent }) => textContent);
/**
 * The status block holds a heading and then the summary, hence the last child.
 */
const getSummary = () => screen.getByRole('status').lastChild?.textContent;
const type = (name: string, value: string) =>
  fireEvent.change(screen.getByRole('textbox', { name }), { target: { value } });

// Wednesday is chosen from the start. Sunday is pressed before Monday, yet the result reads MO,
// WE, SU.
it('starts an event without a rule on its own weekday, and keeps the days in the order of the week', () => {
  const onRule = open();
  expect(getSummary()).toBe('По средам');
  for (const day of ['Вс', 'Пн', 'Сохранить']) press(day);
  const weekdays = ['MO', 'WE', 'SU'].map((day) => ({ day, offset: null }));
  expect(onRule).toHaveBeenCalledWith(expect.objectContaining({ freq: 'WEEKLY', interval: 1, weekdays }));
});

// Pressing Friday removes the only chosen day. A weekly rule needs one, so the Wednesday of the
// event takes its place.
it("puts the event's weekday in the place of the last one", () => {
  open({ freq: 'WEEKLY', weekdays: [{ day: 'FR', offset: null }] });
  press('Пт');
  expect(getPressed()).toEqual(['Ср']);
});

it('keeps numbers within their limits and saves nothing without them', () => {
  const onRule = open({ freq: 'DAILY', count: 3 });
  type('Периодичность', '');
  expect(getSummary()).toBe('Выберите периодичность повтора');
  type('Количество повторов', '');
  expect(getSummary()).toBe('Выберите периодичность и ограничение количества раз повтора');
  type('Периодичность', '1500');
  expect(getSummary()).toBe('Выберите ограничение количества раз повтора');
  // The count is still empty, so this press must have no effect although the interval is valid
  // again.
  press('Сохранить');
  expect(onRule).not.toHaveBeenCalled();
  type('Количество повторов', '0');
  press('Сохранить');
  // 1500 is cut to 999 and 0 is raised to 1.
  expect(onRule).toHaveBeenCalledWith(expect.objectContaining({ interval: 999, count: 1 }));
});

// 8 March 2027 is the second Monday. 28 March is a Sunday with no other after it in the month, so
// it is offered as the last one, with offset -1.
it.each([
  [8, 'Второй понедельник', { day: 'MO', offset: 2 }],
  [28, 'Последнее воскресенье', { day: 'SU', offset: -1 }],
])('offers a monthly rule for the weekday of March %i', (day, label, entry) => {
  const onRule = open({ freq: 'MONTHLY' }, new Date(2027, 2, day));
  expect(getPressed()).toEqual([`Каждое ${day} число`]);
  press(label);
  press('Сохранить');
  expect(onRule).toHaveBeenCalledWith(expect.objectContaining({ weekdays: [entry], monthdays: null }));
});

// 17 was chosen and is taken out, while 30 and 2 are added. The result is sorted by number, not by
// the order of the presses.
it('lets days of the month be chosen', () => {
  const onRule = open({ freq: 'MONTHLY', monthdays: [9, 17] });
  for (const name of ['17', '30', '2', 'Сохранить']) press(name);
  expect(onRule).toHaveBeenCalledWith(expect.objectContaining({ monthdays: [2, 9, 30] }));
});

it('hands back nothing for a rule that reads the same, and "never" for a removed one', () => {
  const onRule = open({ freq: 'DAILY' });
  press('Сохранить');
  press('Отмена');
  press('Удалить повтор');
  // Comparing the whole list of calls proves that neither saving the unchanged rule nor cancelling
  // called back.
  expect(onRule.mock.calls).toEqual([[withRecurrenceDefaults()]]);
});

// The defaults are 10 repeats, or an end three months on: 17 March becomes 17 June, which is month
// 5.
it.each([
  ['COUNT', { count: 10, until: null }],
  ['DATE', { count: null, until: new Date(2027, 5, 17, 13).toISOString() }],
] as const)('the end "%s" comes with a value, and the endless one clears it', (untilType, end) => {
  const ended = customRecurrenceReducer(
    getInitialState(undefined, wednesday),
    actions.setUntilType(untilType),
  );
  expect(toFormRecurrence(ended.recurrence)).toMatchObject(end);
  expect(customRecurrenceReducer(ended, actions.setUntilType('INFINITY')).recurrence).toMatchObject({
    count: null,
    until: null,
  });
});
