import type * as Geometry from '@turf/turf';
import type * as Engine from 'maplibre-gl';

export type MapView = Engine.Map;
export type LngLat = Engine.LngLat;
export type Place = Engine.LngLatLike;
export type Padding = Record<'top' | 'right' | 'bottom' | 'left', number>;
export type Pair = [number, number];

interface TextHandler {
  postMessage(text: string): void;
}

/** The host document brings the libraries and makes the map; only their types are taken from packages. */
declare global {
  var map: MapView;
  var velgridgl: typeof Engine;
  var turf: typeof Geometry;
  var MapsMessageHandler: TextHandler | undefined;
  var LoggerHandler: TextHandler | undefined;
  var webkit: { messageHandlers?: Record<string, TextHandler | undefined> } | undefined;
}
