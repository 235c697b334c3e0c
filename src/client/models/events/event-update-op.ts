/** The server's fields that an edit of an event is made of. */
export const EventUpdateOp = {
  CreateOverride: 'createOverride',
  SplitFromFollowing: 'splitFromFollowing',
  UpdateReminders: 'updateReminders',
  MoveEventToCalendar: 'moveEventToCalendar',
  UpdateEventRecurrence: 'updateEventRecurrence',
  UpdateEvent: 'updateEvent',
  AppendAttendee: 'appendAttendee',
  UpdateAttendee: 'updateAttendee',
  DeleteAttendee: 'deleteAttendee',
  ReInviteAttendee: 'reInviteAttendee',
  UpdateColor: 'updateColor',
} as const;
export type EventUpdateOp = (typeof EventUpdateOp)[keyof typeof EventUpdateOp];
