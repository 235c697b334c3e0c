import { type ChangeEvent, useState } from 'react';
import { useModalManager } from '@/client/modals';
import { showRequestError, useUpdateCalendar } from '@/client/models';
import { selectSharingCalendar, sharingCalendarState } from '@/client/state';
import { copyToClipboard } from '@/components/services';
import { AccessInput } from '@/config';
import { SHARE_CLND_URL } from '@/config/constants';
import { toError } from '@/foundation/errors';
import { createUuid } from '@/foundation/ids';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { askToTurnOff } from './ask-to-turn-off';
import { calendarSharingErrors } from './calendar-sharing-errors';

export interface SharingLinkOptions {
  onClose?: () => void;
  /** Names of statistics. */
  copyRadar?: string;
  shareOnRadar?: string;
  shareOffRadar?: string;
}

function getCalendarShareUrl(token?: string | null): string {
  return token ? `${SHARE_CLND_URL}/?calendar=${token}` : '';
}

function count(statistic?: string): void {
  if (statistic) getVexor().send(statistic);
}

/** Turns on and off the link of the calendar that `sharingCalendarState` points at. */
export function useCalendarSharingLink({
  onClose,
  copyRadar,
  shareOnRadar,
  shareOffRadar,
}: SharingLinkOptions = {}) {
  const manager = useModalManager();
  const { updateCalendar } = useUpdateCalendar();
  const { uid, sharedToken } = useGlobalStateSelector(selectSharingCalendar);
  const [clickableShare, setClickableShare] = useState(true);
  const sharedCalendarUrl = getCalendarShareUrl(sharedToken);

  async function saveToken(token: string, failureStatistic: string): Promise<void> {
    try {
      await updateCalendar(uid, { sharingToken: { token, access: AccessInput.READ } });
      // By now the card may show another calendar.
      sharingCalendarState.set((state) => state.uid === uid && { sharedToken: token });
    } catch (error) {
      getVexor().send(failureStatistic, { rlog: failureStatistic, rlog_message: toError(error).message });
      showRequestError(calendarSharingErrors, error);
    }
    setClickableShare(true);
  }

  function onChangeShare({ target }: ChangeEvent<HTMLInputElement>): void {
    setClickableShare(false);
    if (target.checked) {
      count(shareOnRadar);
      void saveToken(createUuid(), 'bad-share-clnd-on');
      return;
    }
    count(shareOffRadar);
    onClose?.();
    askToTurnOff(manager, {
      // After a failure too: the toast has told of it.
      turnOff: () => saveToken('', 'bad-share-clnd-off').then(() => true),
      onEnd: () => setClickableShare(true),
    });
  }

  function copyUrl(): void {
    count(copyRadar);
    if (sharedCalendarUrl) void copyToClipboard(sharedCalendarUrl);
    onClose?.();
  }

  return { sharedCalendarUrl, clickableShare, onChangeShare, copyUrl };
}
