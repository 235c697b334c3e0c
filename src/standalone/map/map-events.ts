import type { LngLat, MapView } from './engine';
import { getMessageHandler } from './native-handlers';

/** Comes back to the native side in the form in which it was given. */
export type MarkerId = number | string;

/** What happened; where the camera stands is added when it is sent. */
export interface MapEvent {
  type: string;
  coords?: Pick<LngLat, 'lng' | 'lat'>;
  markerId?: MarkerId;
  userInitiated: boolean;
}

const SCALE_SAMPLE_PX = 100;

/** Metres per pixel across the middle of the map. */
export function mapScale(map: MapView): number {
  const y = map.getContainer().clientHeight / 2;
  return map.unproject([0, y]).distanceTo(map.unproject([SCALE_SAMPLE_PX, y])) / SCALE_SAMPLE_PX;
}

export function sendEvent(map: MapView, event: MapEvent): void {
  const handler = getMessageHandler();
  if (!handler) return;
  const center = map.getCenter();
  const coords = event.coords ?? center;
  const { x, y } = map.project(coords);
  const camera = { zoom: map.getZoom(), bearing: map.getBearing(), center, bounds: map.getBounds() };
  handler.postMessage(
    JSON.stringify({ ...event, ...camera, scale: mapScale(map), coords, uiCoords: [x, y] }),
  );
}
