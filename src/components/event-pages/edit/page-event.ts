import type { DisplayEvent, NormalizedEvent } from '@/client/models';

/** The event that the edit page shows. */
export type PageEvent = NormalizedEvent<DisplayEvent>;
