import { createGlobalAction } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { sendStorageErrorStat } from '../storage-error-stats';
import { HIDDEN_CALENDARS_STORAGE_KEYS, hiddenCalendarsState } from './hidden-calendars-state';

export const closePublicCalendarsEmptyStatePromo = createGlobalAction(
  `${hiddenCalendarsState.name}/closePublicCalendarsEmptyStatePromo`,
  async () => {
    try {
      const storage = await getKeyValueStorage();
      await storage.setItem(HIDDEN_CALENDARS_STORAGE_KEYS.promoClosed, 'true');
    } catch (error) {
      sendStorageErrorStat(error);
    }
  },
);

hiddenCalendarsState.on(closePublicCalendarsEmptyStatePromo.fulfilled, () => {
  hiddenCalendarsState.set(() => ({ isPublicCalendarsEmpyStatePromoClosed: true }));
});
