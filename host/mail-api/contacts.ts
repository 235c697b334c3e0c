/** What nobody has filled in. The page asks for these fields as well. */
const blankFields = {
  sex: '',
  company: '',
  boss: '',
  address: '',
  social: [],
  avatars: [],
  comment: '',
  birthday: '',
  mailer: '',
  last_seen: 0,
  common_id: '',
};

type BlankFields = typeof blankFields;

/** A person in the address book, with every field that the page asks for. */
export interface Contact extends BlankFields {
  id: string;
  emails: string[];
  flags: { personal: boolean };
  priority: number;
  name: { first: string; middle: string; last: string };
  display_name: string;
  nick: string;
  job_title: string;
  department: string;
  phones: string[];
  labels: string[];
}

export const labels = [
  { id: '1', name: 'Друзья' },
  { id: '2', name: 'Работа' },
];

const women = [
  ['Анна', 'anna'],
  ['Ольга', 'olga'],
  ['Мария', 'maria'],
  ['Елена', 'elena'],
  ['Дарья', 'darya'],
];
const men = [
  ['Иван', 'ivan'],
  ['Пётр', 'petr'],
  ['Олег', 'oleg'],
  ['Максим', 'maksim'],
  ['Денис', 'denis'],
];
const families = [
  ['Белов', 'belov'],
  ['Крылов', 'krylov'],
  ['Соколов', 'sokolov'],
  ['Орлов', 'orlov'],
  ['Зимин', 'zimin'],
];
const jobs = ['Дизайнер', 'Инженер', 'Редактор', 'Аналитик'];

/** Some can be written to in more than one place. */
const furtherEmails: Partial<Record<string, string[]>> = {
  'olga.krylova': ['olga@studio.example', 'o.krylova@mail.example'],
  'ivan.orlov': ['ivan@orlov.example'],
};

function createContact(first: string, last: string, nick: string, index: number): Contact {
  const isPersonal = index % 4 === 0;
  return {
    ...blankFields,
    id: String(index + 1),
    emails: [`${nick}@korvalo.example`, ...(furtherEmails[nick] ?? [])],
    flags: { personal: isPersonal },
    priority: 100 - index,
    name: { first, middle: '', last },
    display_name: `${first} ${last}`,
    nick,
    job_title: jobs[index % jobs.length] ?? '',
    department: isPersonal ? '' : 'Продукт',
    phones: [`+7 900 000-00-${String(index).padStart(2, '0')}`],
    labels: [isPersonal ? '1' : '2'],
  };
}

/** Fifty people, those who are written to most first. */
export const contacts: readonly Contact[] = families
  .flatMap(([last = '', lastNick = '']) => [
    ...women.map(([first = '', nick = '']) => [first, `${last}а`, `${nick}.${lastNick}a`] as const),
    ...men.map(([first = '', nick = '']) => [first, last, `${nick}.${lastNick}`] as const),
  ])
  .map(([first, last, nick], index) => createContact(first, last, nick, index));
