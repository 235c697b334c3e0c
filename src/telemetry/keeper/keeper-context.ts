import type { FirstHidden } from './first-hidden';
import type { PendingRadars } from './pending-radars';
import type { SendMeasures } from './send-measures';
import type { TimerTree } from './timer-tree';

/** What the parts of the keeper share. */
export interface KeeperContext {
  system: TimerTree;
  systemSend: SendMeasures;
  radars: PendingRadars;
  firstHidden: FirstHidden;
}
