/** Where the creation of an event began. */
export const EventCreateSource = {
  createButton: 'create-button',
  eventGrid: 'event-grid',
  agenda: 'agenda',
  createParams: 'create-params',
  taskButton: 'task-button',
} as const;
export type EventCreateSource = (typeof EventCreateSource)[keyof typeof EventCreateSource];
