/*
 * Extends the engine's marker with a click handler, timed moves and a popup placed by the marker's
 * size. A move stops the one before it, stores its line and duration in the marker, and then
 * starts the animation, which is given the marker itself. The marker relies on the page's global
 * map whenever it has to be added.
 */
import type { LngLat, Place } from './engine';
import type { MarkerId } from './map-events';
import { type Animation, startAnimation, stopAnimation } from './marker-animation';
import { log } from './native-handlers';

const LONGEST_MOVE_MS = 2000;

export class ClickableMarker extends velgridgl.Marker {
  animation?: Animation;
  /**
   * In milliseconds, and renewed by unanimated moves as well.
   */
  lastMovementDate?: number;
  width = 0;
  height = 0;
  private clickHandler?: () => void;

  constructor(
    readonly id: MarkerId,
    element: HTMLElement,
  ) {
    super({ element });
    // The engine's own answer to a click would open and close the popup.
    this._onMapClick = ({ originalEvent: { target } }) => {
      if (target instanceof Node && element.contains(target)) this.clickHandler?.();
    };
  }

  onClick(handler: () => void): this {
    // A later handler replaces the earlier one.
    this.clickHandler = handler;
    return this;
  }

  /** Adding it anew at each step would close its popup. */
  place(target: Place): void {
    this.setLngLat(target);
    if (!this._map) this.addTo(map);
  }

  /** The next frame of a move under way would bring it back. */
  takeOff(): void {
    stopAnimation(this);
    this.remove();
  }

  /** Answers how long an animated move takes, and nothing when the marker was simply put there. */
  move(
    target: Place | null | undefined,
    animated: boolean,
    givenDuration?: number | null,
  ): number | undefined {
    // Without a target, a move under way goes on.
    if (!target) return undefined;
    stopAnimation(this);
    const start: LngLat | undefined = this.getLngLat();
    const now = Date.now();
    const sincePrevious = now - (this.lastMovementDate ?? Number.NEGATIVE_INFINITY);
    this.lastMovementDate = now;
    if (!start || !animated) {
      this.place(target);
      return undefined;
    }
    // Updates 700 ms apart give a move of 700 ms; after a pause of 5 s it takes 2000 ms, as does
    // the first one. A given duration is not capped.
    const duration = givenDuration ?? Math.min(sincePrevious, LONGEST_MOVE_MS);
    // Written this way round, the test catches NaN along with zero and negative durations.
    if (!(duration > 0)) {
      this.place(target);
      return 0;
    }

    const [from, to] = [start.toArray(), velgridgl.LngLat.convert(target).toArray()];
    const lineDistance = turf.distance(from, to);
    this.animation = { line: turf.lineString([from, to]), lineDistance, duration };
    const meters = (lineDistance * 1000).toFixed(2);
    log(`moveMarkerAnimated. Id: ${this.id}. Diff, time: ${duration}ms, distance: ${meters}m`);
    startAnimation(this);
    return duration;
  }

  showPopup(content: string): void {
    const { width, height } = this;
    // Keyed by the side of the popup that touches the marker. For one 40 wide and 60 high,
    // "bottom" lifts the popup by 60, and "left" moves it 20 to the right and 30 up.
    const popup = new velgridgl.Popup({
      focusAfterOpen: false,
      offset: {
        center: [0, 0],
        top: [0, 0],
        'top-left': [0, 0],
        'top-right': [0, 0],
        bottom: [0, -height],
        'bottom-left': [0, -height],
        'bottom-right': [0, -height],
        left: [width / 2, -height / 2],
        right: [-width / 2, -height / 2],
      },
    }).setHTML(content);
    this.setPopup(popup);
    popup.setLngLat(this.getLngLat()).addTo(map);
  }
}
