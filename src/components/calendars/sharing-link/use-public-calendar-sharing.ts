/*
 * Gives a sharing control its switch and the public link of one calendar. The store is read for
 * one link and one uid, so the hook compares that uid with its own before handing the link out.
 * Each turn of the switch sends its radar event and awaits the matching action.
 */
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { showSomethingWrong } from '@/ui/toasts';
import {
  selectPublicCalendarUrl,
  selectPublicSharingUid,
  turnOffPublicCalendarSharing,
  turnOnPublicCalendarSharing,
} from './public-sharing-actions';
import { useLinkSwitch } from './use-link-switch';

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
  const isKnown = useGlobalStateSelector(selectPublicSharingUid) === uid;
  const knownUrl = useGlobalStateSelector(selectPublicCalendarUrl);

  /** Tells whether it has succeeded. */
  const tellOutcome = (change: Promise<unknown>) =>
    change.then(
      () => true,
      () => {
        // The rejection ends here: the switch gets false in place of an error.
        showSomethingWrong();
        return false;
      },
    );
  const linkSwitch = useLinkSwitch({
    onSwitch: (isOn) => getVexor().send(isOn ? shareOnRadar : shareOffRadar),
    turnOn: () => tellOutcome(turnOnPublicCalendarSharing(uid)),
    turnOff: () => tellOutcome(turnOffPublicCalendarSharing(uid)),
  });

  // The stored link may belong to another calendar; the result is then an empty string.
  return { ...linkSwitch, url: isKnown ? knownUrl : '' };
}
