/**
 * Holds the sample inbox and turns an entry into the address of its page. An entry's `view`
 * decides which kind of page opens, and for letters the `id` also picks the text, so it has to
 * equal a key of the sample letters.
 */
export interface InboxEntry {
  id: string;
  /** Which of the app's web views shows it. */
  view: 'letter' | 'amp' | 'confirmation' | 'map';
  sender: string;
  subject: string;
  preview: string;
}

/** The phone's mail tab: something for each of the small programs to show. */
export const inbox: readonly InboxEntry[] = [
  {
    id: 'thread',
    view: 'letter',
    sender: 'Олег Белов',
    subject: 'Re: План запуска',
    preview: 'Длинная переписка с цитатами',
  },
  {
    id: 'table',
    view: 'letter',
    sender: 'Финансовый отдел',
    subject: 'Бюджет на полугодие',
    preview: 'Таблица шире экрана',
  },
  {
    id: 'newsletter',
    view: 'letter',
    sender: 'Клуб путешествий',
    subject: 'Три маршрута на выходные',
    preview: 'Рассылка с картинками',
  },
  {
    id: 'form',
    view: 'letter',
    sender: 'Столовая',
    subject: 'Что приготовить в пятницу?',
    preview: 'Форма внутри письма',
  },
  {
    id: 'amp',
    view: 'amp',
    sender: 'Книжная лавка',
    subject: 'Заказ ждёт вас',
    preview: 'Письмо в формате AMP',
  },
  {
    id: 'confirmation',
    view: 'confirmation',
    sender: 'Безопасность',
    subject: 'Подтвердите вход',
    preview: 'Виджет подтверждения',
  },
  {
    id: 'map',
    view: 'map',
    sender: 'Курьер',
    subject: 'Я уже в пути',
    preview: 'Карта с метками и маршрутом',
  },
];

/**
 * The entry `table` leads to `/host/mail/letters/table`, while `map` leads to `/host/mail/map`.
 * Outside letters the id plays no part, so two entries with the same other view would open the
 * same page.
 */
export function getViewPath({ id, view }: InboxEntry): string {
  return view === 'letter' ? `/host/mail/letters/${id}` : `/host/mail/${view}`;
}
