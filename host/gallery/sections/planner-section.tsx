/*
 * Runs the room planner outside the event form, with a fixed attendee and with the times and
 * chosen rooms kept in local state. The planner reports changes through callbacks, and the three
 * that matter here write straight back into the props it is given. The remaining callbacks get
 * noop, as nothing on the page depends on loading, errors or overlaps.
 */
import { addHours, startOfTomorrow } from 'date-fns';
import { useState } from 'react';
import { type ApiConfig, type Confroom, ConfroomsBookingPlanner } from '@/booking';
import { noop } from '@/foundation/functions';
import { Section } from '../section';

const apiConfig: ApiConfig = {
  apiPrefix: '/host/api/calendar/confrooms',
  // Asks for a token on each call and caches nothing, so how often the endpoint is hit depends on
  // the planner.
  async getAccessToken() {
    const answer = await fetch('/host/control/token', { method: 'POST' });
    const { token }: { token: string } = await answer.json();
    return token;
  },
};

/**
 * Local time tomorrow, which keeps the samples in the future whatever day the page is opened:
 * at(12) is tomorrow noon.
 */
const at = (hour: number) => addHours(startOfTomorrow(), hour);
const attendees = [{ id: 'anna', email: 'anna@korvalo.example', name: 'Анна Лебедева' }];
/**
 * Matched to the attendee by e-mail, so the two addresses must stay equal. She is busy from 14 to
 * 15, clear of the initial 12 to 13 slot; moving the slot two hours later meets her busy time.
 */
const attendeesFreeBusy = [{ user: 'anna@korvalo.example', freeBusy: [{ from: at(14), to: at(15) }] }];

/** The room planner by itself, over the stand-in's room service. */
export function PlannerSection() {
  // The initialiser is a function, so the date is worked out once on mount and not on each render.
  const [from, setFrom] = useState(() => at(12));
  const [to, setTo] = useState(() => at(13));
  const [confrooms, setConfrooms] = useState<Confroom[]>([]);

  return (
    <Section id="planner" title="Переговорные">
      <ConfroomsBookingPlanner
        isOpen
        isPlannerOpen
        style={{ minHeight: 560, margin: '0 -16px' }}
        apiConfig={apiConfig}
        from={from}
        to={to}
        confrooms={confrooms}
        attendees={attendees}
        attendeesFreeBusy={attendeesFreeBusy}
        onFromChange={setFrom}
        onToChange={setTo}
        onConfroomsChange={setConfrooms}
        onConfroomsEnabledChange={noop}
        onConfroomsEnabledFetchError={noop}
        onConfroomsEnabledLoadingChange={noop}
        onBookingsFetchSuccess={noop}
        onBookingsFetchError={noop}
        onBookingsLoadingChange={noop}
        onOverlapsChange={noop}
        onOverlapsFetchError={noop}
        onOverlapsLoadingChange={noop}
      />
    </Section>
  );
}
