import { getSsrProps } from '@/config';
import { IS_ROZIR } from '@/config/constants';
import { hasUnsaved, isFormPage, locationService } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { parseBuildInfo } from './build-info';
import { ReleaseDetector } from './release-detector';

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
    isUserBusy: () => isFormPage() || hasUnsaved(),
  });
}
