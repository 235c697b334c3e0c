import { SuperappOpenMode, superappConfig } from '@/config';
import { hasKey } from '@/foundation/guards';
import { locationService } from '@/navigation';

/** From such a page "back" has nowhere to go inside the web view. */
export function isFirstHistoryEntryStandAlone(
  isStandAlone = superappConfig.SUPERAPP_OPEN_MODE === SuperappOpenMode.STAND_ALONE,
): boolean {
  const { length, state } = locationService.history;
  return isStandAlone && (length === 1 || (hasKey(state, 'idx') && state.idx === 0));
}
