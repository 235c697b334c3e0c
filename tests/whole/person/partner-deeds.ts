import { colleagues } from '../../../host/calendar/seed/people';
import { answerAs } from '../../attendees/server-attendees';
import type { Deeds } from './deed';
import type { Person } from './person';
import { readSights } from './server-sights';

const emails = Object.values(colleagues).map(({ email }) => email);

/** Somebody with a calendar of their own who is invited to the event that is open. */
const findColleague = ({ form }: Person) =>
  form?.told.role === 'own' && !form.told.series
    ? emails.find((email) => form.told.fields.get(`guest ${email}`)?.values[0])
    : undefined;

/** What others do meanwhile, and the same person on another device. */
export const partnerDeeds: Deeds = {
  'a guest answers': {
    weigh: (person) => (findColleague(person) ? 8 : 0),
    async act(person) {
      const { host, form, told, lots } = person;
      const email = findColleague(person);
      const looks = (await readSights(host)).map(({ look }) => look);
      const known = form && told.find(form.told, looks);
      // A lost answer may have uninvited them.
      if (!email || !known?.title || !known[`guest ${email}`]) return;
      const { title } = known;
      const answer = lots.pick(['ACCEPTED', 'DECLINED', 'TENTATIVE']);
      person.note(`(${email} answers "${title}": ${answer})`);
      await answerAs(host, email, title, answer);
      await person.push();
    },
  },

  'another phone writes a place': {
    weigh: ({ form }) => (form ? 4 : 1),
    async act(person) {
      const { told, host, lots, form } = person;
      const sights = (await readSights(host)).filter(
        ({ role, event }) => role === 'own' && !event.recurrenceID,
      );
      const touched = sights.filter(
        ({ look }) =>
          look.title?.startsWith('Дело') || look.title === form?.told.fields.get('title')?.values[0],
      );
      if (touched.length === 0) return;
      const { look, event } = lots.pick(touched);
      const known = told.list.find(({ fields }) => fields.get('title')?.values.includes(look.title ?? ''));
      if (!known) return;
      const place = person.word('Двор');
      person.note(`(another phone writes "${place}" into "${look.title}")`);
      await host.runElsewhere(
        `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
          updateEvent(uri: $uri, recurrenceRange: ONE, event: $event) { uid }
        }`,
        {
          uri: { uid: event.uid, calendar: event.calendar.uid, recurrenceID: event.recurrenceID },
          event: { location: { location: { description: place } } },
        },
      );
      told.hear(known, { place });
      if (lots.percent(50)) await person.push();
    },
  },
};
