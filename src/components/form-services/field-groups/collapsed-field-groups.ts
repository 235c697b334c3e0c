/*
 * Decides which field groups of the event form are collapsed and writes the label that names them.
 * The version gives the groups to hide, and those that the person has used, according to a record
 * in local storage, are taken out again. The choice itself works on plain arguments, and a thin
 * wrapper supplies the configuration, the stored record and the current time.
 */
import { differenceInDays } from 'date-fns';
import { scopedLocalStorage } from '@/client/user';
import { EventFormVersion } from '@/config';
import {
  SHORT_EVENT_VERSION_NUMBER,
  SHORT_FORM_MEMORIZE_FIELDS_EXPIRATION_DAYS,
  SHORT_FORM_MEMORIZE_FIELDS_MAX_COUNT,
  SHORT_FORM_MEMORIZE_FIELDS_VARIANT,
} from '@/config/constants';
import { isNumber, isPlainObject } from '@/foundation/guards';
import { formatMessage, type Message } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import { FIELD_GROUPS, type FieldGroup } from './field-group';

const MEMORIZED_FIELDS_KEY = 'memorized-fields';
const GROUPS_IN_LABEL = 3;

/** In the order in which the label names them. */
const LABELS: readonly (readonly [FieldGroup, Message])[] = [
  ['attendees', { id: 'fieldGroups.attendees', defaultMessage: 'участники' }],
  ['call', { id: 'fieldGroups.call', defaultMessage: 'ссылка на звонок' }],
  ['reminders', { id: 'fieldGroups.reminders', defaultMessage: 'уведомления' }],
  ['location', { id: 'fieldGroups.location', defaultMessage: 'место' }],
  ['description', { id: 'fieldGroups.description', defaultMessage: 'описание' }],
  ['attaches', { id: 'fieldGroups.attaches', defaultMessage: 'файлы' }],
  ['formCalendars', { id: 'fieldGroups.formCalendars', defaultMessage: 'выбор календаря' }],
];

/**
 * Undefined means that the version collapses nothing, which differs from an empty list left after
 * filtering.
 */
function getGroupsOfVersion(version: number | undefined): readonly FieldGroup[] | undefined {
  if (version === EventFormVersion.VERSION_ONE) return FIELD_GROUPS.filter((group) => group !== 'reminders');
  return version === EventFormVersion.VERSION_TWO ? FIELD_GROUPS : undefined;
}

/**
 * The record comes from storage in unknown shape, so a missing or damaged entry counts as not used
 * often. Both limits are inclusive.
 */
function isOftenUsed(use: unknown, now: Date): boolean {
  return (
    isPlainObject(use) &&
    isNumber(use.count) &&
    isNumber(use.modified) &&
    use.count >= SHORT_FORM_MEMORIZE_FIELDS_MAX_COUNT &&
    differenceInDays(now, use.modified) <= SHORT_FORM_MEMORIZE_FIELDS_EXPIRATION_DAYS
  );
}

interface CollapseFacts {
  version?: number;
  variant?: string;
  /** As stored: by group, how often and when it was last used. */
  memorized: unknown;
  now: Date;
}

/** What the person keeps using stays in sight. */
export function chooseCollapsedGroups({ version, variant, memorized, now }: CollapseFacts) {
  const groups = getGroupsOfVersion(version);
  if (!variant || !isPlainObject(memorized)) return groups;
  // Under a variant other than "adaptable" the mere presence of a group in the record is enough,
  // whatever its count or age.
  const remembered = Object.keys(memorized).filter(
    (group) => variant !== 'adaptable' || isOftenUsed(memorized[group], now),
  );
  // Must come before the fallback below: without a version and without any remembered group,
  // nothing may be collapsed.
  if (remembered.length === 0) return groups;
  // Once something is remembered, a form without a version starts from all groups, so one
  // remembered group out of seven leaves six hidden.
  return (groups ?? FIELD_GROUPS).filter((group) => !remembered.includes(group));
}

/**
 * Storage is read only when a variant is set; otherwise the groups of the version apply as they
 * are.
 */
export function getCollapsedFieldGroups(): readonly FieldGroup[] | undefined {
  const variant = SHORT_FORM_MEMORIZE_FIELDS_VARIANT;
  return chooseCollapsedGroups({
    version: SHORT_EVENT_VERSION_NUMBER,
    variant,
    memorized: variant && scopedLocalStorage.getAsJSON(MEMORIZED_FIELDS_KEY),
    now: new Date(),
  });
}

/** "Участники, ссылка на звонок, место" */
export function getCollapsedFieldGroupsLabel(collapsed = getCollapsedFieldGroups()): string {
  // The order comes from LABELS, not from the list passed in. Undefined or an empty list gives no
  // names and so an empty text.
  const names = LABELS.filter(([group]) => collapsed?.includes(group)).map(([, text]) => formatMessage(text));
  // Cut after the filter, so groups that are in sight do not use up one of the three places.
  return capitalize(names.slice(0, GROUPS_IN_LABEL).join(', '));
}
