import { createTurns } from './create-turns';

/** By the uid of what is changed. */
const turns = createTurns<string>();

/**
 * The changes of one thing go one after the other, whichever pages they come from: on its way, an older one might fall
 * behind the one that was to replace it.
 */
export const sendInTurn = turns.take;

/** Also while a change still asks for what it has to know first. */
export const isSendingInTurn = turns.isAnyTaken;
