import type { Person } from './person';
import type { Sight } from './server-sights';

const months = ['марта', 'апреля'];

/** The rows of the agenda by their days, such as "10:00 Планёрка до 10:30" of "2027-03-18". */
async function readRows({ agenda }: Person): Promise<[day: string, rows: string[]][]> {
  // In one go: lives read it often, and a question for each row costs twenty times as much.
  const days = await agenda.scroller.locator('section').evaluateAll((sections) => {
    const read = (section: Element, role: string) =>
      [...section.querySelectorAll<HTMLElement>(role)]
        .filter((element) => element.checkVisibility() && !element.closest('[aria-hidden=true]'))
        // biome-ignore lint/performance/useDomNodeTextContent: people read what is shown.
        .map((element) => element.innerText);
    return sections.map((section) => ({
      heading: read(section, 'h1, h2, h3, [role=heading]')[0] ?? '',
      rows: read(section, 'li, [role=listitem]'),
    }));
  });
  return days.map(({ heading, rows }) => {
    const [, date = '', month = ''] = /(\d+)\s*([а-я]+)/.exec(heading) ?? [];
    const day = `2027-${String(months.indexOf(month) + 3).padStart(2, '0')}-${date.padStart(2, '0')}`;
    return [day, rows.map((row) => row.replace(/\s+/g, ' ').trim())];
  });
}

/** "Весь день" stands only once in front of several. */
const getStart = ({ when = '', title }: Sight['look']) =>
  when.includes(':') ? `${when.slice(11, 16)} ${title}` : `${title}`;
const covers = ({ when = '' }: Sight['look'], day: string) =>
  when.slice(0, 10) <= day && (when.split(' – ')[1] ?? '').slice(0, 10) >= day;

/** What the agenda leaves out, and what it shows though it is not so. */
export async function findUntrueRows(person: Person, sights: readonly Sight[]): Promise<string[]> {
  const shown = sights
    .filter(
      ({ event, look }) =>
        // They have a list of their own.
        event.calendar.type !== 'TASKS' &&
        !person.hidden.has(event.calendar.title) &&
        look.answer !== 'DECLINED',
    )
    .map(
      ({ look }): Pick<Sight, 'look'> => ({
        look: { ...look, when: person.toPhoneTime(look.when ?? '') },
      }),
    );
  // The server was asked for whole days at home.
  const [start = '', end = ''] = ['2027-03-17 00:00', '2027-04-07 00:00'].map((time) =>
    person.toPhoneTime(time),
  );
  const days = await readRows(person);
  if (days.length === 0) return ['The agenda shows no day'];
  return days.flatMap(([day, rows]) => {
    const missing = shown
      .filter(({ look }) => look.when?.startsWith(day))
      .map(({ look }) => getStart(look))
      .filter((start) => !rows.some((row) => row.includes(start)));
    const titles = shown.filter(({ look }) => covers(look, day)).map(({ look }) => look.title ?? '');
    const isKnown = `${day} 00:00` >= start && `${day} 24:00` <= end;
    const odd = !isKnown ? [] : rows.filter((row) => !titles.some((title) => row.includes(title)));
    return [...missing.map((row) => `${day} lacks "${row}"`), ...odd.map((row) => `${day} shows "${row}"`)];
  });
}
