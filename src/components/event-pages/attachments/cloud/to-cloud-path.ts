import { CoreError } from '@/foundation/errors';

export const CLOUD_ATTACHES_FOLDER = 'Календарь';

/** Each name stays one step of the path, whatever it holds. */
export function toCloudPath(...names: string[]): string {
  // No encoding hides these from the browser: they would name the folder itself, or what lies above it.
  if (names.some((name) => /^\.{0,2}$/.test(name))) throw new CoreError('Not the name of a file');
  return names.map((name) => encodeURIComponent(name.normalize('NFC'))).join('/');
}
