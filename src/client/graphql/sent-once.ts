import type { Operation } from '@apollo/client/core';

/**
 * The context of a change whose sender repeats it. Others may have gone on since the last attempt, and sent just as it was, the
 * change would replace what they have written.
 */
export const SENT_ONCE = { isSentOnce: true };

export const isSentOnce = (operation: Operation) => Boolean(operation.getContext().isSentOnce);
