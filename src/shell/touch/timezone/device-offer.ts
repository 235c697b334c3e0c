import { getCurrentUserEmail } from '@/client/user';
import { getKeyValueStorage } from '@/storage/key-value';

/** Holds the device's offset for which the user has said no. */
export const TIMEZONE_OFFSET_STORAGE_KEY = `${getCurrentUserEmail()}:timezone-model-offset-in-min`;

/** In minutes east of UTC. */
export const getDeviceOffset = (date = new Date()) => -date.getTimezoneOffset();

/** Keeps the offer of the device's zone away, as long as the device stays in it. */
export async function declineDeviceTimezone(): Promise<void> {
  const storage = await getKeyValueStorage();
  await storage.setItem(TIMEZONE_OFFSET_STORAGE_KEY, String(getDeviceOffset()));
}
