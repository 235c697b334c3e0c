/*
 * Forwards the map's clicks, camera changes and load events to the native side through
 * `controller.sendEvent`. A zoom or rotate message is followed by a refresh of the current
 * location marker, while `render` sends nothing and only updates the cluster markers.
 */
import type { Controller } from './controller';

/** Tells the native side what happens on the map, and keeps the page's own markers in step with it. */
export function reportMapEvents(controller: Controller): void {
  const { map } = controller;
  map.on('click', ({ lngLat, originalEvent }) => {
    controller.sendEvent({ type: 'touch', coords: lngLat, userInitiated: Boolean(originalEvent) });
  });

  const changes = [
    ['zoom', () => controller.updateCurrentLocationMarker()],
    ['rotate', () => controller.updateCurrentLocationBearing()],
    ['move', undefined],
  ] as const;
  // The map's ending, then the message's: `zoomstart` goes out as `zoomStart`, and plain `zoom`
  // stays `zoom`.
  const phases = [
    ['start', 'Start'],
    ['', ''],
    ['end', 'End'],
  ] as const;
  for (const [change, redraw] of changes) {
    for (const [phase, suffix] of phases) {
      map.on(`${change}${phase}`, ({ originalEvent }) => {
        const userInitiated = Boolean(originalEvent);
        if (phase === 'start') controller.isUserInteracting = userInitiated;
        controller.sendEvent({ type: change + suffix, userInitiated });
        // Cleared after the send, so that this handler does not drop the flag before its end
        // message is out.
        if (phase === 'end') controller.isUserInteracting = false;
        redraw?.();
      });
    }
  }

  map.on('load', () => controller.sendEvent({ type: 'load', userInitiated: false }));
  map.on('style.load', () => controller.sendEvent({ type: 'styleLoad', userInitiated: false }));
  map.on('render', () => controller.updateClusterMarkers());
}
