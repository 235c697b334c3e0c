/*
 * Holds the signed-in user's own events, in one list for each of four calendars: the default one,
 * work, tasks and mail. The lists are built once, when the module loads, and take addresses,
 * letter files and cloud files from the modules that own them, so a change there shows up here as
 * well. The seeding code hands each list to sowEvents, which counts the days from the moment of
 * seeding and works out the actual times. Fields that an event leaves out get their defaults
 * there: an hour for a timed event, one day for an event without a time.
 */
import { AttendeeStatus, EventSource } from '@/offline/backend';
import { sampleFiles } from '../../cloud/sample-files';
import { contacts } from '../../mail-api/contacts';
import { letterFiles } from '../../mail-api/letter-files';
import type { SeedEvent } from './make-event';
import { colleagues } from './people';

const { ACCEPTED, DECLINED, NEEDS_ACTION, TENTATIVE } = AttendeeStatus;
/**
 * Loading people.ts throws if one of these is missing from the address book or has no address, so
 * their emails can serve as keys of guests below without a check.
 */
const { oleg, olga, denis, darya } = colleagues;

/**
 * Dealt out in turn by index % 5, so ten guests in a row give four who accepted, two who have not
 * answered, two who are tentative and two who declined. ACCEPTED stands here twice to get its
 * double share. The remainder always points into this list, so the fallback to ACCEPTED below
 * matters to the type checker and not at run time. Adding or removing an entry shifts the answers
 * of nearly all guests.
 */
const answers = [ACCEPTED, ACCEPTED, NEEDS_ACTION, TENTATIVE, DECLINED];

/** Everybody from the address book, and as many again who are not in it. */
const everybody = Object.fromEntries(
  [
    ...contacts.flatMap(({ emails }) => emails.slice(0, 1)),
    ...Array.from({ length: 119 - contacts.length }, (_, index) => `guest-${index + 1}@korvalo.example`),
  ].map((email, index) => [email, answers[index % answers.length] ?? ACCEPTED]),
);

/** In the user's default calendar. */
export const homeEvents: SeedEvent[] = [
  {
    title: 'Зарядка',
    day: -30,
    time: '07:30',
    length: 20,
    recurrence: { freq: 'DAILY' },
    without: [2],
    exceptions: [{ on: 1, title: 'Зарядка в парке', time: '08:15', length: 45 }],
  },
  {
    title: 'Стоматолог',
    day: -1,
    time: '12:00',
    length: 40,
    location: { description: 'Клиника на Садовой, каб. 12' },
  },
  { title: 'Забрать посылку', day: 0, time: '09:00', length: 15, color: 'G03' },
  { title: 'Обед с Олегом', day: 0, time: '13:00', guests: { [oleg.email]: ACCEPTED } },
  {
    title: 'Прогулка по набережной 🚲',
    day: 0,
    time: '19:30',
    length: 90,
    location: { description: 'Набережная, вход у моста', geo: { latitude: 55.7446, longitude: 37.6031 } },
  },
  {
    title: 'Ночной поезд в Казань',
    day: 1,
    time: '23:10',
    length: 510,
    location: { description: 'Вагон 7, место 12' },
  },
  { title: 'День рождения Ольги', day: 3, recurrence: { freq: 'YEARLY' }, timeReserved: false },
  {
    title: 'Поездка на дачу',
    day: 5,
    length: 3,
    description: 'Взять тёплые вещи и настольные игры.',
    location: { description: 'Дачный посёлок «Сосны»', geo: { latitude: 56.2104, longitude: 37.0912 } },
  },
  {
    title: 'Оплатить квартиру',
    day: -40,
    time: '20:00',
    length: 15,
    recurrence: { freq: 'MONTHLY' },
    reminders: [
      { type: 'push', interval: 0 },
      { type: 'email', interval: 86_400 },
    ],
  },
  {
    title: 'Встреча с архитектором Мартой Вольф',
    day: 2,
    time: '11:00',
    length: 90,
    guests: { 'marta@partner.example': ACCEPTED },
    source: EventSource.ICS_REQUEST,
    description: 'Планы дома приложены к письму.',
    members: {
      inviteMessageInfo: {
        uidl: '17000000000000000001',
        folderID: '0',
        threadID: '0:17000000000000000001:0',
        subject: 'Планы дома и встреча',
        from: 'Марта Вольф <marta@partner.example>',
      },
      inviteMessageAttaches: letterFiles.map(({ path, name }) => ({ path, folderID: '0', name })),
    },
  },
];

