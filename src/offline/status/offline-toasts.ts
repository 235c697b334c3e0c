import { formatFailedAttendeesText, htmlToText } from '@/client/models';
import { networkStatusState } from '@/client/network';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { formatMessage, type Message } from '@/foundation/messages';
import { noteAnswerToast } from '@/ui/changes';
import { copyToClipboard } from '@/ui/clipboard';
import type { ToastAction } from '@/ui/state';
import { getCalendarTitle } from '@/ui/text';
import { NOTIFY_ERROR_TEST_IDS, NOTIFY_SUCCESS_TEST_IDS, notifyStack, withTitles } from '@/ui/toasts';
import { messages } from './messages';
import { unsentFlag } from './unsent-flag';

/**
 * "failed": the changes still wait. "over": they do no longer. "refused": some will never arrive. "partial": all have, but
 * not everybody could be invited. "asked anew": answers were to invitations that others have moved since. "answered": the
 * person has given another answer elsewhere. "given way": others have written since what some were to replace. "joined": all are
 * saved, beside what others have made of the times. "kept": others have changed what was to be deleted. "gone": changes were of
 * what others have deleted since. "moved": new events have gone to another calendar than their own.
 */
export type SyncNotice =
  | 'success'
  | 'failed'
  | 'over'
  | 'refused'
  | 'partial'
  | 'asked anew'
  | 'answered'
  | 'given way'
  | 'joined'
  | 'kept'
  | 'gone'
  | 'moved';

export interface SyncNoticeDetail {
  /** Of what the changes are about, as far as that has any. */
  titles?: readonly string[];
  /** The uids of the events among these. */
  events?: readonly string[];
  /** What the person has written into descriptions, as the form has sent it. */
  texts?: readonly string[];
  /** The e-mails of those who could not be invited. */
  leftOut?: readonly string[];
  /** The title of the one that has the events now. */
  calendar?: string | undefined;
  retry?: () => void;
  /** There when it is the server that does not take the changes, and the person may do without them. */
  giveUp?: (() => void) | undefined;
  /** The server may have made some of them all the same, and nobody can take these back for the person. */
  mayBeMade?: boolean;
}

/** A refusal has one of its own: what is told later must not take it away unread. */
const toastIds: Partial<Record<'state' | 'refusal', number>> = {};

/** A later refusal takes the place of this toast, and tells of these too. */
let unreadRefusals: SyncNoticeDetail = {};

function removeToast(place: keyof typeof toastIds): void {
  notifyStack.removeNotify(toastIds[place]);
}

function replaceToast(place: keyof typeof toastIds, show: () => number): void {
  removeToast(place);
  toastIds[place] = show();
}

/** For the bar that tells of the network: it takes over when the toast is closed. */
function setUnsent(showUnsent: (() => void) | null): void {
  networkStatusState.set(() => ({ showUnsent }));
}

/** The only way back to texts that no event has any more; none where nothing was written. */
function offerCopy(texts: readonly string[] = [], whenFailed?: () => void): ToastAction | undefined {
  const plain = texts.map((text) => (FORMATTED_EVENT_DESCRIPTION_ENABLED ? htmlToText(text) : text));
  // Who has saved a text several times wants it once.
  const left = plain.filter((text, index) => !plain.slice(index + 1).some((later) => later.includes(text)));
  const whole = left.join('\n\n').trim();
  if (!whole) return undefined;
  return {
    text: formatMessage(messages.copyText),
    onClick: () =>
      void copyToClipboard(whole, {
        text: formatMessage(messages.textCopied),
        errorText: formatMessage(messages.textNotCopied),
        onError: whenFailed,
      }),
  };
}

function showDelay(detail: SyncNoticeDetail): void {
  const { titles, retry, giveUp } = detail;
  const reason = withTitles(giveUp ? messages.notTaken : messages.willBeSent, titles);
  setUnsent(null);
  window.addEventListener('storage', endWithOthers);
  replaceToast('state', () =>
    notifyStack.showError({
      error: `${formatMessage(messages.syncFailure)}\n${reason}`,
      closable: true,
      withButton: Boolean(retry),
      onRetryClick: retry,
      otherAction: giveUp && {
        text: formatMessage(messages.giveUp),
        onClick: () => confirmGivingUp(detail, giveUp),
      },
      onClose: () => setUnsent(giveUp ? () => showDelay(detail) : null),
      // A network often comes back while the phone is in a pocket. A server that takes everything but this does not.
      autohide: !giveUp,
      holdsNothing: true,
      testId: NOTIFY_ERROR_TEST_IDS.OfflineBackendSyncFail,
    }),
  );
}

