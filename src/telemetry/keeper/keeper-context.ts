import type { FirstHidden } from './page/first-hidden';
import type { PendingRadars } from './reporting/pending-radars';
import type { SendMeasures } from './reporting/send-measures';
import type { TimerTree } from './timers/timer-tree';

/** What the parts of the keeper share. */
export interface KeeperContext {
  system: TimerTree;
  systemSend: SendMeasures;
  radars: PendingRadars;
  firstHidden: FirstHidden;
}
