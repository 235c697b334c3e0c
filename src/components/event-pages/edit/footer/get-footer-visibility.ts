/*
 * Works out which footer controls an event gets from the user's access, their answer and the state
 * of the form. Ownership and closed bookings come first, the save button follows from them, the
 * answer buttons give way to it, and deleting builds on these results. Feature constants then
 * narrow or widen the outcome.
 */
import { isIcsOrMlEvent } from '@/components/form-services';
import { Access, AttendeeStatus, EventSource } from '@/config';
import {
  DELETE_EVENT_BTN_SEPARATE,
  DELETE_IS_DECLINE,
  HIDE_DELETE_BTN_FOR_DECLINED,
  IS_MARK_SPAM_EVENT_BUTTON_SEPARATE,
  SHOW_SPAM_BUTTON,
  SPEC_PROJECT,
} from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { toLocalDate } from '@/foundation/dates';
import type { PageEvent } from '../page-event';

export interface FooterFacts {
  event: Pick<
    PageEvent,
    'access' | 'source' | 'status' | 'to' | 'fullDay' | 'isOrganizer' | 'isConfroom' | 'customProps'
  >;
  /** Others have deleted it or closed it to changes. */
  isGone: boolean;
  /** The user's answer as the footer knows it, which may be newer than the event's. */
  status: AttendeeStatus;
  isChanged: boolean;
  intersectingCount: number;
  isExistFreeBusyButton: boolean;
}

/** Which controls the user gets for an event. */
export function getFooterVisibility({
  event,
  isGone,
  status,
  isChanged,
  intersectingCount,
  isExistFreeBusyButton,
}: FooterFacts) {
  const { access, isConfroom } = event;
  const needsAction = status === AttendeeStatus.NEEDS_ACTION;
  const isReadOnly = access === Access.READ;
  const isFromMail = isIcsOrMlEvent(event.source);
  // An event from mail counts as the user's own even with WRITE access, so it gets the save button
  // instead of answer buttons.
  const isOwned = access === Access.FULL || (isFromMail && !isReadOnly);
  // Compared with the present at each call, so an open booking can be closed at the next render.
  const hasEnded = toLocalDate(event.to, event.fullDay) < toUserTimezone();
  const isBookingClosed = isConfroom && (isReadOnly || hasEnded);

  // With WRITE access, an accepted event shows this only once it is changed. An unanswered one
  // keeps its answer buttons, since the change is saved along with the answer.
  const isSubmitShown = !isConfroom && (isOwned || (isChanged && !needsAction && !isReadOnly));
  const isEditConfroomShown = isConfroom && !isBookingClosed;
  const isAcceptButtonsShown = access === Access.WRITE && (!isChanged || needsAction) && !isSubmitShown;
  const isShowFreeBusy = isSubmitShown && isExistFreeBusyButton && !isFromMail;

  const canDelete = (event.isOrganizer || isOwned) && !isBookingClosed;
  // isGone outweighs everything else here. The last clause offers deleting to somebody who may
  // only decline, as long as the answer buttons are there.
  const isShowDeleted =
    !isGone &&
    !(HIDE_DELETE_BTN_FOR_DECLINED && event.status === AttendeeStatus.DECLINED) &&
    (canDelete || (DELETE_IS_DECLINE && isAcceptButtonsShown));

  return {
    isSubmitShown,
    isAcceptButtonsShown,
    isEditConfroomShown,
    isShowDeleted,
    isShowFreeBusy,
    isIntersectingShown: isAcceptButtonsShown && intersectingCount > 0 && needsAction,
    isDeleteEventButtonSeparated:
      DELETE_EVENT_BTN_SEPARATE &&
      isShowDeleted &&
      !isShowFreeBusy &&
      !isAcceptButtonsShown &&
      !isEditConfroomShown,
    isEditConfroomShownInMoreParams: isAcceptButtonsShown && isEditConfroomShown,
    isSpecProject: SPEC_PROJECT && Boolean(event.customProps?.specProject),
  };
}

/** As a button of its own, in the menu, or nowhere. */
export function getSpamPlacement({
  access,
  source,
}: Pick<PageEvent, 'access' | 'source'>): 'separate' | 'regular' | null {
  // FULL access gets no spam control either: only events the user can write to but does not own
  // have one.
  if (!SHOW_SPAM_BUTTON || access !== Access.WRITE) return null;
  return IS_MARK_SPAM_EVENT_BUTTON_SEPARATE && source === EventSource.ICS ? 'separate' : 'regular';
}
