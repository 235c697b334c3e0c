import { isSending } from '@/client/auth';
import { holdsText } from '@/client/graphql';
import { networkStatus } from '@/client/network';
import { getSsrProps } from '@/config';
import { IS_ROZIR } from '@/config/constants';
import { isFormPage, locationService } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { parseBuildInfo } from './build-info';
import { ReleaseDetector } from './release-detector';

/** A comment, a greeting, a survey in its frame: only the field knows of them, and few keyboards of phones tell of their keys. */
function isWriting(): boolean {
  return document.activeElement?.matches('input, textarea, iframe, [contenteditable]') ?? false;
}

/** The detector of this page, at first switched off. */
export function createPageDetector(): ReleaseDetector {
  const name = `${IS_ROZIR ? 'calendar_zuntal' : 'calendar_touch'}-release-detector`;
  return new ReleaseDetector({
    name,
    errorLogName: name,
    disabled: true,
    info: parseBuildInfo(getSsrProps()),
    manifestUrl: '/srv-st/',
    polling: { visible: { minFrequency: 300_000 }, hidden: { minFrequency: 30_000 } },
    metrics: getVexor(),
    updateOnVisibilityChange: { visible: false, hidden: true },
    verbose: locationService.href.includes('release-detector'),
    minIdleTime: 30_000,
    // Without a network there is no other document, and the calendar that shows would be gone.
    isUserBusy: () =>
      networkStatus.isRealOffline() || isFormPage() || isWriting() || holdsText() || isSending(),
  });
}
