/*
 * Keeps the device's last position, bearing and accuracy and shows them on a marker whose element
 * the host document already holds. New values come in through set, which moves the marker but
 * neither turns the arrow nor picks the visible parts. The caller therefore has to follow it with
 * turn and redraw, and repeat those when the camera changes, since both read the map's bearing or
 * zoom. Colours are separate: paint swaps one style sheet for another.
 */
import { ClickableMarker } from './clickable-marker';
import { convertHex } from './convert-hex';
import type { MapView, Pair, Place } from './engine';
import { type Bearing, getShownParts, isUnknownPosition, LOCATION_PARTS } from './location-parts';
import { getPixelRadius } from './meters-per-pixel';

export function createCurrentLocationMarker(): ClickableMarker {
  const element = document.querySelector<HTMLElement>('.marker_current-location');
  if (!element) throw new Error('The host document has no marker of the current location');
  // The time plus a random fraction makes an id that is unlikely to meet another marker's.
  return new ClickableMarker(String(Date.now() + Math.random()), element).setOffset([0, 24]);
}

/** Where the device is, as the native side last told it, and the marker that shows it. */
export class CurrentLocation {
  private currentLocation: Pair = [0, 0];
  private currentLocationBearing: Bearing = 0;
  private currentLocationAccuracy = 0;
  private markerStyle?: HTMLStyleElement;

  constructor(
    private readonly map: MapView,
    private readonly marker: ClickableMarker,
  ) {}

  /** Answers how long the marker is on its way, when it is. */
  set(coords: Place | null | undefined, bearing: Bearing, accuracy: number): number | undefined {
    // From an unknown position it would fly in from the Gulf of Guinea.
    const isAnimated = Boolean(coords) && !isUnknownPosition(this.currentLocation);
    const duration = this.marker.move(coords || [0, 0], isAnimated);
    // Has to come after isAnimated is worked out, which looks at the previous position. Missing
    // coords are stored as [0, 0], the value that isUnknownPosition recognises, so the next real
    // position is reached without a flight.
    this.currentLocation = coords ? velgridgl.LngLat.convert(coords).toArray() : [0, 0];
    if (coords) this.marker.getElement().style.display = 'block';
    this.currentLocationBearing = bearing;
    this.currentLocationAccuracy = accuracy;
    return duration;
  }

  turn(): void {
    const bearing = Number(this.currentLocationBearing);
    const inner = document.getElementById('marker_current_inner');
    // The map's own turn is taken off: a bearing of 90 on a map turned by 30 gives 60deg. The text
    // 'undefined' becomes NaN and null becomes 0, so neither gets here.
    if (bearing && inner) inner.style.transform = `rotate(${bearing - this.map.getBearing()}deg)`;
  }

  redraw(modes: { isHidden: boolean; isDriving: boolean }): void {
    const elements = Object.values(LOCATION_PARTS).flatMap((id) => document.getElementById(id) ?? []);
    // Missing elements were dropped by flatMap, so a shorter list means that the marker's markup
    // is incomplete, and nothing is changed.
    if (elements.length < Object.keys(LOCATION_PARTS).length) return;
    const { currentLocation: position, currentLocationBearing: bearing } = this;
    const [, latitude] = position;
    // Latitude 0 counts as having no position. Zero accuracy makes the radius 0 as well, which
    // rules out the circle.
    if (!latitude) this.currentLocationAccuracy = 0;
    const accuracyMeters = this.currentLocationAccuracy || 0;
    const radiusPx = getPixelRadius(latitude, accuracyMeters, this.map.getZoom());
    const look = { ...modes, position, bearing, accuracyMeters, radiusPx };
    const shown: string[] = getShownParts(look).map((part) => LOCATION_PARTS[part]);
    for (const { id, style } of elements) {
      style.opacity = shown.includes(id) ? '1' : '0';
      // A radius of 40 gives a circle 80px across. The size is kept up to date even while the
      // circle is transparent.
      if (id === LOCATION_PARTS.circle) style.width = style.height = `${2 * radiusPx}px`;
    }
  }

  paint(hex: string): void {
    this.marker.remove();
    // Without this, every change of colour would leave one more sheet in the head.
    this.markerStyle?.remove();
    this.markerStyle = document.createElement('style');
    this.markerStyle.textContent = getColorRules(hex);
    document.head.append(this.markerStyle);
    // The engine cannot add a marker that has no position yet; the first one adds it.
    if (this.marker.getLngLat()) this.marker.addTo(this.map);
    else document.body.append(this.marker.getElement());
  }
}

function getColorRules(hex: string): string {
  const fade = `${convertHex(hex, 0.5)} 0%, ${convertHex(hex, 0.05)} 70%, ${convertHex(hex, 0)} 100%`;
  return [
    `.marker__bg { background: ${convertHex(hex, 0.2)}; border: 1px solid white }`,
    `.marker__point { background: ${convertHex(hex, 1)} }`,
    '.marker__point::after, .marker__point-accuracy::after { border: 3px solid white }',
    '.marker__point-accuracy { background: rgb(153, 162, 173) }',
    `.marker__arrow { color: ${hex} !important }`,
    `.marker__direction-inner { background: linear-gradient(180deg, ${fade}) }`,
  ].join('\n');
}
