// The script of the native app's map screen. The host document has made the map by now.
import { Controller } from './controller';
import { convertHex } from './convert-hex';
import { createMarker } from './create-marker';
import { createCurrentLocationMarker } from './current-location';
import { decodePolylineToCoords } from './decode-polyline-to-coords';
import { animateMarkers } from './marker-animation';
import { getPixelRadius, metersPerPixel } from './meters-per-pixel';
import { log } from './native-handlers';
import { reportMapEvents } from './report-map-events';

declare global {
  var controller: Controller;
}

/** By it the native side asks whether the script has run. */
const load = () => 'ok';

const currentLocationMarker = createCurrentLocationMarker().onClick(() => undefined);
globalThis.controller = new Controller(map, currentLocationMarker);
reportMapEvents(controller);
Object.assign(globalThis, {
  load,
  log,
  createMarker,
  createCurrentLocationMarker,
  animateMarkers,
  convertHex,
  decodePolylineToCoords,
  metersPerPixel,
  getPixelRadius,
});
load();
