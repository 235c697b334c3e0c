/*
 * Lists the events of the colleagues' calendars as plain data, which sowEvents turns into records.
 * Days count from the day of seeding, so a negative one lies in the past. The length means minutes
 * when a time is given and whole days when it is not. Oleg's list is a function because the
 * signed-in user's address is a key among its guests; the other lists are constants.
 */
import { AttendeeStatus } from '@/offline/backend';
import type { SeedEvent } from './make-event';

const { ACCEPTED, NEEDS_ACTION, TENTATIVE } = AttendeeStatus;

/** What Oleg plans, some of it with the user. */
export const getOlegEvents = (email: string): SeedEvent[] => [
  {
    title: 'Показ новой версии',
    day: 1,
    time: '12:30',
    guests: { [email]: NEEDS_ACTION },
    description: 'Посмотрим, что получилось за месяц.',
    call: 'https://calls.korvalo.example/demo',
  },
  {
    title: 'Встреча команды',
    day: 2,
    time: '16:00',
    length: 45,
    guests: { [email]: NEEDS_ACTION },
    recurrence: { freq: 'WEEKLY' },
  },
  { title: 'Разговор о планах', day: 3, time: '11:00', length: 30, guests: { [email]: ACCEPTED } },
  { title: 'Поход в боулинг', day: 4, time: '19:30', length: 120, guests: { [email]: TENTATIVE } },
  // Declined by the user once they have it.
  { title: 'Субботник', day: 5, time: '10:00', length: 180, guests: { [email]: NEEDS_ACTION } },
];

export const teamEvents: SeedEvent[] = [
  { title: 'Выпуск версии', day: 2, time: '18:00', length: 30 },
  { title: 'Дежурит Олег', day: 0, length: 2, timeReserved: false },
];

export const projectEvents: SeedEvent[] = [
  { title: 'Черновик плана «Маяк»', day: 1, time: '15:00', length: 45 },
  { title: 'Съёмка на маяке', day: 8, length: 2 },
];

/**
 * Day -10 falls on whatever weekday the seeding day dictates, while the rule itself names
 * Saturday.
 */
export const yogaEvents: SeedEvent[] = [
  {
    title: 'Йога',
    day: -10,
    time: '08:00',
    length: 60,
    recurrence: { freq: 'WEEKLY', weekdays: [{ day: 'SA' }] },
  },
];

/**
 * Whole days 12 to 18: the end is the midnight that begins day 19.
 */
export const holidaysEvents: SeedEvent[] = [{ title: 'Денис в отпуске', day: 12, length: 7 }];

/** Denis has no time at all today. */
export const denisEvents: SeedEvent[] = [
  { title: 'Приёмка', day: 0, time: '09:00', length: 240 },
  { title: 'Собеседования', day: 0, time: '13:00', length: 300 },
];

/** A timetable that the user has imported by its link. */
export const timetable: SeedEvent[] = [
  { title: 'Кружок робототехники', day: -21, time: '17:00', length: 90, recurrence: { freq: 'WEEKLY' } },
];
