import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';

/** A calendar as the page that embeds us describes it. */
export type EmbeddedCalendar = Readonly<Record<string, unknown>>;

interface EmbeddedState {
  /** The calendars of the parent page's last filter, by uid. */
  eventsExtends: Readonly<Record<string, EmbeddedCalendar>>;
}

export const embeddedState = createGlobalState<EmbeddedState>('calendar/embedded', { eventsExtends: {} });

export const selectEmbeddedState = createGlobalStateSelector(embeddedState, (state) => ({ ...state }));

/** What the page that embeds us may send. */
export const EventBusMessage = {
  dateChange: 'dateChange',
  closeEventFrom: 'closeEventFrom',
  changeInterval: 'changeInterval',
  updateEvents: 'updateEvents',
  closeFrom: 'closeFrom',
  calendarsFilterChange: 'calendarsFilterChange',
  cancelResize: 'cancelResize',
  callRefetch: 'callRefetch',
} as const;
export type EventBusMessage = (typeof EventBusMessage)[keyof typeof EventBusMessage];
