import { setTimezone } from '@/client/models';
import { networkStatus } from '@/client/network';
import { getTimezoneOffset, isValidTimezone, SECONDS_IN_MINUTE } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { isFormPage, pageChanges } from '@/navigation';
import { getKeyValueStorage } from '@/storage/key-value';
import { getVexor } from '@/telemetry/radar';
import { ModalId, type ModalManager } from '@/ui/modals';
import { timezoneSettingsState } from '@/ui/state';
import {
  declineDeviceTimezone,
  getDeviceOffset,
  isDeviceTimezoneDeclined,
  isKnownZone,
  TIMEZONE_OFFSET_STORAGE_KEY,
} from './device-offer';
import { findOfferedZone } from './find-offered-zone';
import { tellShownZone } from './tell-shown-zone';
import type { OfferedZone } from './timezone-by-offset';

type ShowModal = ModalManager['showModal'];

let closeQuestion: (() => void) | undefined;
let stopWaiting = noop;

function reportFailure(error: unknown): void {
  coreLoggerDispatchSelfError('tzm-chk-err', error);
}

export function checkDeviceTimezoneSafely(showModal: ShowModal): Promise<void> {
  return checkDeviceTimezone(showModal).catch(reportFailure);
}

/** A form in a web view of its own ends with that, and the calendar beneath asks as well. */
function checkAfterForm(showModal: ShowModal): void {
  stopWaiting();
  stopWaiting = pageChanges.subscribe(() => {
    if (isFormPage()) return;
    stopWaiting();
    void checkDeviceTimezoneSafely(showModal);
  });
}

function forgetAnswer(): void {
  getKeyValueStorage()
    .then((storage) => storage.removeItem(TIMEZONE_OFFSET_STORAGE_KEY))
    .catch(reportFailure);
}

/** Nothing where the clocks agree or the user has said no. */
async function chooseOffer(): Promise<OfferedZone | undefined> {
  const vexor = getVexor();
  const current = timezoneSettingsState.get();
  if (!current.timezone || current.timezoneOffsetInSeconds === undefined)
    return void vexor.send('tzm-tz-empty');
  const deviceOffset = getDeviceOffset();
  const isDeclined = await isDeviceTimezoneDeclined();
  // Whoever comes back to that place is on another journey.
  if (isDeclined === false) forgetAnswer();
  // The account's offset may date from before the clocks were changed.
  const currentOffset = isValidTimezone(current.timezone)
    ? getTimezoneOffset(current.timezone, new Date())
    : current.timezoneOffsetInSeconds / SECONDS_IN_MINUTE;
  const isElsewhere = currentOffset !== deviceOffset;
  // Without a network nobody could agree: the next check comes with it. Nor is anybody to be disturbed who fills in a
  // form, but the hours in it are those of the calendar. After a refusal they stay so.
  const isForLater = isElsewhere && (isDeclined || networkStatus.isOffline() || isFormPage());
  const isKnown = isDeclined && (await isKnownZone(current.timezone));
  tellShownZone(isForLater && !isKnown ? current : undefined);
  if (isDeclined) return void vexor.send('tzm-ws-shwd');
  if (!isElsewhere || isForLater) return undefined;

  const offered = await findOfferedZone(deviceOffset);
  // An earlier question may have been answered since.
  if (await isDeviceTimezoneDeclined()) return chooseOffer();
  if (!offered) vexor.send('tzm-nt-clc');
  return offered;
}

/** Offers to move the calendar to where the device is. */
async function checkDeviceTimezone(showModal: ShowModal): Promise<void> {
  if (isFormPage()) checkAfterForm(showModal);
  // The user has agreed just now.
  if (setTimezone.activeList.length > 0) return;
  const offered = await chooseOffer();
  // It may still ask about a place that the user has left, or be of no use now.
  if (!offered) return closeQuestion?.();
  // Opened while the offer was looked for.
  if (isFormPage()) {
    tellShownZone(timezoneSettingsState.get());
    return checkAfterForm(showModal);
  }

  const vexor = getVexor();
  const { regionName, timezone } = timezoneSettingsState.get();
  const dwh = {
    current_region_name: regionName,
    current_timezone: timezone,
    new_region_name: offered.regionName,
    new_timezone: offered.timezone,
  };
  const dismiss = () => {
    declineDeviceTimezone().catch(reportFailure);
    // Who waves the question away may not know that all hours are those of another place.
    tellShownZone(timezoneSettingsState.get());
    vexor.send('cancel_update_timezone', { dwh });
  };
  closeQuestion = showModal(ModalId.UPDATE_TIMEZONE_SUGGEST, {
    timezone: offered.timezone,
    regionName: offered.regionName,
    onClose: dismiss,
    onCancel: dismiss,
    onConfirm: () => {
      vexor.send('tzm-ch-sbmt', { dwh: { applyTimezoneId: offered.regionID } });
      // It tells the user itself how it went.
      setTimezone(offered).catch(noop);
      forgetAnswer();
      vexor.send('click_update_timezone', { dwh });
    },
  });
}
