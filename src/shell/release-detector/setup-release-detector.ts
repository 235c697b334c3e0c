import { features, getSsrProps } from '@/config';
import { IS_ROZIR } from '@/config/constants';
import { locationService, routes } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { parseBuildInfo } from './build-info';
import type { ReleaseDetector, ReleaseDetectorOptions } from './release-detector';

const { create, edit, createCalendar, editCalendar, importCalendar, importCalendarLink } = routes.templates;
const formPaths = [create, edit, createCalendar, editCalendar, importCalendar, importCalendarLink];

function readSwitches() {
  return {
    disabled: !features.getAsBoolean('new-web-release-detector'),
    allowReloadPage: features.getAsBoolean('new-web-release-detector-allow-reload-page'),
  };
}

function getOptions(): ReleaseDetectorOptions {
  const name = `${IS_ROZIR ? 'calendar_zuntal' : 'calendar_touch'}-release-detector`;
  return {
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
    isUserBusy: () =>
      formPaths.some((path) => locationService.matchesRouteFabric(locationService.pathname, path)),
  };
}

/** Watches for a new build as long as the flags say so; they may change while the page is open. */
export function setupReleaseDetector(): void {
  let detector: Promise<ReleaseDetector> | undefined;
  const applySwitches = () => {
    if (!detector && readSwitches().disabled) return;
    detector ??= import('./release-detector').then((code) => new code.ReleaseDetector(getOptions()));
    detector
      .then((loaded) => loaded.setOptions(readSwitches()))
      .catch((error: unknown) =>
        AppLogger.get().error('[setupReleaseDetector] detector not started', { error }),
      );
  };
  applySwitches();
  features.onUpdate(applySwitches);
}
