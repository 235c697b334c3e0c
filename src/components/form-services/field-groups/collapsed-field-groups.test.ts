/*
 * Checks which field groups are hidden for a version, a variant and a record of use, and how the
 * hidden ones are named. The current time is passed in, so the age of a use is exact.
 */
import { subDays } from 'date-fns';
import { expect, it } from 'vitest';
import { chooseCollapsedGroups, getCollapsedFieldGroupsLabel } from './collapsed-field-groups';

const now = new Date(2027, 2, 17);
const callUsed = (count: number, daysAgo: number) => ({
  call: { count, modified: subDays(now, daysAgo).getTime() },
});

// The last column counts hidden groups: 7 for the whole second version, 6 when the call stays in
// sight, and undefined when nothing is to be collapsed.
it.each([
  ['no version', undefined, undefined, null, undefined],
  ['a group in frequent use', 2, 'adaptable', callUsed(3, 2), 6],
  ['one used too seldom', 2, 'adaptable', callUsed(2, 2), 7],
  ['one used too long ago', 2, 'adaptable', callUsed(3, 15), 7],
  ['any use under another variant, without a version', undefined, 'always', callUsed(1, 99), 6],
  ['a damaged record', 2, 'adaptable', { call: null }, 7],
])('%s', (_name, version, variant, memorized, hiddenCount) => {
  expect(chooseCollapsedGroups({ version, variant, memorized, now })?.length).toBe(hiddenCount);
});

it('names the first three hidden groups', () => {
  // The first version does not hide reminders, so the place moves up to third in the label.
  const collapsed = chooseCollapsedGroups({ version: 1, memorized: null, now });
  expect(getCollapsedFieldGroupsLabel(collapsed)).toBe('Участники, ссылка на звонок, место');
  expect(getCollapsedFieldGroupsLabel([])).toBe('');
});
