/*
 * Lists calls of the map controller under readable labels, grouped by subject, so that a panel or
 * a test can run one by its name. Data goes to the controller in the form it takes: base64 text
 * around JSON or around an encoded line. The helpers at the top prepare it, and `at` turns metres
 * of the sample town into coordinates. Operations share ids such as `home`, `cafes` and `route`,
 * so those that move or remove something refer to what another one added. `showCourier` plays a
 * few of them in order as the opening scene.
 */
import type { Controller } from '@/standalone/map/controller';
import { at } from './town';

type Operation = (controller: Controller) => unknown;

/**
 * Strings are encoded as they are, without JSON quotes; other values become JSON first. `btoa`
 * throws on characters above 255, so the text is turned into UTF-8 bytes beforehand.
 */
function toBase64(value: unknown): string {
  const text = typeof value === 'string' ? value : JSON.stringify(value);
  return btoa(Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join(''));
}

/**
 * Writes the well-known encoded polyline format with six decimal places. Points come in as
 * longitude and latitude, but the format wants latitude first, hence the swap below.
 */
function encodePolyline(points: readonly [number, number][]): string {
  const encode = (change: number): string => {
    let text = '';
    // The sign moves to the lowest bit, so small changes stay short in either direction: 1 becomes
    // 2 and -1 becomes 1.
    let bits = change < 0 ? ~(change << 1) : change << 1;
    // Takes five bits at a time from the low end; adding 32 says that more follow, and 63 shifts
    // the result into printable characters. A change of 100 becomes 200, which gives 8 + 32 + 63 =
    // 103, `g`, and then 6 + 63 = 69, `E`.
    for (; bits >= 32; bits >>= 5) text += String.fromCharCode((32 | (bits & 31)) + 63);
    return text + String.fromCharCode(bits + 63);
  };
  const values = points.flatMap(([lng, lat]) => [Math.round(lat * 1e6), Math.round(lng * 1e6)]);
  // Two places back is the same coordinate of the previous point. The first pair has none and is
  // written in full. Rounding comes before subtracting, so errors do not add up along the line.
  return values.map((value, index) => encode(value - (values[index - 2] ?? 0))).join('');
}

/** Spread evenly over a disc, the same each time. */
export function encodeCafes(count: number, radiusMeters: number): string {
  const cafes = Array.from({ length: count }, (_, index) => {
    // The square root keeps the density even, because area grows with the square of the radius.
    // With 160 cafes over 2200 metres, the 40th lies at 2200 * sqrt(40 / 160) = 1100: a quarter of
    // them within half the radius. The constant turn of 2.4 radians keeps neighbours in the list
    // apart.
    const [distance, angle] = [radiusMeters * Math.sqrt((index + 1) / count), index * 2.4];
    const coords = at(Math.cos(angle) * distance, Math.sin(angle) * distance);
    return { id: index, image: 'cafe', width: 30, height: 30, coords };
  });
  return toBase64(cafes);
}

/**
 * Starts where `At the start` puts the courier and ends at the `home` marker, so these points have
 * to change together.
 */
const route = [at(-520, -110), at(-245, -50), at(-130, 215), at(140, 210), at(455, 700), at(620, 560)];
/**
 * The ring repeats its first point at the end, as GeoJSON requires of a polygon.
 */
const square = {
  type: 'Polygon',
  coordinates: [[at(-700, 200), at(-400, 200), at(-400, 500), at(-700, 200)]],
};
/**
 * A function, not a constant, so that each press of the button gives a new place.
 */
const somewhere = () => at(Math.random() * 1000 - 500, Math.random() * 1400 - 700);
const padding = { top: 200, right: 0, bottom: 0, left: 0 };

/**
 * The result is spread into a group, where an equal label further down would replace this one.
 */
function both(
  title: string,
  set: (controller: Controller, isOn: boolean) => void,
): Record<string, Operation> {
  return {
    [`${title} on`]: (controller) => set(controller, true),
    [`${title} off`]: (controller) => set(controller, false),
  };
}