/** What is given up is gone, so one tap is not enough. */
function confirmGivingUp(detail: SyncNoticeDetail, giveUp: () => void): void {
  let isKept = true;
  replaceToast('state', () =>
    notifyStack.showError({
      error: withTitles(
        detail.mayBeMade ? messages.confirmGivingUpUnsure : messages.confirmGivingUp,
        detail.titles,
      ),
      closable: true,
      withButton: false,
      additionalAction: offerCopy(detail.texts),
      otherAction: {
        text: formatMessage(messages.giveUp),
        onClick: () => {
          isKept = false;
          setUnsent(null);
          giveUp();
        },
      },
      onClose: () => {
        if (isKept) showDelay(detail);
      },
      autohide: false,
    }),
  );
}

function showRefusal({ titles = [], texts = [] }: SyncNoticeDetail): void {
  const unread = {
    titles: [...new Set([...(unreadRefusals.titles ?? []), ...titles])],
    texts: [...(unreadRefusals.texts ?? []), ...texts],
  };
  unreadRefusals = unread;
  replaceToast('refusal', () =>
    notifyStack.showError({
      error: `${formatMessage(messages.syncFailure)}\n${withTitles(messages.refused, unread.titles)}`,
      closable: true,
      onClose: () => {
        unreadRefusals = {};
      },
      withButton: false,
      additionalAction: offerCopy(unread.texts, () => showRefusal(unread)),
      autohide: false,
      testId: NOTIFY_ERROR_TEST_IDS.OfflineBackendSyncFail,
    }),
  );
}

function showLeftOut({ leftOut = [] }: SyncNoticeDetail): void {
  notifyStack.showError({
    error: formatFailedAttendeesText(leftOut.map((email) => ({ email }))),
    closable: true,
    withButton: false,
    autohide: false,
    testId: NOTIFY_ERROR_TEST_IDS.AttendeeError,
  });
}

function showNewerWord(message: Message, detail: SyncNoticeDetail): number {
  const additionalAction = offerCopy(detail.texts, () => showNewerWord(message, detail));
  return notifyStack.showError({
    error: withTitles(message, detail.titles),
    closable: true,
    withButton: false,
    additionalAction,
    autohide: false,
    goesWhenRead: !additionalAction,
  });
}

function showMove({ titles, calendar }: SyncNoticeDetail): void {
  notifyStack.showSuccess({
    comment: withTitles(messages.moved, titles, { calendar: getCalendarTitle(calendar) }),
    closable: true,
    autohide: false,
    goesWhenRead: true,
  });
}

function showSuccess(): void {
  endDelay();
  replaceToast('state', () =>
    notifyStack.showSuccess({
      comment: formatMessage(messages.syncSuccess),
      closable: true,
      testId: NOTIFY_SUCCESS_TEST_IDS.OfflineBackendSyncSuccess,
    }),
  );
}

function endDelay(): void {
  window.removeEventListener('storage', endWithOthers);
  setUnsent(null);
  removeToast('state');
}

/** Another web view has sent what waited, or given it up. This one may not look at the queue for minutes. */
function endWithOthers(): void {
  if (!unsentFlag.get()) endDelay();
}

const shows: Record<SyncNotice, (detail: SyncNoticeDetail) => void> = {
  success: showSuccess,
  failed: showDelay,
  over: endDelay,
  refused: showRefusal,
  partial: showLeftOut,
  'asked anew': (detail) => noteAnswerToast(detail.events ?? [], showNewerWord(messages.askedAnew, detail)),
  answered: (detail) => void showNewerWord(messages.answered, detail),
  'given way': (detail) => void showNewerWord(messages.givenWay, detail),
  joined: (detail) => void showNewerWord(messages.joined, detail),
  kept: (detail) => void showNewerWord(messages.kept, detail),
  gone: (detail) => void showNewerWord(messages.gone, detail),
  moved: showMove,
};

export function showSyncToast(notice: SyncNotice, detail: SyncNoticeDetail = {}): void {
  shows[notice](detail);
}

export function showDatabaseErrorToast(): void {
  notifyStack.showError({
    error: formatMessage(messages.databaseError),
    withButton: false,
    testId: NOTIFY_ERROR_TEST_IDS.OfflineDatabaseError,
  });
}

export function showOfflineReadyToast(): void {
  notifyStack.showSuccess({
    comment: formatMessage(messages.offlineReady),
    testId: NOTIFY_SUCCESS_TEST_IDS.OfflineReadySuccess,
  });
}
