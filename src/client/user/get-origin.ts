import { tryOr } from '@/foundation/functions';
import { locationService } from '@/navigation';

/** The page's own origin when the text is no address. */
export function getOrigin(address: string, fallback: string = locationService.origin): string {
  return tryOr(() => new URL(address).origin, fallback);
}