/** In a second calendar of the user's, which others may see. */
export const workEvents: SeedEvent[] = [
  {
    title: 'Планёрка',
    day: -60,
    time: '10:00',
    length: 30,
    recurrence: { freq: 'WEEKLY', weekdays: ['MO', 'TU', 'WE', 'TH', 'FR'].map((day) => ({ day })) },
    guests: { [oleg.email]: ACCEPTED, [olga.email]: ACCEPTED, [denis.email]: TENTATIVE },
    call: 'https://calls.korvalo.example/team',
  },
  {
    title: 'Обсуждение макетов',
    day: 0,
    time: '10:15',
    length: 75,
    guests: { [olga.email]: ACCEPTED, [darya.email]: DECLINED },
    description:
      'Макеты: https://design.example.org/board/42?page=3 (нужен пароль из чата)\nПравила: https://trusted.korvalo.example/rules',
  },
  {
    title: 'Созвон с подрядчиком',
    day: 0,
    time: '10:45',
    length: 60,
    call: 'https://calls.korvalo.example/build',
  },
  { title: 'Проверить смету', day: 0, time: '11:00', length: 30 },
  { title: 'Сдать отчёт', day: 2, description: 'До конца дня.' },
  {
    title: 'Английский',
    day: -14,
    time: '18:30',
    length: 60,
    recurrence: { freq: 'WEEKLY', interval: 1, count: 8 },
    guests: { [darya.email]: ACCEPTED },
  },
  {
    title: 'Общее собрание',
    day: 4,
    time: '15:00',
    length: 90,
    guests: everybody,
    attendeesCanInvite: false,
    description: 'Итоги года, планы и чай с пирогами.',
  },
  {
    title: 'Разбор договора',
    uid: 'CONTRACT',
    day: 1,
    time: '14:00',
    descType: 'HTML',
    description:
      '<p><b>Что решить:</b></p><ul><li>сроки</li><li>штрафы</li></ul><p><i>Юрист подключится позже.</i></p>',
    attaches: sampleFiles.map(({ name, bytes, shareId }) => ({
      filename: name,
      size: bytes.length,
      shareID: shareId,
      url: `https://cloud.korvalo.example/public/${encodeURI(shareId)}`,
    })),
    note: { uid: 'NOTE-CONTRACT' },
  },
  {
    title: 'Переговорная «Байкал»',
    day: 1,
    time: '16:30',
    length: 30,
    source: EventSource.INTRANET,
    confrooms: ['3'],
    location: { description: 'Переговорная «Байкал», 3 этаж' },
  },
];

/**
 * The first runs from 18:00 to 18:15 in the timezone of the seed. The second has no time, so
 * toInterval gives it one whole day and toRecords marks it with fullDay.
 */
export const tasks: SeedEvent[] = [
  { title: 'Купить билеты', day: 0, time: '18:00', length: 15 },
  { title: 'Продлить полис', day: 2 },
];

/**
 * Meant to be spread last into an event, where it replaces a source, timeReserved or members
 * written before it. The source is given twice because the two travel differently: the outer one
 * is part of the input to createMaster, while members is laid over the finished record in
 * toRecords and so has the last word. MLPhone depends on the type alone, so an appointment of
 * subtype "task" has a number too. Without a second argument the subtype is null, as for a plain
 * delivery.
 */
const fromMail = (type: string, subtype: string | null = null): Partial<SeedEvent> => ({
  source: EventSource.ML,
  timeReserved: false,
  members: {
    source: EventSource.ML,
    customProps: {
      advent: false,
      specProject: null,
      MLPhone: type === 'appointment' ? '+7 495 000-00-00' : null,
      MLData: { type, subtype },
      intranet: {},
    },
  },
});

/** What the mail service found in letters, of every kind. */
export const mailEvents: SeedEvent[] = [
  { title: 'Доставка заказа 4512', day: 1, time: '12:00', length: 120, ...fromMail('delivery') },
  { title: 'Продление подписки на музыку', day: 6, ...fromMail('delivery', 'subscriptions') },
  { title: 'Рейс Москва — Казань', day: 9, time: '09:25', length: 95, ...fromMail('transfer', 'flight') },
  { title: 'Гостиница «Волга»', day: 9, length: 2, ...fromMail('booking') },
  { title: 'Концерт в филармонии', day: 7, time: '19:00', length: 150, ...fromMail('event') },
  { title: 'Приём у врача', day: 3, time: '08:40', length: 20, ...fromMail('appointment') },
  { title: 'Вернуть книги в библиотеку', day: 5, ...fromMail('appointment', 'task') },
];
