/*
 * Lets choose pick the successor of a weekly series that has lost its times from 8 April, 10:00
 * UTC, on. Each case runs twice, without and with the need for a title, as a change and a deletion
 * do.
 */
import { expect, it } from 'vitest';
import { createPartFinder } from './part-finder';

/** On Thursdays. */
const series = (title: string, from: string) => ({
  title,
  from,
  to: new Date(Date.parse(from) + 1_800_000).toISOString(),
  fullDay: false,
  organizer: { email: 'anna@korvalo.example' },
  recurrence: { freq: 'WEEKLY', interval: 1, weekdays: [{ day: 'TH' }] },
});

const former = series('Review', '2027-03-25T10:00:00Z');
const renamed = series('Anna and Oleg', '2027-04-08T10:00:00Z');
/**
 * An hour off the lost time, so it counts by its title and by being less than a day away.
 */
const moved = series('Review', '2027-04-08T11:00:00Z');
/**
 * Has the title, but begins almost six days before the lost time: too far to rival the renamed
 * one.
 */
const other = series('Review', '2027-04-02T11:00:00Z');

it.each<[string, (typeof former)[], typeof former | undefined, typeof former | undefined]>([
  ['by its hours or, before a deletion, not at all', [renamed], renamed, undefined],
  ['by its hours rather than by a title that an older series has, too', [renamed, other], renamed, undefined],
  ['by its title when its hours are new', [moved], moved, moved],
  ['but does not guess between both', [renamed, moved], undefined, moved],
])('knows what others have split off %s', (_name, begun, forChange, forDeletion) => {
  const find = (isTitleNeeded: boolean) =>
    createPartFinder({
      former: former as never,
      lost: { ...former, from: renamed.from, to: renamed.to } as never,
      titles: [former.title],
      isTitleNeeded,
      timezone: 'Europe/Moscow',
    }).choose(begun as never);
  expect([find(false), find(true)]).toEqual([forChange, forDeletion]);
});
