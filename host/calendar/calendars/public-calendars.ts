/** A day that comes round every year: "MM-DD", what it is called, and for how many days it lasts. */
type YearlyDay = [date: string, title: string, days?: number];

/**
 * One calendar as constant data: how it is identified, how it looks, where it sits among the
 * folders and which days it holds. The days carry no year, so the same entry serves every year. An
 * entry of the list below may take some members from a shared object, but the array's type still
 * demands that everything except isRecommended is there in the end.
 */
export interface PublicCalendar {
  /**
   * Has to differ from entry to entry, which the type cannot check. None of the shared objects
   * below carries a uid, so each calendar states its own.
   */
  uid: string;
  /**
   * Names the calendar inside its folder and is not repeated in path: "Анна" sits in a path that
   * ends with "А".
   */
  title: string;
  /**
   * Several calendars have the same description, so it cannot tell them apart.
   */
  description: string;
  /**
   * Written as "#" and six hexadecimal digits. Colors repeat too: the Armenian holidays and the
   * days of professions are both "#FFB181".
   */
  color: string;
  /**
   * A bare file name without a folder. Calendars may share one, as football.svg serves the city
   * cup and both clubs.
   */
  image: string;
  /** Folders, from the outermost in. */
  path: string[];
  /** Also offered to those who are new here. */
  isRecommended?: boolean;
  /**
   * Not necessarily in the order of the year: the hockey league starts with "12-05" and goes on to
   * "01-16", as its season does. Titles may repeat within a calendar, as both days of "Алексей"
   * show, so only date and title together tell its days apart. The date is a plain string to the
   * compiler, and a malformed one would go unnoticed here.
   */
  days: YearlyDay[];
}

/**
 * The Russian calendar below uses this very array as its days, not a copy, so a change here
 * reaches both that calendar and whoever imports the list. The 8 in the first entry makes it last
 * from 1 to 8 January; the other entries leave the number of days out.
 */
export const holidays: YearlyDay[] = [
  ['01-01', 'Новогодние каникулы', 8],
  ['02-23', 'День защитника Отечества'],
  ['03-08', 'Международный женский день'],
  ['05-01', 'Праздник Весны и Труда'],
  ['05-09', 'День Победы'],
  ['06-12', 'День России'],
  ['11-04', 'День народного единства'],
];

/**
 * Reaches the Belarusian, Armenian and Uzbek calendars through stateHolidays, and all three hold
 * the same array. The Russian and Kazakh ones spell out the same two folders themselves, so
 * renaming a folder here alone would leave those two under the old name.
 */
const countries = ['Праздники', 'Праздники разных стран'];
/**
 * What three of the state holiday calendars have in common. It lacks uid, title, color and days,
 * which each entry adds. The entries spread it first, so a member written after it would replace
 * the shared one.
 */
const stateHolidays = {
  description: 'Государственные праздники и выходные',
  image: 'holidays.svg',
  path: countries,
};
/**
 * Common to the two club calendars, one folder deeper than the city cup, whose path ends at
 * "Футбол". A match between the two clubs is listed in both: the one on "03-19" has to be changed
 * in two places.
 */
const club = {
  description: 'Матчи вымышленного клуба',
  image: 'football.svg',
  path: ['Спорт', 'Футбол', 'Клубы'],
};
/**
 * Holds a color, unlike the two objects above, but no path, because each name goes into a folder
 * for its first letter: "Дарья" into "Д", "Олег" into "О". The calendar of the best-known name
 * days repeats the same color and image on its own, so a change here does not reach it.
 */
const nameDays = { description: 'Дни ангела', color: '#C9E8A2', image: 'names.svg' };

