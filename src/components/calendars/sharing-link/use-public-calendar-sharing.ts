import { type ChangeEvent, useState } from 'react';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { useModalManager } from '@/ui/modals';
import { showSomethingWrong } from '@/ui/toasts';
import { askToTurnOff } from './ask-to-turn-off';
import {
  selectPublicCalendarUrl,
  selectPublicSharingUid,
  turnOffPublicCalendarSharing,
  turnOnPublicCalendarSharing,
} from './public-sharing-actions';

/** Turns on and off the link of a calendar that opens without signing in. */
export function usePublicCalendarSharing({
  uid,
  shareOnRadar,
  shareOffRadar,
}: {
  uid: string;
  shareOnRadar: string;
  shareOffRadar: string;
}) {
  const manager = useModalManager();
  const isKnown = useGlobalStateSelector(selectPublicSharingUid) === uid;
  const knownUrl = useGlobalStateSelector(selectPublicCalendarUrl);
  const url = isKnown ? knownUrl : '';
  const [clickableShare, setClickableShare] = useState(true);
  const release = () => setClickableShare(true);

  function onChangeShare({ target }: ChangeEvent<HTMLInputElement>): void {
    setClickableShare(false);
    if (target.checked) {
      getVexor().send(shareOnRadar);
      turnOnPublicCalendarSharing(uid)
        .catch(() => showSomethingWrong())
        .finally(release);
      return;
    }
    getVexor().send(shareOffRadar);
    askToTurnOff(manager, {
      turnOff: () =>
        turnOffPublicCalendarSharing(uid).then(
          () => true,
          () => {
            showSomethingWrong();
            return false;
          },
        ),
      onEnd: release,
    });
  }

  return { url, clickableShare, onChangeShare };
}
