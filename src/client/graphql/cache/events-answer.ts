import type {
  Cache,
  DocumentNode,
  FieldFunctionOptions,
  FieldPolicy,
  Reference,
  StoreObject,
} from '@apollo/client/core';
import { getFragmentDefinitions, getMainDefinition, relayStylePagination } from '@apollo/client/utilities';
import type { SelectionNode, SelectionSetNode } from 'graphql';
import { isArray, isObject } from '@/foundation/guards';
import { shareResults } from './coarse-result-cache';
import { isPlainField, select } from './whole-values';

type AnsweredEvent = StoreObject & { calendar: StoreObject; location?: StoreObject | null };

interface Plan {
  /** Asks for `events` without a selection. */
  query: DocumentNode;
  /** The selection that the document has there. */
  asked: SelectionSetNode;
  /** The same, with the fields of its fragments in their place. */
  selectionSet: SelectionSetNode;
}

const plans = new WeakMap<DocumentNode, Plan | undefined>();

/**
 * Has the cache hand a complete list of events to the field's merge function as it came, for `storeEvents`: the
 * cache's own walk takes several times as long. Nothing for any other write.
 */
export function foldEventsAnswer(options: Cache.WriteOptions): Cache.WriteOptions | undefined {
  const { query, result, overwrite } = options;
  if (overwrite || !result?.events) return undefined;
  const plan = getPlan(query);
  const events = plan && select(result.events, plan.selectionSet);
  return plan && isArray(events) && events.every(isEvent)
    ? { ...options, query: plan.query, result: { events } }
    : undefined;
}

function isEvent(event: unknown): event is AnsweredEvent {
  return (
    isObject(event) && event.__typename === 'Event' && isObject(event.calendar) && 'uid' in event.calendar
  );
}

/** Such a list's events read the same whatever the variables: a step to the next day finds them read already. */
export function shareReadEvents(document: DocumentNode): void {
  const plan = getPlan(document);
  if (plan) shareResults(plan.asked);
}

function getPlan(document: DocumentNode): Plan | undefined {
  if (!plans.has(document)) plans.set(document, makePlan(document));
  return plans.get(document);
}

function makePlan(document: DocumentNode): Plan | undefined {
  const main = getMainDefinition(document);
  const [root, other] = main.selectionSet.selections;
  if (other || root?.kind !== 'Field' || root.name.value !== 'events' || !root.selectionSet) return undefined;
  const fragments = getFragmentDefinitions(document);
  const spread = (selection: SelectionNode): readonly SelectionNode[] => {
    const fragment =
      selection.kind === 'FragmentSpread' && !selection.directives?.length
        ? fragments.find(({ name }) => name.value === selection.name.value)
        : undefined;
    return fragment?.typeCondition.name.value === 'Event' ? fragment.selectionSet.selections : [selection];
  };
  const { selectionSet, ...field } = root;
  const selections = selectionSet.selections.flatMap(spread);
  if (!selections.every(isStoredByName)) return undefined;
  return {
    query: {
      ...document,
      definitions: [{ ...main, selectionSet: { ...selectionSet, selections: [field] } }],
    },
    asked: selectionSet,
    selectionSet: { ...selectionSet, selections },
  };
}

/** The first page of attendees is stored alike, however long it is. */
function isStoredByName(selection: SelectionNode): boolean {
  return isPlainField(
    selection.kind === 'Field' && selection.name.value === 'attendeesConnection'
      ? { ...selection, arguments: selection.arguments?.filter(({ name }) => name.value !== 'first') }
      : selection,
  );
}

/** Stores the events of such a list by the policies of `Event`, and gives their references. */
export function storeEvents(events: readonly unknown[], options: FieldFunctionOptions): Reference[] {
  const { toReference, readField, mergeObjects } = options;
  const { merge }: FieldPolicy = relayStylePagination();
  const firstPage = { ...options, args: null };
  const calendars = new Map<unknown, Reference | undefined>();
  return events.filter(isEvent).flatMap((event) => {
    const { __typename, uid, recurrenceID, calendar, location, attendeesConnection } = event;
    if (!calendars.has(calendar.uid)) calendars.set(calendar.uid, toReference(calendar, true));
    const known = toReference({ __typename, uid, recurrenceID, calendar });
    const stored: StoreObject = { ...event, calendar: calendars.get(calendar.uid) };
    if (location) stored.location = mergeObjects(readField<StoreObject>('location', known) ?? {}, location);
    if (attendeesConnection !== undefined && typeof merge === 'function') {
      const pages = readField('attendeesConnection', known);
      stored.attendeesConnection = merge(pages, attendeesConnection, firstPage);
    }
    return toReference(stored, true) ?? [];
  });
}
