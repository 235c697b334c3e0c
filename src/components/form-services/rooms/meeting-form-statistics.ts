/*
 * Sends the statistics of choosing a room and a time for a meeting. Each exported function fixes
 * an event name and the shape of its details; the shared sender adds the mode in front.
 */
import { toIsoDateTime } from '@/foundation/dates';
import { getGlobalVexorSync } from '@/foundation/page';

function send(mode: string, name: string, dwh?: Record<string, unknown>): void {
  // Any mode but 'create' counts as an edit: 'create' gives create_open_meeting_form, the rest
  // edit_open_meeting_form. While there is no global Vexor the event is dropped.
  getGlobalVexorSync()?.send(`${mode === 'create' ? 'create' : 'edit'}_${name}`, dwh && { dwh });
}

export function sendOpenMeetingForm(mode: string): void {
  send(mode, 'open_meeting_form');
}

export function sendCloseMeetingForm(mode: string): void {
  send(mode, 'close_meeting_form');
}

export function sendSelectMeetingRoom(mode: string, name: string, action: boolean): void {
  send(mode, 'select_meeting_room', { name, action });
}

export function sendSelectMeetingTime(mode: string, from: Date, to?: Date | null): void {
  // A missing end is sent as the word 'null', so the field is there in each event.
  send(mode, 'select_meeting_time', { from: toIsoDateTime(from), to: to ? toIsoDateTime(to) : 'null' });
}

/**
 * The flag comes before the name here, the other way round than for a room.
 */
export function sendSelectMeetingFilter(mode: string, action: boolean, name: string): void {
  send(mode, 'select_meeting_filter', { action, name });
}
