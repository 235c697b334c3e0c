/*
 * Loads, edits and saves the offline storage period. The state starts from the offsets last saved
 * in this session, or from blanks, while the stored ones are fetched. Edits stay local until save
 * sends both offsets and remembers them in savedOffsets, which outlives the component.
 */
import { useEffect, useState } from 'react';
import { whenOfflineApi } from '@/offline';
import { AppLogger } from '@/telemetry/logger';
import { NOTIFY_COMMON_TEXTS, NOTIFY_SUCCESS_TEST_IDS, notifyStack, showSomethingWrong } from '@/ui/toasts';

export interface PrecacheOffsets {
  precachePastOffset: number | '';
  precacheFutureOffset: number | '';
}

/**
 * One shared object, because the load recognises untouched offsets by identity, not by content.
 */
const NO_OFFSETS: PrecacheOffsets = { precachePastOffset: '', precacheFutureOffset: '' };

/** Shown at once when the section is opened again. */
let savedOffsets: PrecacheOffsets | undefined;

function logFailure(message: string, error: unknown): void {
  AppLogger.get().error(message, { error, issueKey: 'offline-settings' });
}

/** How many months around today the device keeps. */
export function usePrecacheSettings() {
  const [offsets, setOffsets] = useState(savedOffsets ?? NO_OFFSETS);
  // Remembered offsets can be edited at once, and the load then runs in the background.
  const [isBusy, setIsBusy] = useState(!savedOffsets);
  const { precachePastOffset, precacheFutureOffset } = offsets;
  const isComplete = precachePastOffset !== '' && precacheFutureOffset !== '';

  useEffect(() => {
    whenOfflineApi()
      .then((api) => api.getPrecacheSettings())
      .then((stored) => {
        // What has been typed meanwhile is newer.
        setOffsets((shown) => (shown === (savedOffsets ?? NO_OFFSETS) ? stored : shown));
        setIsBusy(false);
      })
      .catch((error: unknown) =>
        logFailure('[OfflinePrecache#useEffect] failed to update offline settings', error),
      );
  }, []);

  async function save(): Promise<void> {
    if (!isComplete) return;
    setIsBusy(true);
    try {
      const api = await whenOfflineApi();
      await api.patchPrecacheSettings({ precachePastOffset, precacheFutureOffset });
      // Set only after the request has succeeded, so a failed save leaves the remembered offsets
      // as they were and the typed ones on screen.
      savedOffsets = offsets;
      notifyStack.showSuccess({
        comment: NOTIFY_COMMON_TEXTS.ChangesSaved,
        testId: NOTIFY_SUCCESS_TEST_IDS.OfflineSettingsChangedSuccess,
      });
    } catch (error) {
      logFailure('[OfflinePrecache#save] failed to save offline settings', error);
      showSomethingWrong();
    }
    // Reached after a failure too, since the catch does not throw again.
    setIsBusy(false);
  }

  // Makes a new object even for an equal value, which marks the offsets as edited for a load still
  // under way.
  const change = (changed: Partial<PrecacheOffsets>) => setOffsets({ ...offsets, ...changed });

  return { offsets, isBusy, isComplete, change, save };
}
