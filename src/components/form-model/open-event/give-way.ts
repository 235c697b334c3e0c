import { omit, pick } from 'es-toolkit';
import { isWrittenSince } from '@/client/http';
import { hasFormChanges } from '../changes/get-changed-form-fields';
import type { EventFormState } from '../event-form-state';
import { isRuleFollowing } from '../follow-start';
import { listLost } from './lost-save';
import { type Field, getGroup, lacksRule, listChangedFields } from './merge-changes';
import type { OpenEvent } from './open-event';

/** Of this each line goes its own way. */
const TEXT: readonly Field[] = ['description', 'descType'];

/** For a change that has waited: a value that others have saved since in the server's own copy is the newer one, and stays. */
export function giveWay(openEvent: OpenEvent, event: EventFormState): void {
  if (!isWrittenSince(event, openEvent.keptAt)) return;
  const { seen, shown } = openEvent.getKept();
  // One time of a series says nothing of its rule, nor does whoever moves it to another day.
  const isRuleMeant = !lacksRule(event) && !isRuleFollowing(seen, shown);
  const newest: Partial<EventFormState> = isRuleMeant ? event : omit(event, ['recurrence']);
  const own = [seen, shown, ...listLost(openEvent)];
  const isNewer = (field: Field) =>
    own.every((state) => hasFormChanges(state, { ...state, ...pick(newest, getGroup(field)) }));
  const fields = listChangedFields(seen, shown).filter((field) => !TEXT.includes(field) && isNewer(field));
  if (fields.length === 0) return;
  openEvent.notice = 'given way';
  openEvent.restate((state) => ({ ...state, ...pick(newest, fields) }));
}
