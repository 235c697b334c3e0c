import type { Confroom } from '../api/records';

export interface TimelineMeeting {
  id: number;
  /** Cut to the shown hours. */
  start: Date;
  end: Date;
  /** As booked. */
  startTime: Date;
  endTime: Date;
  ownerEmail?: string;
}

export interface RowConfroom extends Omit<Confroom, 'daysLimit'> {
  seriesLimit?: number;
  timezone?: string;
  timezoneOffset?: number;
  userCanBook: boolean;
}

export interface ScheduleRow {
  id: string | number;
  label: 'user' | 'confroom';
  name: string;
  photo?: string;
  capacity?: number;
  daysLimit?: number;
  meetings: readonly TimelineMeeting[];
  confroom?: RowConfroom;
}

/** The event that is being edited. */
export interface NewBooking {
  id?: number;
  start: Date;
  endTime: Date;
}

export interface TimelineClick {
  start: Date;
  endTime: Date | null;
  confroom?: Omit<RowConfroom, 'userCanBook'> & { label: string };
}

export interface TimelineZone {
  timezone?: string;
  /** On the shown day, with its fraction: whole hours would put India half an hour late. */
  timezoneOffset: number;
}

/** What can be done with the address of somebody who has booked. */
export interface OwnerActions {
  onSendLetter?: (email: string) => void;
  onCopyEmail?: (email: string) => void;
}
