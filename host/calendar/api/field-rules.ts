/*
 * Decides the value of each field during execution. A field with a rule for its type is computed
 * by that rule; otherwise the value is read from the source, and called if it is a function, which
 * is how the root resolvers are reached. The rules cover what depends on the call or its
 * arguments, such as pages, names, descriptions and overlapping events.
 */
import type { GraphQLFieldResolver } from 'graphql';
import {
  type Attendee,
  type Calendar,
  type CalendarArguments,
  DescType,
  type Event,
  type EventArguments,
  type EventAttendee,
  type EventInbox,
  type EventRecord,
  type PublicUser,
} from '@/offline/backend';
import { contacts } from '../../mail-api/contacts';
import { toAmpToken } from './amp-token';
import type { ApiCall } from './api-call';
import { findIntersecting } from './busy-resolvers';
import { toPlainDescription } from './plain-description';

type PageArguments = EventArguments['attendeesConnection'];

interface Edge {
  cursor: string;
}

/** A part of a list: what follows the cursor, and no more than was asked for. */
function toPage<E extends Edge>(edges: readonly E[], { first, after }: PageArguments) {
  // With cursors a, b, c, d, after b and first 1, start is 1 + 1 = 2 and end is 3. The page is c,
  // with more on both sides. An unknown cursor gives -1 + 1 = 0, so the list starts from the
  // beginning.
  const start = after ? edges.findIndex(({ cursor }) => cursor === after) + 1 : 0;
  // A negative number gives an empty page, and no number gives all the rest.
  const end = typeof first === 'number' ? start + Math.max(0, first) : edges.length;
  const page = edges.slice(start, end);
  return {
    edges: page,
    pageInfo: {
      startCursor: page[0]?.cursor ?? '',
      endCursor: page[page.length - 1]?.cursor ?? '',
      hasPreviousPage: start > 0,
      hasNextPage: end < edges.length,
    },
  };
}

/**
 * If two contacts share an address, the later one gives the name.
 */
const names = new Map(
  contacts.flatMap(({ emails, display_name: name }) => emails.map((email) => [email, name] as const)),
);

/** Whoever invites somebody gives their e-mail alone. */
function toName(
  { email, name }: { email: string; name?: string | null },
  _args: object,
  { account }: ApiCall,
): string {
  // A blank name counts as missing. The account's own name comes before the contacts, and an
  // unknown address gives empty text, not null.
  return name || (email === account.email ? account.name : (names.get(email) ?? ''));
}

/**
 * Parameters of type never let rules with different sources and arguments share one type;
 * resolveField casts when it calls them.
 */
type Rule = (source: never, args: never, call: ApiCall) => unknown;
type Rules<T> = Readonly<Partial<Record<keyof T, Rule>>>;

/** Fields that the backend leaves to the server, by type. */
const rules: Readonly<Record<string, Readonly<Record<string, Rule>> | undefined>> = {
  Event: {
    attendeesConnection: ({ attendeesConnection }: EventRecord, page: PageArguments) => {
      // The address serves as cursor, so it has to be unique within one event's guests.
      const edges = attendeesConnection.edges.map(({ node }) => ({ node, cursor: node.user.email }));
      return toPage(edges, page);
    },
    description: ({ description, descType }: EventRecord, _args: object, { canShowHtml }) =>
      descType === DescType.HTML && !canShowHtml ? toPlainDescription(description) : description,
    // The rule belongs to the series; one of its times has none.
    recurrence: ({ isVirtual, recurrence }: EventRecord) => (isVirtual ? null : recurrence),
    ampToken: (event: EventRecord, _args: object, { account }) => toAmpToken(account, event),
    intersectingEvents: (event: EventRecord, args: EventArguments['intersectingEvents'], { account }) =>
      findIntersecting(account, event, args),
  } satisfies Rules<Event>,
  EventInbox: {
    connection: ({ connection }: { connection: { edges: { node: EventRecord }[] } }, page: PageArguments) => {
      // The start is part of the cursor, so entries with the same oid but different times can be
      // told apart.
      const edges = connection.edges.map(({ node }) => ({ node, cursor: `${node.oid}:${node.fromTs}` }));
      return toPage(edges, page);
    },
  } satisfies Rules<EventInbox>,
  Attendee: { name: toName } satisfies Rules<Attendee>,
  EventAttendee: { name: toName } satisfies Rules<EventAttendee>,
  PublicUser: { name: toName } satisfies Rules<PublicUser>,
  Calendar: {
    // Without inviteTypes all attendees are returned, but an empty list returns none.
    attendees: ({ attendees }: Calendar, { inviteTypes }: CalendarArguments['attendees']) =>
      attendees.filter(({ inviteType }) => !inviteTypes || inviteTypes.includes(inviteType)),
  } satisfies Rules<Calendar>,
};

/** Called for each field of each event, so it does as little as it can. */
export const resolveField: GraphQLFieldResolver<Record<string, unknown>, ApiCall> = (
  source,
  args,
  call,
  info,
) => {
  const { fieldName } = info;
  // Types without rules give undefined here and fall through to the plain value.
  const rule = rules[info.parentType.name]?.[fieldName];
  if (rule) return rule(source as never, args as never, call);
  const value = source[fieldName];
  // Functions get the arguments first and no source, and they are called without their object, so
  // they cannot rely on this.
  return typeof value === 'function' ? value(args, call, info) : value;
};
