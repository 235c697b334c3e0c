/*
 * Turns the native side's Base64, polyline and JSON texts into GeoJSON sources and the layers that
 * draw them. Whatever its form, the data ends in one private method that adds a source, and layers
 * end in another. Both put a suffix on the given id, which is how a layer finds its source.
 * Removals and visibility changes run through attempt, which logs failures; additions do not, so
 * what the engine throws there reaches the caller.
 */
import type { GeoJSON } from 'geojson';
import type { AddLayerObject } from 'maplibre-gl';
import { decodeBase64 } from './decode-base64';
import { decodePolylineToCoords } from './decode-polyline-to-coords';
import type { MapView, Pair, Place } from './engine';
import { log } from './native-handlers';
import { parseOrLog } from './parse-or-log';

export interface MapSourceSpec {
  id?: string;
  type?: { encodedString?: string; geoJSON?: string };
  lineMetrics?: boolean;
}

export interface MapLayerSpec {
  id?: string;
  sourceID?: string;
  type?: string;
  paint?: object;
}

/**
 * Adding and removing must both use these: 'route' is known to the engine as 'route-source' and
 * 'route-layer'.
 */
const toSourceId = (id: string | undefined) => `${id}-source`;
const toLayerId = (id: string | undefined) => `${id}-layer`;

/** The operations of the controller that draw shapes: sources hold them, layers give them their look. */
export class MapLayers {
  constructor(readonly map: MapView) {}

  addSource(data: string, sourceId: string, lineMetrics?: boolean): void {
    log(`addSource ID: ${sourceId}`);
    const shapes = parseOrLog<GeoJSON>(decodeBase64(data), 'addSource failed to parse data: ');
    if (shapes) this.putSource(sourceId, shapes, lineMetrics);
  }

  addPolylineSource(data: string, sourceId: string, lineMetrics?: boolean): void {
    log(`addPolylineSource ID: ${sourceId}`);
    const polyline = decodeBase64(data);
    const points = decodePolylineToCoords(polyline);
    log(`Coords length ${points.length}`);
    log(`Coords base64 ${data}`);
    log(`Coords decoded string: ${polyline}`);
    const line = toLine(points);
    this.putSource(sourceId, line, lineMetrics);
    log(`Coords result geoJson: ${JSON.stringify(line)}`);
  }

  addCircleSource(coords: Place, radius: number, steps: number | undefined, sourceId: string): string {
    const center = velgridgl.LngLat.convert(coords).toArray();
    // The radius comes in metres, so 500 becomes 0.5 kilometres. Undefined steps leave the number
    // of corners to turf.
    const circle = turf.circle(center, radius / 1000, { steps, units: 'kilometers', properties: {} });
    this.putSource(sourceId, circle);
    return JSON.stringify(circle);
  }

  addSourcesAndLayers(encodedSources: string, encodedLayers: string): void {
    let texts: string[];
    try {
      // Both texts are decoded before anything is added, so a bad second one leaves the map as it
      // was.
      texts = [encodedSources, encodedLayers].map(decodeBase64);
    } catch (error) {
      log(`addSourcesAndLayers failed to atob data: ${error}`);
      return;
    }
    const [sources, layers] = texts.map((text) =>
      parseOrLog(text, 'addSourcesAndLayers failed to parse data: '),
    );
    // Unless both texts hold lists, the call ends before the first source is added.
    if (!Array.isArray(sources) || !Array.isArray(layers)) return;
    log(`addSourcesAndLayers: ${sources.length} sources; ${layers.length} layers.`);
    // Sources go first, because the engine refuses a layer whose source it does not know. A null
    // entry becomes an empty object, which the two methods below skip.
    for (const source of sources) this.putSourceSpec(source ?? {});
    for (const layer of layers) this.putLayer(layer ?? {});
  }

  addLayer(layerId: string, sourceId: string, type: string, paintText: string): void {
    const paint = parseOrLog<object>(paintText, `addLayer ID: ${layerId} for sourceId: ${sourceId}e: `);
    if (paint) this.putLayer({ id: layerId, sourceID: sourceId, type, paint });
  }

  removeSource(sourceId: string): void {
    this.attempt(`removeSource failed, sourceId: ${sourceId}`, () =>
      this.map.removeSource(toSourceId(sourceId)),
    );
  }

  removeLayer(layerId: string): void {
    this.attempt(`removeLayer failed, layerId: ${layerId}`, () => this.map.removeLayer(toLayerId(layerId)));
  }

  /** Takes the layer's whole name, so that it reaches those of the style too. */
  setLayoutVisible(layerId: string, visible: boolean): void {
    this.attempt(`Layer: ${layerId} set ${visible}`, () =>
      this.map.setLayoutProperty(layerId, 'visibility', visible ? 'visible' : 'none'),
    );
  }

  /** Logs a failure, whether the engine throws it or tells it by an event. */
  protected attempt(failure: string, work: () => void): void {
    // Kept in a constant because off needs the very function that was given to on.
    const report = ({ error }: { error: unknown }) => log(`${failure}, e: ${error}`);
    // The engine tells many failures by an 'error' event instead of throwing. The listener stands
    // only while the work runs, so errors that come later, such as from loading tiles, are not
    // logged under this name.
    this.map.on('error', report);
    try {
      work();
    } catch (error) {
      report({ error });
    }
    // Reached after a throw too, since the catch above does not pass it on.
    this.map.off('error', report);
  }

  private putSource(id: string, data: GeoJSON, lineMetrics = false): void {
    // The default covers only undefined; Boolean also turns a null from parsed JSON into false.
    this.map.addSource(toSourceId(id), { type: 'geojson', data, lineMetrics: Boolean(lineMetrics) });
  }

  private putSourceSpec({ id, type, lineMetrics }: MapSourceSpec): void {
    if (!id) return;
    // An encoded polyline wins when both forms are given, and an empty one falls through to the
    // GeoJSON. With neither, no source is added.
    const shapes = type?.encodedString
      ? toLine(decodePolylineToCoords(type.encodedString))
      : type?.geoJSON && parseOrLog<GeoJSON>(type.geoJSON, 'failed to parse JSON: ');
    if (shapes) this.putSource(id, shapes, lineMetrics);
  }

  private putLayer({ id, sourceID, type, paint }: MapLayerSpec): void {
    // Only a wholly empty entry is skipped; a partly filled one goes on to the engine.
    if (!id && !sourceID && !type && !paint) return;
    // Joins and caps exist for line layers alone, so other types get an empty layout.
    const layout = type === 'line' ? { 'line-join': 'round', 'line-cap': 'round' } : {};
    const layer = { id: toLayerId(id), source: toSourceId(sourceID), type, layout, paint: paint ?? {} };
    // Whether type and paint fit together is the engine's to judge.
    this.map.addLayer(layer as AddLayerObject);
  }
}

function toLine(coordinates: Pair[]): GeoJSON {
  return {
    type: 'FeatureCollection',
    features: [{ type: 'Feature', properties: {}, geometry: { type: 'LineString', coordinates } }],
  };
}
