import { useRef } from 'react';
import { useEventFormState } from '@/components/form-services';
import { ATTENDEES_PAGE_SIZE, LoadState } from '@/config';
import { ATTENDEES_PAGINATION } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { uniqueByEmail } from '@/foundation/text';
import { getVexor } from '@/telemetry/radar';
import {
  type AttendeesPage,
  fetchAttendeesPage,
  fetchRemainingAttendees,
  getLastCursor,
} from './fetch-attendees';

/** An event comes with its first few attendees. These load the others into its form. */
export function useLoadAttendees() {
  const form = useEventFormState();
  const { initialFormState: event, setAttendeesLoadingStatus: setStatus } = form;
  const lastRequest = useRef(0);

  const take = useLatestCallback((page: AttendeesPage, cursor: string | undefined) => {
    // The event has been fetched anew meanwhile, and its list is loading from the start.
    if (cursor && cursor !== getLastCursor(event.attendees)) return;
    const attendees = uniqueByEmail(cursor ? [...event.attendees, ...page.attendees] : page.attendees);
    const hasMoreAttendees = page.hasMore;
    form.setInitialFormState((state) => ({ ...state, attendees, hasMoreAttendees }));
    setStatus(hasMoreAttendees ? LoadState.NEED_LOAD : LoadState.LOADED);
  });

  async function load(answer: Promise<AttendeesPage>, cursor?: string): Promise<void> {
    const request = ++lastRequest.current;
    // A whole list stays in use while it is fetched anew: somebody may just be typing an address into it.
    if (form.attendeesLoadingStatus !== LoadState.LOADED) setStatus(LoadState.PROCESS);
    try {
      const page = await answer;
      if (request === lastRequest.current) take(page, cursor);
    } catch {
      getVexor().send('attendees_fetch_failed');
      if (request === lastRequest.current) setStatus(LoadState.ERROR);
    }
  }

  const finallyLoadAttendees = useLatestCallback((isFromStart?: boolean) => {
    if (!ATTENDEES_PAGINATION || event.attendees.length === 0) return;
    const cursor = isFromStart ? undefined : getLastCursor(event.attendees);
    void load(fetchRemainingAttendees(event, cursor), cursor);
  });

  const initiallyLoadAttendees = useLatestCallback((hasMoreAttendees: boolean) => {
    if (!hasMoreAttendees || !ATTENDEES_PAGINATION) {
      lastRequest.current++;
      return setStatus(LoadState.LOADED);
    }
    // Those who were removed, here or elsewhere, may stand on any page that has been loaded.
    const isPageEnough =
      event.attendees.length <= ATTENDEES_PAGE_SIZE && form.currentFormState.deletedAttendees.length === 0;
    if (!isPageEnough) return finallyLoadAttendees(true);
    void load(fetchAttendeesPage(event, ATTENDEES_PAGE_SIZE));
  });

  return { initiallyLoadAttendees, finallyLoadAttendees };
}
