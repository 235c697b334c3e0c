/*
 * Checks which title and which way out the form header gets for a path, and what closing does
 * inside a category of the catalogue.
 */
import { expect, it, vi } from 'vitest';
import { getFormHeaderInfo } from './form-header-info';

// The last column names the one flag that is true; empty means neither. The imported address
// contains "tutorial" on purpose: if that word were looked for before the calendar action, the row
// would get the tutorial's title and a cross.
it.each([
  ['/tutorial', 'Настройка календарей', 'cross'],
  ['/templateEvents/1', 'Все шаблоны', ''],
  ['/calendar/importLink', 'Импорт календаря', 'sidebar'],
  ['/calendar/import/https%3A%2F%2Fa.example%2Ftutorial.ics', 'Настройки календаря', 'sidebar'],
  ['/publicCalendars', 'Интересные события', 'sidebar'],
  ['/edit', 'Обед', ''],
  ['/inbox', 'Приглашения', ''],
  ['/404', undefined, ''],
])('%s is called %s', (path, title, way) => {
  const expected = { title, isCrossButton: way === 'cross', needToggleSidebar: way === 'sidebar' };
  expect(getFormHeaderInfo(path, 'Обед')).toEqual(expected);
});

// The pairs count the calls of goLevelUp and skipTutorial, so [0, 1] means that only the tutorial
// was skipped.
it.each([
  ['goes a level up', false, [1, 0]],
  ['skips the tutorial that it stands for', true, [0, 1]],
])('closing a category of the catalogue %s', (_name, isTutorial, calls) => {
  const [goLevelUp, skipTutorial] = [vi.fn(), vi.fn()];
  const catalog = { categoryName: 'Спорт', isRoot: false, isTutorial, goLevelUp, skipTutorial };
  const info = getFormHeaderInfo('/publicCalendars', '', catalog);
  info.extendedCloseForm?.();
  expect(info).toMatchObject({ title: 'Спорт', needToggleSidebar: false, isCrossButton: isTutorial });
  expect([goLevelUp.mock.calls.length, skipTutorial.mock.calls.length]).toEqual(calls);
});