/** A call of each operation that the native side has, for the panel and for tests. */
export const mapOperations: Record<string, Record<string, Operation>> = {
  Markers: {
    addMarker: (c) => c.addMarker('home', at(620, 560), 'pin', 'bottom'),
    moveMarker: (c) => c.moveMarker('home', somewhere(), true, 800),
    displayPopup: (c) => c.displayPopup('home', '<b>Покровка, 11</b><br>Курьер будет через 12 минут'),
    hidePopup: (c) => c.hidePopup('home'),
    removeMarker: (c) => c.removeMarker('home'),
    addCluster: (c) => c.addCluster(encodeCafes(160, 2200), 'cafes'),
    updateClusterMarkers: (c) => c.updateClusterMarkers(),
    removeCluster: (c) => c.removeCluster('cafes'),
    removeAllMarkers: (c) => c.removeAllMarkers(),
  },
  Shapes: {
    'addPolylineSource, addLayer': (c) => {
      // The source comes first, as the layer then refers to it by its id.
      c.addPolylineSource(toBase64(encodePolyline(route)), 'route');
      c.addLayer('route', 'route', 'line', '{"line-color":"#2688eb","line-width":6}');
    },
    'addCircleSource, addLayer': (c) => {
      c.addCircleSource(at(620, 560), 250, 48, 'zone');
      c.addLayer('zone', 'zone', 'fill', '{"fill-color":"#e0464f","fill-opacity":0.18}');
    },
    'addSource, addLayer': (c) => {
      c.addSource(toBase64(square), 'square');
      c.addLayer('square', 'square', 'fill', '{"fill-color":"#8a5cd6","fill-opacity":0.3}');
    },
    // The lists are encoded as a whole, so the line inside stays a bare polyline and does not get
    // a base64 layer of its own.
    addSourcesAndLayers: (c) =>
      c.addSourcesAndLayers(
        toBase64([
          {
            id: 'walk',
            type: { encodedString: encodePolyline([at(620, 560), at(900, 150), at(500, -150)]) },
          },
        ]),
        toBase64([
          { id: 'walk', sourceID: 'walk', type: 'line', paint: { 'line-color': '#24834f', 'line-width': 4 } },
        ]),
      ),
    ...both('Streets', (c, isOn) => c.setLayoutVisible('street', isOn)),
    'removeLayer, removeSource': (c) => {
      // The layer has to go first: MapLibre does not remove a source that a layer still uses.
      c.removeLayer('route');
      c.removeSource('route');
    },
  },
  Position: {
    setupCurrentLocationMarker: (c) => c.setupCurrentLocationMarker(),
    'At the start': (c) => c.setCurrentLocation(at(-520, -110), 75, 8),
    'Move on': (c) => c.setCurrentLocation(somewhere(), Math.random() * 360, 30),
    'Poor accuracy': (c) => c.setCurrentLocation(somewhere(), 120, 240),
    Unknown: (c) => c.setCurrentLocation(null, null, 0),
    ...both('Hidden', (c, isOn) => c.setCurrentLocationHidden(isOn)),
    ...both('Follow', (c, isOn) => c.setFollowLocation(isOn)),
    ...both('Follow bearing', (c, isOn) => c.setFollowBearing(isOn)),
    ...both('Drive mode', (c, isOn) => c.setDriveMode(isOn)),
  },
  Camera: {
    zoomIn: (c) => c.zoomIn(1, true),
    zoomOut: (c) => c.zoomOut(1, true),
    setZoom: (c) => c.setZoom(13, true),
    setMinMaxZoom: (c) => c.setMinMaxZoom(11, 16),
    // Relative to the present bearing, so repeated calls keep turning the map.
    setBearing: (c) => c.setBearing(c.map.getBearing() + 45, true),
    flyTo: (c) => c.flyTo({ center: at(-620, 760), zoom: 15 }),
    fitBounds: (c) => c.fitBounds([at(-700, -300), at(800, 900)], true),
    setPadding: (c) => c.setPadding(padding, true),
    setNextPadding: (c) => c.setNextPadding(padding),
    setMapPadding: (c) => c.setMapPadding(),
    ...both('Drag', (c, isOn) => c.enableDragPan(isOn)),
    ...both('Zoom and rotate', (c, isOn) => c.enableZoomRotate(isOn)),
  },
  Questions: {
    getCoordinates: (c) => c.getCoordinates([100, 100]),
    getScreenCoordinates: (c) => c.getScreenCoordinates(at(620, 560)),
    markerProjection: (c) => c.markerProjection(),
    mapScale: (c) => c.mapScale(),
    longTap: (c) => c.longTap([100, 100]),
  },
  Style: Object.fromEntries(
    ['main', 'dark', 'light', 'navigation-main', 'navigation-dark'].map((name) => [
      name,
      (c: Controller) => c.changeStyle(name),
    ]),
  ),
};

/** What the phone shows once the map has loaded: a courier on the way. */
export function showCourier(controller: Controller): void {
  const { Markers, Shapes, Position } = mapOperations;
  const steps = [
    Shapes?.['addPolylineSource, addLayer'],
    Markers?.addMarker,
    Position?.setupCurrentLocationMarker,
    Position?.['At the start'],
  ];
  // The steps are looked up by label, and one that is not found is skipped without an error, so a
  // renamed operation would quietly drop out of the scene.
  for (const step of steps) step?.(controller);
}
