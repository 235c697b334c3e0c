import { type ClusterMarkerSpec, ClusterSet, toClusterSourceId } from './cluster-set';
import { createMarker } from './create-marker';
import { decodeBase64 } from './decode-base64';
import type { Place } from './engine';
import type { MarkerId } from './map-events';
import { MapLayers } from './map-layers';
import { MarkerTable } from './marker-table';
import { parseOrLog } from './parse-or-log';

const CLUSTER_RADIUS_PX = 80;

/** The operations of the controller that put markers on the map, one by one or in clusters. */
export class MapMarkers extends MapLayers {
  readonly markers = new MarkerTable();
  /** By the ids of their sources, in the order in which they were added. */
  private readonly clusters = new Map<string, ClusterSet>();

  addMarker(...look: Parameters<typeof createMarker>): void {
    this.markers.hide(this.markers.get(look[0], ['native']));
    this.markers.show(createMarker(...look), 'native');
  }

  removeMarker(id: MarkerId): void {
    this.markers.hide(this.markers.get(id));
  }

  removeAllMarkers(): void {
    for (const cluster of this.clusters.values()) cluster.hideMarkers();
    this.markers.hideAll();
  }

  moveMarker(id: MarkerId, coords: Place, animated: boolean, duration?: number): void {
    this.markers.get(id)?.move(coords, animated, duration);
  }

  displayPopup(id: MarkerId, content: string): void {
    this.markers.get(id)?.showPopup(content);
  }

  hidePopup(id: MarkerId): void {
    this.markers.get(id)?.setPopup(null);
  }

  addCluster(
    markersData: string,
    sourceId: string,
    radius?: number,
    background = '#1f6ff9',
    color = 'white',
  ): void {
    const text = decodeBase64(markersData);
    const specs = parseOrLog<ClusterMarkerSpec[]>(text, 'addClusters failed to parse data: ');
    if (!Array.isArray(specs)) return;
    const cluster = new ClusterSet(this.map, this.markers, sourceId, { background, color });
    cluster.add(specs, radius || CLUSTER_RADIUS_PX);
    // After a change of style the engine has forgotten a set of this id, whose markers may still stand.
    this.clusters.get(toClusterSourceId(sourceId))?.hideMarkers();
    this.clusters.set(toClusterSourceId(sourceId), cluster);
    this.updateClusterMarkers();
  }

  removeCluster(id: string): void {
    this.attempt(`removeCluster failed, id: ${id}`, () => {
      const cluster = this.clusters.get(toClusterSourceId(id));
      if (!cluster) throw new Error('There is no such cluster');
      this.clusters.delete(toClusterSourceId(id));
      cluster.remove();
    });
  }

  updateClusterMarkers(): void {
    for (const sourceId of this.clusters.keys()) this.updateClusterMarker(sourceId);
  }

  updateClusterMarker(sourceId: string): void {
    this.clusters.get(sourceId)?.update();
  }
}
