/*
 * Decides which parts of the position marker are visible, from plain values and without touching
 * the page. Hiding wins over driving, and driving over everything else.
 */
import type { Pair } from './engine';

/** The ids of the elements that the marker of the device's position is made of. */
export const LOCATION_PARTS = {
  circle: 'marker_current_bg',
  dot: 'marker_current_point',
  greyDot: 'marker_current_point_with_big_accuracy',
  arrow: 'marker_current_arrow',
  cone: 'marker_current_direction',
  drive: 'marker_direction_drive',
} as const;

export type LocationPart = keyof typeof LOCATION_PARTS;

/** Some phones write a missing bearing as a text. */
export type Bearing = number | null | undefined | 'undefined';

export interface LocationLook {
  isHidden: boolean;
  isDriving: boolean;
  position: Pair;
  bearing: Bearing;
  accuracyMeters: number;
  radiusPx: number;
}

const DOT_PX = 24;
const POOR_ACCURACY_METERS = 50;
const GOOD_ACCURACY_METERS = 15;

export function isUnknownPosition([lng, lat]: Pair): boolean {
  return lng === 0 && lat === 0;
}

export function getShownParts(look: LocationLook): LocationPart[] {
  if (look.isHidden) return [];
  if (look.isDriving) return ['drive'];
  // The circle must stick out from under the dot and the accuracy be 15 metres or worse: 30 metres
  // at a radius of 11 pixels gives 22, so no circle.
  const hasCircle = 2 * look.radiusPx > DOT_PX && look.accuracyMeters >= GOOD_ACCURACY_METERS;
  // Tied to the circle, so 60 metres seen from far out still gets the usual dot and cone.
  const isPoor = hasCircle && look.accuracyMeters >= POOR_ACCURACY_METERS;
  const parts: LocationPart[] = hasCircle ? ['circle'] : [];
  if (!isUnknownPosition(look.position)) parts.push(isPoor ? 'greyDot' : 'dot');
  if (look.bearing !== null && look.bearing !== 'undefined') parts.push(isPoor ? 'arrow' : 'cone');
  return parts;
}
