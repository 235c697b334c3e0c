import { hasKey, isNumber } from '@/foundation/guards';
import { SessionStorageWrapper } from '@/foundation/web-storage';
import type { BuildInfo } from './build-info';

export interface ChangeDecision {
  isChanged: boolean;
  reason: string;
  /** Worth a line in the error log. */
  error: boolean;
}

/** Servers that disagree on the build must not have the page reload again and again. */
const quietAfterChangeMs = 60_000;

const refuse = (reason: string): ChangeDecision => ({ isChanged: false, reason, error: true });

/** Whether the page should move to the next build. A change that is taken is remembered beyond the reload. */
export function decideChange(
  current: BuildInfo,
  next: BuildInfo,
  { sessionKey, sendMetric }: { sessionKey: string; sendMetric: (name: string) => void },
): ChangeDecision {
  if (current.build === next.build) return { isChanged: false, reason: 'equals', error: false };

  let hasFailed = false;
  const session = new SessionStorageWrapper({
    onerror: () => {
      hasFailed = true;
    },
  });
  const last = session.getAsJSON(sessionKey);
  if (hasFailed) {
    sendMetric('fail-session-read');
    return refuse('no-sess');
  }
  if (hasKey(last, 'time') && isNumber(last.time) && Date.now() - last.time < quietAfterChangeMs) {
    const isSame =
      hasKey(last, 'from') && last.from === current.build && hasKey(last, 'to') && last.to === next.build;
    return refuse(isSame ? 'out-of-sync' : 'check-delay');
  }

  session.setItem(sessionKey, JSON.stringify({ from: current.build, to: next.build, time: Date.now() }));
  if (hasFailed) {
    sendMetric('fail-session-save');
    return refuse('fail-sess');
  }
  return { isChanged: true, reason: current.buildTime > next.buildTime ? 'prev' : 'next', error: false };
}
