/*
 * Sends one session report for the page, with the status BLANK unless a crash came first. The
 * first crash and the closing of the page both lead to `upload`, and the first of them that is not
 * muted sets `isUploaded`, which silences the other.
 */
import { tracerHost } from '@/config/default-addresses';
import type { TracerUploaderOptions } from './batch-item';
import { getTracerDeviceId, getTracerSessionId } from './ids';
import { isTracerFeatureMuted, muteTracerFeature } from './mutes';
import { getTracerInstance } from './page-record';
import { sendTracerRequest } from './send-request';

/** Tells once for each page whether it crashed: at the first crash, else when the page closes. */
export class TracerSessionUploader {
  private status: 'BLANK' | 'CRASH' = 'BLANK';
  private isUploaded = false;
  private isUnloading = false;

  constructor(private readonly options: TracerUploaderOptions) {
    // Crashes recorded before this object existed found no session uploader to tell, so they are
    // caught up on here.
    if (getTracerInstance().inner.errors?.withCrashes()) this.setCrashed();
    window.addEventListener('beforeunload', this.onBeforeUnload);
  }

  setCrashed(): void {
    if (this.status === 'CRASH') return;
    this.status = 'CRASH';
    this.upload();
  }

  upload(): void {
    if (this.isUploaded || isTracerFeatureMuted('trackSession')) return;
    // Set only after the mute check: a crash that was muted leaves the closing page another chance
    // to report.
    this.isUploaded = true;
    const { appToken, versionName, versionCode, environment, apiHost = tracerHost } = this.options;
    const version = { versionName, versionCode: String(versionCode) };
    const session = { sessionUuid: getTracerSessionId(), ...version, status: this.status, environment };
    sendTracerRequest({
      isUnload: this.isUnloading,
      apiHost,
      path: '/api/crash/trackSession',
      query: { crashToken: appToken },
      data: { ...version, deviceId: getTracerDeviceId(), sessions: [session] },
      onMute: (ms) => muteTracerFeature('trackSession', ms),
    });
  }

  /**
   * An arrow function in a field, so that adding and removing the listener use the same function.
   */
  readonly onBeforeUnload = (): void => {
    this.isUnloading = true;
    this.upload();
  };

  destroy(): void {
    window.removeEventListener('beforeunload', this.onBeforeUnload);
  }
}
