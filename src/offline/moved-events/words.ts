import type { UpdateEventInput } from '@/client/graphql/documents';
import { type CalendarEvent, toFormDescription } from '@/client/models';
import { getFileKey } from '@/config/vocabulary/file-key';
import { omitTypename } from '@/foundation/plain-data';
import type { EventRecord } from '@/offline/backend';
import { getEventTitle } from '@/ui/text';

/** What an event says of itself besides its hours. */
export type Word = 'title' | 'description' | 'location' | 'call' | 'attaches';

export type Telling = Pick<EventRecord, Word | 'descType'> & {
  calendar: Pick<EventRecord['calendar'], 'type'>;
};

const readers: Record<Word, (event: Telling) => string> = {
  title: ({ title }) => getEventTitle(title),
  description: (event) => toFormDescription(event),
  location: ({ location }) => location?.description ?? '',
  call: ({ call }) => call ?? '',
  attaches: ({ attaches }) => attaches.map(getFileKey).sort().join(' '),
};

const inputs: Record<Word, (event: CalendarEvent) => UpdateEventInput> = {
  title: ({ title }) => ({ title }),
  description: ({ description, descType }) => ({ description, descType }),
  location: ({ location }) => ({ location: { location } }),
  call: ({ call }) => ({ call: { url: call || null } }),
  attaches: ({ attaches }) => ({ attaches: omitTypename(attaches) }),
};

export const WORDS = Object.keys(readers) as Word[];

/** Those of an event that none of the others says. */
export const listOwnWords = (event: Telling, others: readonly Telling[]): Word[] =>
  WORDS.filter((word) => !others.some((other) => readers[word](other) === readers[word](event)));

type Words = Partial<Pick<Telling, 'title' | 'location' | 'call'>>;

/** What a change says. Descriptions and files are joined with those of others. */
const toWords = ({ title, location, call }: UpdateEventInput): Words => ({
  ...(typeof title === 'string' && { title }),
  ...(location && { location: location.location ?? null }),
  ...(call && { call: call.url }),
});

/** Those that others have given an event in place of what a change was to replace. Some may say the same as the change. */
export function listNewerWords(newest: CalendarEvent, change: UpdateEventInput, replaced: readonly Words[]) {
  const [said, ...known] = [toWords(change), ...replaced].map((words) => ({ ...newest, ...words }));
  const newer = listOwnWords(newest, known);
  return { newer, isContested: newer.some((word) => said && readers[word](said) !== readers[word](newest)) };
}

export const toWordsInput = (event: CalendarEvent, words: readonly Word[]): UpdateEventInput =>
  Object.assign({}, ...words.map((word) => inputs[word](event)));
