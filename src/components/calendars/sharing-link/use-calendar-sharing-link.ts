import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import {
  fetchNewestCalendar,
  PlainErrorMessages,
  showRequestError,
  useUpdateCalendar,
} from '@/client/models';
import { AccessInput } from '@/config';
import { SHARE_CLND_URL } from '@/config/constants';
import { toError } from '@/foundation/errors';
import { createUuid } from '@/foundation/ids';
import { getVexor } from '@/telemetry/radar';
import { copyToClipboard } from '@/ui/clipboard';
import { messages } from './messages';
import { useLinkSwitch } from './use-link-switch';

/** The calendar whose link is switched, with the token of that link as it was loaded. */
export interface SharedCalendar {
  uid: string;
  sharingToken: string;
}

export interface SharingLinkOptions extends SharedCalendar {
  onClose?: () => void;
  /** Names of statistics. */
  copyRadar?: string;
  shareOnRadar?: string;
  shareOffRadar?: string;
}

const sharingErrors = /* @__PURE__ */ new PlainErrorMessages(messages.noNetwork, messages.failed);

function getCalendarShareUrl(token: string): string {
  return token ? `${SHARE_CLND_URL}/?calendar=${token}` : '';
}

function count(statistic?: string): void {
  if (statistic) getVexor().send(statistic);
}

/** A link just made or withdrawn is newer than the calendar as it was loaded, until that is loaded anew. */
function useLatestToken({ uid, sharingToken }: SharedCalendar) {
  const [saved, setSaved] = useState({ uid, loaded: sharingToken, token: sharingToken });
  const isCurrent = saved.uid === uid && saved.loaded === sharingToken;
  return {
    token: isCurrent ? saved.token : sharingToken,
    setToken: (token: string) => setSaved({ uid, loaded: sharingToken, token }),
  };
}

/** Turns the link of a calendar on and off. */
export function useCalendarSharingLink({
  uid,
  sharingToken,
  onClose,
  copyRadar,
  shareOnRadar,
  shareOffRadar,
}: SharingLinkOptions) {
  const client = useApolloClient();
  const { updateCalendar } = useUpdateCalendar();
  const { token, setToken } = useLatestToken({ uid, sharingToken });
  const sharedCalendarUrl = getCalendarShareUrl(token);

  async function saveToken(newToken: string, failureStatistic: string): Promise<void> {
    try {
      // Another device may have made a link since: a second one would lock out all who have the first.
      const madeElsewhere = newToken && (await fetchNewestCalendar(client, uid)).sharingToken?.token;
      if (!madeElsewhere)
        await updateCalendar(uid, { sharingToken: { token: newToken, access: AccessInput.READ } });
      setToken(madeElsewhere || newToken);
    } catch (error) {
      getVexor().send(failureStatistic, { rlog: failureStatistic, rlog_message: toError(error).message });
      showRequestError(sharingErrors, error);
    }
  }

  const linkSwitch = useLinkSwitch({
    onSwitch(isOn) {
      count(isOn ? shareOnRadar : shareOffRadar);
      if (!isOn) onClose?.();
    },
    turnOn: () => saveToken(createUuid(), 'bad-share-clnd-on'),
    // After a failure too: the toast has told of it.
    turnOff: () => saveToken('', 'bad-share-clnd-off').then(() => true),
  });

  function copyUrl(): void {
    count(copyRadar);
    if (sharedCalendarUrl) void copyToClipboard(sharedCalendarUrl);
    onClose?.();
  }

  return { ...linkSwitch, sharedCalendarUrl, copyUrl };
}
