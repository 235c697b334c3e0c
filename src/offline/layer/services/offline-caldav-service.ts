import { CaldavService } from '@/offline/backend';
import type { Delegate } from '../offline-platform';
import { delegateMethods } from './delegate-methods';

/** Compares the device's tags with the server's, and removes what is gone, through the worker. */
export class OfflineCaldavService extends CaldavService {
  constructor(init: ConstructorParameters<typeof CaldavService>[0], delegate: Delegate) {
    super(init);
    delegateMethods<CaldavService>(this, delegate, {
      diffCalendarsByEtags: 'diffCalendarsByEtags',
      diffEventsByEtags: 'diffEventsByEtags',
      deleteCalendars: 'deleteCalendars',
      deleteEventsByOids: 'deleteEventsByOids',
    });
  }
}
