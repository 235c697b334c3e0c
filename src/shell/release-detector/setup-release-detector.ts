import { features } from '@/config';
import { logFailure } from '@/telemetry/logger';
import type { ReleaseDetector } from './release-detector';

function readSwitches() {
  return {
    disabled: !features.getAsBoolean('new-web-release-detector'),
    allowReloadPage: features.getAsBoolean('new-web-release-detector-allow-reload-page'),
  };
}

/** Watches for a new build as long as the flags say so; they may change while the page is open. */
export function setupReleaseDetector(): void {
  let detector: Promise<ReleaseDetector> | undefined;
  const applySwitches = () => {
    if (!detector && readSwitches().disabled) return;
    detector ??= import('./create-page-detector').then((code) => code.createPageDetector());
    detector
      .then((loaded) => loaded.setOptions(readSwitches()))
      .catch(logFailure('[setupReleaseDetector] detector not started'));
  };
  applySwitches();
  features.onUpdate(applySwitches);
}
