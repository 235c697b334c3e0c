import type { ClickableMarker } from './clickable-marker';
import type { MarkerId } from './map-events';

/** In the order in which they are meant by an id that several have. */
const OWNERS = ['native', 'point', 'bubble'] as const;

export type MarkerOwner = (typeof OWNERS)[number];

/**
 * The markers on the map, by the text form of their ids. The native side, its clustered points and the engine's
 * clusters each count for themselves, so one id may be there several times.
 */
export class MarkerTable {
  private readonly entries = new Map<string, Map<ClickableMarker, MarkerOwner>>();

  get(id: MarkerId, owners: readonly MarkerOwner[] = OWNERS): ClickableMarker | undefined {
    const entries = [...(this.entries.get(String(id)) ?? [])];
    return owners.flatMap((wanted) => entries.filter(([, owner]) => owner === wanted))[0]?.[0];
  }

  show(marker: ClickableMarker, owner: MarkerOwner): void {
    const key = String(marker.id);
    marker.addTo(map);
    this.entries.set(key, (this.entries.get(key) ?? new Map()).set(marker, owner));
  }

  hide(marker: ClickableMarker | undefined): void {
    if (!marker) return;
    marker.takeOff();
    const key = String(marker.id);
    const entries = this.entries.get(key);
    entries?.delete(marker);
    if (entries?.size === 0) this.entries.delete(key);
  }

  hideAll(): void {
    for (const entries of this.entries.values()) for (const marker of entries.keys()) marker.takeOff();
    this.entries.clear();
  }
}
