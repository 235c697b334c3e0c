import type { Feature, Point } from 'geojson';
import type { ClickableMarker } from './clickable-marker';
import { type BubbleColors, createBubble, createMarker } from './create-marker';
import type { MapView, Pair } from './engine';
import type { MarkerId } from './map-events';
import type { MarkerTable } from './marker-table';

export interface ClusterMarkerSpec {
  id: MarkerId;
  image?: string;
  height?: number;
  width?: number;
  alignment?: string;
  offsetX?: number;
  offsetY?: number;
  coords: Pair;
}

export const toClusterSourceId = (id: string) => `${id}-clusterSource`;
const toClusterLayerId = (id: string) => `${id}-clusterLayer`;

/** Points that the engine gathers into clusters; the page draws the markers of what is in sight. */
export class ClusterSet {
  /** All that were ever made, to be shown again. */
  private readonly markers = new Map<string, ClickableMarker>();
  private markersOnScreen = new Set<ClickableMarker>();

  constructor(
    private readonly map: MapView,
    private readonly table: MarkerTable,
    private readonly id: string,
    private readonly colors: BubbleColors,
  ) {}

  add(specs: readonly (ClusterMarkerSpec | null)[], clusterRadius: number): void {
    const source = toClusterSourceId(this.id);
    const features = specs.flatMap((spec) => (Array.isArray(spec?.coords) ? toFeature(spec) : []));
    const data = { type: 'FeatureCollection', features } as const;
    this.map.addSource(source, { type: 'geojson', data, cluster: true, clusterRadius });
    // It draws nothing, but the engine loads no source that no layer uses.
    this.map.addLayer({ id: toClusterLayerId(this.id), type: 'line', source });
  }

  /** Runs at every redraw of the map. */
  update(): void {
    const inSight = new Set<ClickableMarker>();
    for (const { geometry, properties } of this.map.querySourceFeatures(toClusterSourceId(this.id))) {
      if (geometry.type !== 'Point') continue;
      const owner = properties.cluster ? 'bubble' : 'point';
      const key = `${owner} ${properties.cluster ? properties.cluster_id : properties.id}`;
      const marker = this.markers.get(key) ?? this.createMarker(geometry, properties);
      this.markers.set(key, marker);
      if (properties.cluster) correctPlace(marker, toPair(geometry));
      // A point near the edge of a tile comes with each of the tiles that meet there.
      if (!this.markersOnScreen.has(marker) && !inSight.has(marker)) this.table.show(marker, owner);
      inSight.add(marker);
    }
    for (const marker of this.markersOnScreen) if (!inSight.has(marker)) this.table.hide(marker);
    this.markersOnScreen = inSight;
  }

  /** The next redraw shows them again. */
  hideMarkers(): void {
    for (const marker of this.markersOnScreen) this.table.hide(marker);
    this.markersOnScreen.clear();
  }

  remove(): void {
    this.hideMarkers();
    this.map.removeLayer(toClusterLayerId(this.id));
    this.map.removeSource(toClusterSourceId(this.id));
  }

  private createMarker(geometry: Point, of: NonNullable<Feature['properties']>) {
    if (of.cluster) return createBubble(of.cluster_id, toPair(geometry), of.point_count, this.colors);
    const sizes = [of.width ?? 48, of.height ?? 48, of.offsetX ?? 0, of.offsetY ?? 0] as const;
    return createMarker(of.id, [of.lng, of.lat], of.image, of.alignment || 'center', ...sizes);
  }
}

/** From afar the engine's grid is coarse, and a cluster that stays whole is the same one close up. */
function correctPlace(marker: ClickableMarker, [lng, lat]: Pair): void {
  const known = marker.getLngLat();
  if (known.lng !== lng || known.lat !== lat) marker.setLngLat([lng, lat]);
}

const toPair = ({ coordinates: [lng = 0, lat = 0] }: Point): Pair => [lng, lat];

function toFeature(spec: ClusterMarkerSpec): Feature<Point> {
  const { id, image, height, width, alignment, offsetX, offsetY, coords } = spec;
  // The engine rounds the geometry, too.
  const [lng, lat] = coords;
  return {
    type: 'Feature',
    geometry: { type: 'Point', coordinates: coords },
    properties: { id, image, height, width, alignment, offsetX, offsetY, lng, lat },
  };
}
