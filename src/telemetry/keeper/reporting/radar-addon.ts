/*
 * Passes a finished top-level timer on to `add`, first the total, then the children, then the
 * speed label. The total goes first because `add` creates the record with the value of its first
 * call.
 */
import type { TimerAddon } from '../timers/timer-tree';
import { getScoreLabel } from './keeper-scores';
import type { PendingRadars } from './pending-radars';

/** Turns finished timers into radars: the total, a measure for each child, and a label for the speed. */
export function createRadarAddon(add: PendingRadars['add']): TimerAddon {
  return {
    start() {},
    end({ name, parent, start, end = start, meta = {}, entries = [] }) {
      const duration = end - start;
      const { appendix, postfix = '', score, skipPoor } = meta;
      const radar = `${name}${appendix ? `-${appendix}` : ''}${postfix}`;
      // The prefix is tested on the full name, after appendix and postfix. Timers of zero length
      // are dropped.
      if (parent || !/^(?:pk|ut)-/.test(radar) || duration === 0) return;
      add(duration, radar, false, meta);
      for (const child of entries) {
        // A child that has not ended gets NaN, which fails the comparison below and leaves it out.
        const length = (child.end ?? Number.NaN) - child.start;
        if (length >= 0) add(length, radar, child.name, meta);
      }
      const label = getScoreLabel(duration, score, skipPoor);
      if (label) add(duration, radar, label, meta);
    },
  };
}