/** Calendars that anybody may subscribe to. */
export const publicCalendars: PublicCalendar[] = [
  {
    uid: 'PUBLIC-HOLIDAYS-RU',
    title: 'Праздники России',
    description: 'Государственные праздники и выходные',
    color: '#F2A0A0',
    image: 'holidays.svg',
    path: ['Праздники', 'Праздники разных стран'],
    isRecommended: true,
    days: holidays,
  },
  {
    uid: 'PUBLIC-HOLIDAYS-KZ',
    title: 'Праздники Казахстана',
    description: 'Государственные праздники и выходные',
    color: '#9EDBFF',
    image: 'holidays.svg',
    path: ['Праздники', 'Праздники разных стран'],
    days: [
      ['01-01', 'Новый год', 2],
      ['03-21', 'Наурыз мейрамы', 3],
      ['05-01', 'Праздник единства народа'],
      ['10-25', 'День Республики'],
      ['12-16', 'День независимости'],
    ],
  },
  {
    uid: 'PUBLIC-ORTHODOX',
    title: 'Православные праздники',
    description: 'Праздники с постоянной датой',
    color: '#FFD27D',
    image: 'religion.svg',
    path: ['Праздники', 'Религиозные праздники'],
    isRecommended: true,
    days: [
      ['01-07', 'Рождество Христово'],
      ['01-19', 'Крещение Господне'],
      ['04-07', 'Благовещение'],
      ['08-19', 'Преображение Господне'],
      ['08-28', 'Успение Богородицы'],
    ],
  },
  {
    uid: 'PUBLIC-FOOTBALL',
    title: 'Футбол: кубок города',
    description: 'Матчи любительского кубка',
    color: '#86DE8C',
    image: 'football.svg',
    path: ['Спорт', 'Футбол'],
    isRecommended: true,
    days: [
      ['04-18', 'Открытие сезона'],
      ['06-20', 'Полуфинал'],
      ['06-27', 'Финал кубка'],
      ['09-12', 'Осенний турнир', 2],
    ],
  },
  {
    uid: 'PUBLIC-HOCKEY',
    title: 'Хоккей: дворовая лига',
    description: 'Игры на открытом льду',
    color: '#B3A5F0',
    image: 'hockey.svg',
    path: ['Спорт', 'Хоккей'],
    isRecommended: true,
    days: [
      ['12-05', 'Первый тур'],
      ['12-26', 'Рождественский матч'],
      ['01-16', 'Второй тур'],
      ['02-13', 'Финал лиги'],
    ],
  },
  {
    uid: 'PUBLIC-SKY',
    title: 'Ночное небо',
    description: 'Метеорные потоки и равноденствия',
    color: '#8FA8FF',
    image: 'sky.svg',
    path: ['Интересное', 'Тематические'],
    isRecommended: true,
    days: [
      ['01-03', 'Квадрантиды'],
      ['03-20', 'Весеннее равноденствие'],
      ['06-21', 'Летнее солнцестояние'],
      ['08-12', 'Персеиды'],
      ['09-22', 'Осеннее равноденствие'],
      ['12-14', 'Геминиды'],
      ['12-21', 'Зимнее солнцестояние'],
    ],
  },
  {
    uid: 'PUBLIC-FILMS',
    title: 'Кинопремьеры',
    description: 'Вымышленные фильмы месяца',
    color: '#FFB3D1',
    image: 'films.svg',
    path: ['Интересное', 'Кинопремьеры'],
    isRecommended: true,
    days: [
      ['01-15', 'Комедия «Понедельник отменяется»'],
      ['04-09', 'Драма «Письмо без ответа»'],
      ['07-23', 'Мультфильм «Ёж на Луне»'],
      ['10-08', 'Детектив «Пропавшая встреча»'],
      ['12-31', 'Сказка «Часы Деда Мороза»'],
    ],
  },
  {
    uid: 'PUBLIC-NAME-DAYS',
    title: 'Самые известные именины',
    description: 'Самые известные дни имён',
    color: '#C9E8A2',
    image: 'names.svg',
    path: ['Интересное', 'Именины'],
    days: [
      ['01-25', 'Татьяна'],
      ['02-03', 'Анна'],
      ['07-12', 'Пётр и Павел'],
      ['07-24', 'Ольга'],
      ['12-19', 'Николай'],
    ],
  },
  {
    ...stateHolidays,
    uid: 'PUBLIC-HOLIDAYS-BY',
    title: 'Праздники Беларуси',
    color: '#97F3D4',
    days: [
      ['01-01', 'Новый год', 2],
      ['03-08', 'День женщин'],
      ['05-01', 'Праздник труда'],
      ['07-03', 'День Независимости'],
    ],
  },
  {
    ...stateHolidays,
    uid: 'PUBLIC-HOLIDAYS-AM',
    title: 'Праздники Армении',
    color: '#FFB181',
    days: [
      ['01-06', 'Рождество'],
      ['05-28', 'День Республики'],
      ['07-05', 'День Конституции'],
      ['09-21', 'День независимости'],
    ],
  },
  {
    ...stateHolidays,
    uid: 'PUBLIC-HOLIDAYS-UZ',
    title: 'Праздники Узбекистана',
    color: '#97D8FE',
    days: [
      ['03-21', 'Навруз'],
      ['09-01', 'День независимости'],
      ['10-01', 'День учителя'],
      ['12-08', 'День Конституции'],
    ],
  },
  {
    uid: 'PUBLIC-CATHOLIC',
    title: 'Католические праздники',
    description: 'Праздники с постоянной датой',
    color: '#B5B3FB',
    image: 'religion.svg',
    path: ['Праздники', 'Религиозные праздники'],
    days: [
      ['01-06', 'Богоявление'],
      ['03-25', 'Благовещение'],
      ['11-01', 'День всех святых'],
      ['12-25', 'Рождество'],
    ],
  },
  {
    ...club,
    uid: 'PUBLIC-CLUB-MAYAK',
    title: '«Маяк»',
    color: '#FFD965',
    days: [
      ['03-19', '«Маяк» — «Причал»'],
      ['05-14', '«Маяк» — «Заречье»'],
      ['10-02', '«Заречье» — «Маяк»'],
    ],
  },
  {
    ...club,
    uid: 'PUBLIC-CLUB-PRICHAL',
    title: '«Причал»',
    color: '#7B9AFF',
    days: [
      ['03-19', '«Маяк» — «Причал»'],
      ['06-04', '«Причал» — «Заречье»'],
      ['09-25', '«Заречье» — «Причал»'],
    ],
  },
  {
    uid: 'PUBLIC-BIATHLON',
    title: 'Биатлон: зимний кубок',
    description: 'Гонки любительского кубка',
    color: '#7BEADB',
    image: 'skis.svg',
    path: ['Спорт', 'Биатлон'],
    isRecommended: true,
    days: [
      ['12-12', 'Спринт'],
      ['01-23', 'Гонка преследования'],
      ['02-20', 'Эстафета'],
      ['03-21', 'Масс-старт'],
    ],
  },
  {
    uid: 'PUBLIC-PROFESSIONS',
    title: 'Дни профессий',
    description: 'Кого поздравить на работе',
    color: '#FFB181',
    image: 'gift.svg',
    path: ['Интересное', 'Тематические'],
    isRecommended: true,
    days: [
      ['02-08', 'День науки'],
      ['03-27', 'День театра'],
      ['04-12', 'День космонавтики'],
      ['10-05', 'День учителя'],
      ['12-22', 'День энергетика'],
    ],
  },
  {
    ...nameDays,
    uid: 'PUBLIC-NAME-ALEXEY',
    title: 'Алексей',
    path: ['Интересное', 'Именины', 'А'],
    days: [
      ['02-25', 'Именины Алексея'],
      ['03-30', 'Именины Алексея'],
    ],
  },
  {
    ...nameDays,
    uid: 'PUBLIC-NAME-ANNA',
    title: 'Анна',
    path: ['Интересное', 'Именины', 'А'],
    days: [
      ['02-16', 'Именины Анны'],
      ['12-22', 'Именины Анны'],
    ],
  },
  {
    ...nameDays,
    uid: 'PUBLIC-NAME-DARYA',
    title: 'Дарья',
    path: ['Интересное', 'Именины', 'Д'],
    days: [['04-01', 'Именины Дарьи']],
  },
  {
    ...nameDays,
    uid: 'PUBLIC-NAME-OLEG',
    title: 'Олег',
    path: ['Интересное', 'Именины', 'О'],
    days: [['10-03', 'Именины Олега']],
  },
];
