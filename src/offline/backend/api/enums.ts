import { EventSource as ClientEventSource } from '@/config/vocabulary/graphql-enums';

export {
  Access,
  AttendeeRole,
  AttendeeStatus,
  CalendarReactionStatus as CalendarReaction,
  CalendarType,
  DescType,
  RecurrenceFreq,
  RecurrenceRange,
} from '@/config/vocabulary/graphql-enums';

/* The server has a few values that no screen asks for. */

/** Invited by the owner, or joined through a sharing link. */
export const CalendarInviteType = { DIRECT: 'DIRECT', TOKEN: 'TOKEN' } as const;
export type CalendarInviteType = (typeof CalendarInviteType)[keyof typeof CalendarInviteType];

export const ComponentType = { EVENT: 'EVENT', TASK: 'TASK' } as const;
export type ComponentType = (typeof ComponentType)[keyof typeof ComponentType];

export const EventSource = { ...ClientEventSource, EXCHANGE: 'EXCHANGE' } as const;
export type EventSource = (typeof EventSource)[keyof typeof EventSource];
