/*
 * Changes events directly on the server, as a guest, an organizer or another device would, while
 * the person's own screens stay as they are. A deed first reads the server's sights and picks one
 * to act on, and gives up without sending anything if the event or its owner's copy cannot be
 * matched. Changes and deletions are entered in `told` only after the mutation has returned, so a
 * request that throws leaves the person's expectations untouched. A push may then make the open
 * web views look for news.
 */
import { colleagues } from '../../../host/calendar/seed/people';
import type { TestHost } from '../../support/native-host';
import type { Deeds } from './deed';
import type { Lots } from './lots';
import type { Person } from './person';
import { type Look, readSights, type Sight } from './server-sights';
import type { Told } from './told-events';

const emails = Object.values(colleagues).map(({ email }) => email);

/** Those with a calendar of their own who are invited to the event that is open, and still are in its form. */
const findColleagues = ({ form }: Person) =>
  form?.told.role === 'own' && !form.told.series
    ? emails.filter(
        (email) => form.told.fields.get(`guest ${email}`)?.values[0] && form.look[`guest ${email}`] !== '',
      )
    : [];

/** The event as somebody has it in a calendar of their own, who may also see that of others. */
async function findOwn(host: TestHost, email: string, { event, look }: Sight) {
  // The query runs under the given email and covers three weeks, so an event outside them yields
  // undefined, and the callers then do nothing.
  const { events } = await host.runElsewhere<{
    events: Pick<Sight['event'], 'title' | 'uid' | 'calendar'>[];
  }>(
    `{ events(from: "2027-03-17T00:00:00+03:00", to: "2027-04-07T00:00:00+03:00", buildVirtual: true) {
      uid title calendar { uid }
    } }`,
    {},
    email,
  );
  // Title alone would also match the event in the calendar it was sighted in, which this user may
  // see too. The differing calendar uid leaves their own copy.
  const own = events.find(
    ({ title, calendar }) => title === look.title && calendar.uid !== event.calendar.uid,
  );
  return own && { uid: own.uid, calendar: own.calendar.uid };
}

/**
 * "2027-03-18 14:15 – 2027-03-18 14:45" becomes "14:15,14:45". A missing time gives undefined.
 */
const getHours = (when = '') => when.match(/\d\d:\d\d/g)?.join();

/**
 * One change told twice: `look` as the person should read it, `event` as the server takes it. Both
 * must say the same.
 */
interface Change {
  look: Look;
  event: object;
}

/** Changes or deletes an event that is on the person's mind, rather the one in front of them. */
const elsewhere = (
  role: 'own' | 'guest',
  weight: number,
  change: (person: Person) => Change | undefined,
): Deeds[string] => ({
  // A guest's event is touched only while its form is open. For own events a weight of 4 drops to
  // 1 when no form is open.
  weigh({ form }) {
    if (role === 'guest') return form?.told.role === role ? weight : 0;
    return form ? weight : weight / 4;
  },
  async act(person) {
    const { told, host, lots, form } = person;
    // Whom the server does not know yet has no other phone.
    const known = await readSights(host).catch((): Sight[] => []);
    // Times of a series are left out, because the uri built below carries no recurrenceID.
    const sights = known.filter((sight) => sight.role === role && !sight.event.recurrenceID);
    const opened = form?.told.fields.get('title')?.values ?? [];
    const touched = sights.filter(
      ({ look: { title = '' } }) => title.startsWith('Дело') || opened.includes(title),
    );
    if (touched.length === 0) return;
    const sight = lots.pick(touched);
    const { look, event } = sight;
    const isNamed = ({ fields }: Told) => fields.get('title')?.values.includes(look.title ?? '');
    const isThen = ({ fields }: Told) => fields.get('when')?.values.includes(look.when ?? '');
    // A copy has the same title.
    const named = told.list.filter(isNamed);
    // Among events of one title the time decides, and if none has it, nothing is meant and the
    // deed ends. A single match is taken without comparing times.
    const meant = named.length > 1 ? named.find(isThen) : named[0];
    const email = role === 'own' ? host.email : event.organizer.email;
    const uri =
      role === 'own' ? { uid: event.uid, calendar: event.calendar.uid } : await findOwn(host, email, sight);
    if (!meant || !uri) return;
    // Undefined here stands for a deletion.
    const next = change(person);
    // For another day alone nobody is asked anew.
    if (next && getHours(next.look.when) === getHours(look.when)) delete next.look.answer;
    person.note(
      `(${role === 'own' ? 'another phone' : 'the organizer'} ${next ? 'writes' : 'deletes'} ${JSON.stringify(next?.look ?? '')} "${look.title}")`,
    );
    if (next) {
      await host.runElsewhere(
        `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
          updateEvent(uri: $uri, recurrenceRange: ONE, event: $event) { uid }
        }`,
        { uri, event: next.event },
        email,
      );
      told.hear(meant, next.look);
    } else {
      await host.runElsewhere(
        'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }',
        { event: uri },
        email,
      );
      meant.isThere = false;
    }
    if (lots.percent(50)) await person.push();
  },
});

