/**
 * The test ids of the agenda, where an event's id is made from its title.
 */
export const AGENDA_TEST_IDS = {
  root: 'agenda',
  view: 'agenda-view',
  // "Team call" gives agenda-event-Team%20call.
  event: ({ title }: { title: string }) => `agenda-event-${encodeURIComponent(title)}`,
  emptyState: 'agenda-empty-stub',
  emptyStateCreateEventButton: 'agenda-empty-stub-new-event-btn',
} as const;
