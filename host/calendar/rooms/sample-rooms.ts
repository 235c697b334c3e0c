/**
 * Holds the intranet's sample data: two offices, their floors and the rooms on them, linked by
 * reference from room to floor to office. Each room keeps its `record` apart from its facilities
 * and from the hours that others hold. Those hours are wall-clock hours, which `find-bookings`
 * places in the timezone that it is given.
 */
const tower = { id: 1, name: 'Башня «Север»', town: { name: 'Москва' } };
const embankment = { id: 2, name: 'Набережная', town: { name: 'Казань' } };
export const offices = [tower, embankment];

const third = { id: 11, name: '3 этаж', office: tower };
const seventh = { id: 12, name: '7 этаж', office: tower };
const second = { id: 21, name: '2 этаж', office: embankment };
export const locations = [third, seventh, second];

/** Hours that others hold week after week; Sunday is 0. */
export type StandingBooking = [fromHour: number, toHour: number, weekdays?: number[]];

const all = ['projector', 'polycom', 'phone'];
const workdays = [1, 2, 3, 4, 5];

function room(
  id: number,
  name: string,
  location: typeof third,
  capacity: number,
  facilities: string[],
  taken: StandingBooking[] = [],
  daysLimit = 180,
) {
  return { record: { id, name, capacity, days_limit: daysLimit, location }, facilities, taken };
}

/**
 * Ids must differ, since an event keeps its room by an address made from the id. In the taken
 * hours 10.5 means 10:30, and an entry without weekdays holds every day, so `[0, 24]` leaves room
 * 4 never free.
 */
export const rooms = [
  room(1, 'Ладога', third, 4, ['phone']),
  room(
    2,
    'Онега',
    third,
    6,
    ['polycom'],
    [
      [9, 10.5, workdays],
      [13, 14, [1, 5]],
      [17, 18, workdays],
    ],
  ),
  room(3, 'Байкал', third, 12, all, [
    [10, 12, workdays],
    [19, 20],
  ]),
  room(4, 'Селигер', third, 8, ['projector'], [[0, 24]]),
  room(
    5,
    'Валдай',
    third,
    2,
    [],
    [
      [11, 11.5],
      [15, 16, [2, 4]],
    ],
    30,
  ),
  room(6, 'Эльбрус', seventh, 24, all, [[10, 13, [1, 3]]]),
  room(7, 'Казбек', seventh, 10, ['projector', 'polycom'], [[14, 17, workdays]]),
  room(8, 'Белуха', seventh, 6, ['phone']),
  room(9, 'Машук', seventh, 3, [], [[8, 9.5, workdays]]),
  room(10, 'Волга', second, 16, all, [[12, 13, workdays]]),
  room(11, 'Кама', second, 8, ['projector']),
  room(12, 'Свияга', second, 4, ['polycom'], [[16, 18, [5]]]),
];

export type Room = (typeof rooms)[number];
