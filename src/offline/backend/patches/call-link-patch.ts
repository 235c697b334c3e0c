import type { EventDeps } from '../config/offline-config';
import type { EventRecord } from '../events/event-record';

/** Only the service's own calls open from the event: any other link moves into the description. */
export function callLinkPatch({ CALLS_LOCATIONS }: Pick<EventDeps, 'CALLS_LOCATIONS'>) {
  return (record: EventRecord): EventRecord => {
    const { call, description } = record;
    if (!call || CALLS_LOCATIONS.length === 0) return record;
    const ownCall = new RegExp(`^(?:https?://)?(?:www\\.)?(?:${CALLS_LOCATIONS.join('|')})`);
    if (ownCall.test(call)) return record;
    return { ...record, call: null, description: `Ссылка: ${call}\n${description ?? ''}` };
  };
}
