import { getTracerRecord } from './page-record';
import { getTracerStorage } from './storage';

/** What the crash service may ask to be spared. */
export type TracerFeature = 'all' | 'crashUpload' | 'trackSession';

function getKey(feature: TracerFeature): string {
  return `tracer-mute-${feature}`;
}

/** The end of a mute that still runs. */
function getEnd(feature: TracerFeature): number | null {
  const { mutes } = getTracerRecord();
  let end = mutes.get(feature);
  if (end === undefined) end = Number(getTracerStorage().getItem(getKey(feature))) || null;
  if (end !== null && end <= Date.now()) {
    getTracerStorage().removeItem(getKey(feature));
    end = null;
  }
  mutes.set(feature, end);
  return end;
}

export function isTracerFeatureMuted(feature: TracerFeature): boolean {
  return (feature !== 'all' && isTracerFeatureMuted('all')) || getEnd(feature) !== null;
}

/** A mute that runs is not made longer. */
export function muteTracerFeature(feature: TracerFeature, ms: number): void {
  const { mutes } = getTracerRecord();
  // Another tab may have been told in the meantime.
  if (mutes.get(feature) === null) mutes.delete(feature);
  if (getEnd(feature) !== null) return;
  const end = Date.now() + ms;
  mutes.set(feature, end);
  getTracerStorage().setItem(getKey(feature), String(end));
}
