/*
 * Builds two kinds of marker, one with a picture and one with a count, and gives each back as a
 * ClickableMarker set to its coordinates. Both take their div from one helper, whose click
 * listener keeps the tap to itself and sends an event with the global map's camera. Neither is put
 * on the map here; that is left to the caller.
 */
import { ClickableMarker } from './clickable-marker';
import type { Place } from './engine';
import { type MarkerId, sendEvent } from './map-events';
import { getMarkerOffset } from './marker-offset';
import { log } from './native-handlers';

/** A picture that the native side serves by its name. */
export function createMarker(
  id: MarkerId,
  coords: Place,
  imageData?: string | null,
  alignment = 'center',
  width = 48,
  height = 48,
  offsetX = 0,
  offsetY = 0,
): ClickableMarker {
  log(`Will created marker: width ${width}pt, height ${height}px, offsetX ${offsetX}px, offsetY ${offsetY}`);
  const element = createElement('marker', () => {
    sendEvent(map, { type: 'clickOnMarker', markerId: id, userInitiated: true });
  });
  element.id = `marker_${id}`;
  if (imageData) {
    // The quotes from JSON.stringify keep a bracket or a space in the name from ending the CSS url
    // early.
    element.style.backgroundImage = `url(${JSON.stringify(`mapssdk://?markerID=${imageData}`)})`;
    element.style.width = `${width}px`;
    element.style.height = `${height}px`;
  }
  const marker = Object.assign(new ClickableMarker(id, element), { width, height }).setLngLat(coords);
  // For 'bottom' at 48 by 48 this is [0, -24], which lifts the picture until its lower edge meets
  // the point.
  const offset = getMarkerOffset(alignment, [width, height], [offsetX, offsetY]);
  return offset ? marker.setOffset(offset) : marker;
}

export interface BubbleColors {
  background: string;
  color: string;
}

/** Stands for points that lie too close together, and says how many. */
export function createBubble(
  id: MarkerId,
  coords: Place,
  count: number,
  { background, color }: BubbleColors,
): ClickableMarker {
  const element = createElement('cluster', () => {
    // Runs only on a tap, when the marker declared further down has long been assigned.
    const { lng, lat } = marker.getLngLat();
    log(`clickOnCluster, coords: ${lng},${lat}`);
    sendEvent(map, { type: 'clickOnCluster', coords: { lng, lat }, userInitiated: true });
  });
  element.textContent = String(count);
  Object.assign(element.style, { background, color });
  const marker = new ClickableMarker(id, element).setLngLat(coords);
  return marker;
}

function createElement(className: string, onTap: () => void): HTMLElement {
  const element = document.createElement('div');
  element.className = className;
  element.addEventListener('click', (event) => {
    event.stopPropagation();
    onTap();
  });
  return element;
}
