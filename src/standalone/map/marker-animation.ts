import type { Feature, LineString } from 'geojson';
import type { Place } from './engine';

export interface Animation {
  line: Feature<LineString>;
  /** In kilometres. */
  lineDistance: number;
  duration: number;
  /** The time stamp of the first frame. */
  startTimeStamp?: number;
}

interface Movable {
  animation?: Animation;
  place(target: Place): void;
}

/** The markers themselves, since a point of a cluster may have the id of another marker. */
const animatingMarkers = new Set<Movable>();
let markersMovementAnimationRequest: number | undefined;

export function startAnimation(marker: Movable): void {
  animatingMarkers.add(marker);
  if (markersMovementAnimationRequest !== undefined) cancelAnimationFrame(markersMovementAnimationRequest);
  markersMovementAnimationRequest = requestAnimationFrame(animateMarkers);
}

export function stopAnimation(marker: Movable): void {
  animatingMarkers.delete(marker);
}

/** One frame for all markers in motion. */
export function animateMarkers(timeStamp: number): void {
  for (const marker of animatingMarkers) {
    const { animation } = marker;
    if (!animation) continue;
    animation.startTimeStamp ??= timeStamp;
    const progress = (timeStamp - animation.startTimeStamp) / animation.duration;
    const { line, lineDistance } = animation;
    const [lng = 0, lat = 0] =
      progress < 1
        ? turf.along(line, progress * lineDistance).geometry.coordinates
        : (line.geometry.coordinates[1] ?? []);
    marker.place([lng, lat]);
    if (progress >= 1) stopAnimation(marker);
  }
  markersMovementAnimationRequest = animatingMarkers.size ? requestAnimationFrame(animateMarkers) : undefined;
}
