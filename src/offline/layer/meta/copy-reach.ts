import type { OperationVariables } from '@apollo/client/core';
import type { OfflineContext } from '../offline-platform';
import { getMaxSyncBound } from '../prefetch/window-walk';
import type { MetaService } from './meta-service';

interface CopyServices {
  context: Pick<OfflineContext, 'clock'>;
  meta: MetaService;
}

/** Outside the months that are synced, the device has no more than somebody has looked at. */
export async function reachesBeyondCopy(
  { context, meta }: CopyServices,
  variables: OperationVariables | undefined,
): Promise<boolean> {
  const { past, future } = getMaxSyncBound(await meta.getPrecacheSettings(), context.clock.now());
  return Date.parse(variables?.from) < past || Date.parse(variables?.to) > future;
}

/** Whether nothing on the device means that there is nothing. Before the first sync has ended, it never does. */
export async function isCopyComplete(
  services: CopyServices,
  variables: OperationVariables | undefined,
): Promise<boolean> {
  const { caldav } = await services.meta.getSyncInfo();
  return caldav.updatedAt > 0 && !(await reachesBeyondCopy(services, variables));
}
