/*
 * Names the messages that the booking page posts and ties those that need a refresh to their
 * texts. The guard reads the keys of the same table, so whatever type it lets through has texts
 * for the message handler to show.
 */
import { messages } from '../messages';

export const ConfroomsBookingMessage = {
  CREATE: 'confrooms-booking/create',
  EDIT: 'confrooms-booking/edit',
  CANCEL: 'confrooms-booking/cancel',
  /** Sent, but of no consequence here. */
  CLOSE: 'confrooms-booking/close',
} as const;

export const ACTION_TEXTS = {
  [ConfroomsBookingMessage.CREATE]: {
    refreshing: messages.creating,
    done: messages.created,
    past: messages.createInPast,
  },
  [ConfroomsBookingMessage.EDIT]: {
    refreshing: messages.editing,
    done: messages.edited,
    past: messages.editInPast,
  },
  [ConfroomsBookingMessage.CANCEL]: {
    refreshing: messages.cancelling,
    done: messages.cancelled,
    past: messages.cancelInPast,
  },
};

export type BookingAction = keyof typeof ACTION_TEXTS;

export const INTRANET_ERROR_CATEGORY = 'intrnt_bkng_err';

/**
 * "confrooms-booking/close" fails here, having no texts, and so do values that are not strings.
 */
export function isBookingAction(type: unknown): type is BookingAction {
  return Object.keys(ACTION_TEXTS).some((action) => action === type);
}