/** Changes the series whose form is open: this time of it, or all. */
const elsewhereInSeries = (
  weight: number,
  change: (person: Person, day: string) => Change,
): Deeds[string] => ({
  // Needs an open form that changes one of the person's own series, since `act` finds the series
  // through that form.
  weigh: ({ form }) => (form?.kind === 'change' && form.told.role === 'own' && form.told.series ? weight : 0),
  async act(person) {
    const { told, host, lots, form } = person;
    if (!form) return;
    const sights = await readSights(host);
    const look = told.find(
      form.told,
      sights.map((sight) => sight.look),
    );
    // Compared by identity, so `told.find` has to hand back one of the very objects it was given.
    const sight = sights.find((each) => each.look === look);
    if (!sight) return;
    const { event, day } = sight;
    // This filter also lets through a time whose `isThere` is truthy but not true, and the next
    // line then counts the series as unsure.
    const times = told.list.filter(({ series, isThere }) => isThere && series === form.told.series);
    const isSure = times.every(({ isThere }) => isThere === true);
    // What has failed may have made two series of it, or moved this time to another day.
    if (!isSure || sights.filter(({ event: { uid } }) => uid === event.uid).length !== times.length) return;
    // The new hours are put on `day`, so a time that no longer starts on that day is left alone.
    if (!event.recurrenceID || !look?.when?.startsWith(day)) return;
    const isWhole = lots.percent(60);
    const next = change(person, day);
    person.note(
      `(another phone writes ${JSON.stringify(next.look)} to ${isWhole ? 'all times' : 'this time'} of "${look.title}")`,
    );
    await host.runElsewhere(
      `mutation ($uri: EventURI!, $range: RecurrenceRange, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, recurrenceRange: $range, event: $event) { uid }
      }`,
      {
        uri: { uid: event.uid, calendar: event.calendar.uid, recurrenceID: event.recurrenceID },
        range: isWhole ? 'ALL' : 'ONE',
        event: next.event,
      },
    );
    // The range is named as the calendar's dialog names it, and must agree with the ALL or ONE
    // sent above.
    told.hear(form.told, next.look, isWhole ? 'Все события' : 'Только это событие');
    if (lots.percent(50)) await person.push();
  },
});

/**
 * `below(9)` supplies the second digit of the hour. A 4 with day 2027-03-18 gives 14:15 to 14:45:
 * the look reads "2027-03-18 14:15 – 2027-03-18 14:45", while the event gets
 * "2027-03-18T14:15+03:00" as its start.
 */
function moveTo(day: string, lots: Lots): Change {
  const hour = `${day}T1${lots.below(9)}`;
  const [from, to] = [`${hour}:15`, `${hour}:45`];
  const when = `${from} – ${to}`.replaceAll('T', ' ');
  return { look: { when }, event: { from: `${from}+03:00`, to: `${to}+03:00`, fullDay: false } };
}

function move({ lots }: Person): Change {
  return moveTo(`2027-03-${lots.pick([18, 19, 22, 23])}`, lots);
}

function rename(person: Person): Change {
  // The prefix keeps the event among those `elsewhere` may touch later. In step 7 the title is
  // "Дело 107".
  const title = person.word('Дело');
  return { look: { title }, event: { title } };
}

/** What others do meanwhile, and the same person on another device. */
export const partnerDeeds: Deeds = {
  'a guest answers': {
    weigh: (person) => (findColleagues(person).length > 0 ? 16 : 0),
    async act(person) {
      const { host, form, told, lots } = person;
      const email = lots.pick(findColleagues(person));
      const sights = await readSights(host);
      // Without a form this is undefined, and so are the sight and the guest's copy, which ends
      // the deed below.
      const look =
        form &&
        told.find(
          form.told,
          sights.map((sight) => sight.look),
        );
      const sight = sights.find((each) => each.look === look);
      const status = lots.pick(['ACCEPTED', 'DECLINED', 'TENTATIVE']);
      const own = sight && (await findOwn(host, email, sight));
      // A lost answer may have uninvited them.
      if (!own) return;
      // The answer goes to the guest's own copy under their own email. `told` is not changed by
      // it.
      await host.runElsewhere(
        'mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { uid } }',
        { input: { ...own, status } },
        email,
      );
      person.note(`(${email} answers "${sight.look.title}": ${status})`);
      await person.push();
    },
  },

  'another phone writes a place': elsewhere('own', 4, (person) => {
    const place = person.word('Двор');
    return { look: { place }, event: { location: { location: { description: place } } } };
  }),
  'another phone writes a title': elsewhere('own', 3, rename),
  'another phone moves it': elsewhere('own', 3, move),
  'another phone deletes it': elsewhere('own', 1, () => undefined),
  'another phone writes a title to a series': elsewhereInSeries(8, rename),
  'another phone moves a series': elsewhereInSeries(16, ({ lots }, day) => moveTo(day, lots)),

  'the organizer writes a title': elsewhere('guest', 3, rename),
  'the organizer moves it': elsewhere('guest', 4, (person) => {
    // `elsewhere` takes the answer out again if only the day differs, as when 14:15–14:45 moves
    // from the 18th to the 19th.
    const { look, event } = move(person);
    // Whoever has agreed to another hour is asked anew.
    return { look: { ...look, answer: 'NEEDS_ACTION' }, event };
  }),
  'the organizer calls it off': elsewhere('guest', 1, () => undefined),
};
