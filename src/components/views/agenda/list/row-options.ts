import type { ComponentType, MouseEvent } from 'react';
import type { AgendaRow, FullDayRow, TimedRow } from '@/client/agenda-rows';

/** What a screen gives to every row of its list. Rows are drawn again when one of these changes. */
export interface RowOptions {
  eventTestId: (row: TimedRow) => string;
  fullDayEventTestId: (row: FullDayRow) => string;
  onEventClick: (row: TimedRow, event: MouseEvent<HTMLElement>) => void;
  onFullDayEventClick: (row: FullDayRow, event: MouseEvent<HTMLElement>) => void;
  reactButtons: ComponentType<{ event: AgendaRow }>;
  onCallClick: (callLink: string, eventUid: string) => () => void;
}
