import type { CalendarDate } from '@/foundation/dates';
import { createStateCell } from '@/ui/state';

/**
 * A swiped week shows other days than the one in its address. That one if it can be seen, else another that can. None
 * while no week is on the screen.
 */
export const dayInSight = createStateCell<CalendarDate | undefined>(undefined);
