import type { Change } from '../world/change-log';
import { deliverCalendar } from './deliver-calendar';
import { deliverEvent } from './deliver-event';
import type { People } from './people';

/** Brings what changed for one person to all others who see the same event or calendar. */
export async function deliverChange(people: People, change: Change): Promise<void> {
  const account = await people.findAccount(change.login);
  if (!account) return;
  if (change.event === undefined) await deliverCalendar(people, account, change);
  else await deliverEvent(people, account, { ...change, event: change.event });
}
