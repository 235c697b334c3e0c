/*
 * Checks how the attendees and reminders of a payload arrive in the form state, and what stands
 * there when the payload has none.
 */
import { expect, it } from 'vitest';
import { createPayloadToFormState } from './create-payload-to-form-state';

const times = { from: new Date(2027, 2, 17, 12), to: new Date(2027, 2, 17, 13), fullDay: false };

it('makes attendees with keys of their own and counts them', () => {
  const emails = ['a@x.ru', 'b@x.ru', 'c@x.ru'];
  const state = createPayloadToFormState({ createEventPayload: { ...times, emails } });
  expect(new Set(state.attendees.map(({ uniqueKey }) => uniqueKey)).size).toBe(3);
  expect(state.attendeesCount).toBe(3);
  // Without emails the count is the blank state's own.
  expect(createPayloadToFormState({ createEventPayload: times }).attendeesCount).toBe(1);
});

it('leaves the reminders to the calendar unless some are given, and takes only those that can be shown', () => {
  const read = (...types: ('email' | 'web_push')[]) =>
    createPayloadToFormState({
      createEventPayload: { ...times, reminders: types.map((type) => ({ type, interval: 0 })) },
    }).reminders;
  // No types make an empty list, which is treated like none given and yields undefined rather than
  // [].
  expect(read()).toBeUndefined();
  expect(read('web_push', 'email')).toEqual([{ type: 'email', interval: 0 }]);
});
