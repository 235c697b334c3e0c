/** Sent when somebody chooses the day that the view already has. A list goes back to it. */
export const DAY_CHOSEN_AGAIN_EVENT = 'day-chosen-again';
