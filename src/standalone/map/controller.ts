/*
 * Moves the camera and shows the device's position on behalf of the native side. Most camera moves
 * end in one private method, which applies the stored padding, so the padding has to be stored
 * before the flight starts. The flags for following and driving decide that padding, and whether a
 * new position takes the camera along. For a new position the marker goes first, since the camera
 * borrows the duration of its move.
 */
import type { FlyToOptions, LngLatBoundsLike, PointLike } from 'maplibre-gl';
import type { ClickableMarker } from './clickable-marker';
import { CurrentLocation } from './current-location';
import type { MapView, Padding, Place } from './engine';
import type { Bearing } from './location-parts';
import { type MapEvent, mapScale, sendEvent } from './map-events';
import { MapMarkers } from './map-markers';
import { log } from './native-handlers';

const NO_PADDING: Padding = { top: 0, left: 0, right: 0, bottom: 0 };
/**
 * Limits the steps of zoomOut only: from zoom 3, a step of 5 ends at 1. A direct setZoom may go
 * lower.
 */
const MIN_ZOOM_OUT = 1;

/** Everything that the native side calls: here the camera and the device's position, markers and shapes below. */
export class Controller extends MapMarkers {
  /**
   * Turns the camera only while the location is followed too.
   */
  followBearing = false;
  followLocation = false;
  /** While it holds, a new position moves the marker and leaves the camera. */
  isUserInteracting = false;
  isDriveModeOn = false;
  isCurrentLocationHidden = false;
  /**
   * Outlasts a single flight: each later one uses it until another padding is stored.
   */
  mapPadding: NonNullable<FlyToOptions['padding']> = NO_PADDING;
  private readonly location: CurrentLocation;

  constructor(
    map: MapView,
    readonly currentLocationMarker: ClickableMarker,
  ) {
    super(map);
    this.location = new CurrentLocation(map, currentLocationMarker);
    map.touchPitch.disable();
    map.keyboard.disable();
  }

  zoomIn(step: number, animated: boolean): void {
    this.setZoom(this.map.getZoom() + step, animated);
  }

  zoomOut(step: number, animated: boolean): void {
    this.setZoom(Math.max(this.map.getZoom() - step, MIN_ZOOM_OUT), animated);
  }

  setZoom(zoom: number, animated: boolean): void {
    this.fly({ zoom, animate: animated });
  }

  setMinMaxZoom(minZoom: number, maxZoom: number): void {
    // The engine refuses a maximum below its present minimum.
    if (maxZoom < this.map.getMinZoom()) this.map.setMinZoom(minZoom);
    // The maximum goes first, since a minimum above the present maximum would be refused as well.
    // From 2–10 to 12–15, the maximum rises to 15 before the minimum becomes 12.
    this.map.setMaxZoom(maxZoom);
    this.map.setMinZoom(minZoom);
  }

  setBearing(bearing: number, animated: boolean): void {
    // Following pauses from here on, until code outside this class resets the flag.
    this.isUserInteracting = true;
    this.fly({ bearing, animate: animated });
  }

  flyTo(options: FlyToOptions): void {
    this.isUserInteracting = true;
    // Options without padding keep the last one.
    this.mapPadding = options.padding ?? this.mapPadding;
    this.fly(options);
  }

  /**
   * Unlike flyTo, it leaves the following of the location as it is.
   */
  fitBounds(bounds: LngLatBoundsLike, animated: boolean): void {
    // The map still has the padding of its last flight, and would add this one to it.
    this.map.fitBounds(bounds, { padding: this.mapPadding, absolutePadding: true, animate: animated });
  }

  setPadding(padding: Padding, animated: boolean): void {
    this.setNextPadding(padding);
    this.fly({ animate: animated });
  }

  setNextPadding(padding: Padding): void {
    // The camera stays where it is until the next flight.
    this.mapPadding = padding;
  }

  setDriveMode(on: boolean): void {
    this.isDriveModeOn = on;
    this.updateCurrentLocationMarker();
    this.setMapPadding();
  }

  setFollowLocation(on: boolean): void {
    // The camera does not jump to the known position; it follows from the next one on.
    this.followLocation = on;
    this.setMapPadding();
  }

  setFollowBearing(on: boolean): void {
    this.followBearing = on;
    this.setMapPadding();
  }

  /** A driver who is followed sees more of the road ahead than of that behind. */
  setMapPadding(): void {
    const isAhead = this.followLocation && this.followBearing && this.isDriveModeOn;
    // This replaces whatever padding was stored before. On a canvas 800 px high the top padding is
    // 400, so the centre of the camera appears 600 px down, a quarter of the height above the
    // lower edge.
    this.setPadding({ ...NO_PADDING, top: isAhead ? this.map.getCanvas().clientHeight / 2 : 0 }, true);
  }

  enableDragPan(enable: boolean): void {
    this.map.dragPan[enable ? 'enable' : 'disable']();
  }

  enableZoomRotate(enable: boolean): void {
    this.map.touchZoomRotate[enable ? 'enable' : 'disable']();
    this.map.doubleClickZoom[enable ? 'enable' : 'disable']();
  }

  changeStyle(name: string): void {
    const url = `velgrid://api/styles/${name}_style.json`;
    // Only a style that is loaded whole tells that it has been.
    this.map.setStyle(url, { diff: false });
    log(`Change style to: ${url}`);
  }

  getCoordinates(screenCoords: PointLike) {
    return this.map.unproject(screenCoords);
  }

  getScreenCoordinates(coords: Place) {
    return this.map.project(coords);
  }

  markerProjection() {
    return this.map.project(this.currentLocationMarker.getLngLat());
  }

  mapScale(): number {
    return mapScale(this.map);
  }

  longTap(screenCoords: PointLike): void {
    this.sendEvent({ type: 'longPress', coords: this.getCoordinates(screenCoords), userInitiated: true });
  }

  sendEvent(event: MapEvent): void {
    sendEvent(this.map, event);
  }

  /**
   * A zoom that is left out or 0 keeps the map's present one, and so does a bearing that is not a
   * number.
   */
  setCurrentLocation(
    coords: Place | null | undefined,
    bearing: Bearing,
    accuracy: number,
    zoom?: number,
  ): void {
    // A duration of 0 still takes the camera along, while undefined leaves it where it is.
    const duration = this.location.set(coords, bearing, accuracy);
    if (coords && duration !== undefined && this.followLocation && !this.isUserInteracting) {
      // Evenly and as long as the marker, so that the two arrive together.
      this.fly({
        center: coords,
        bearing: this.followBearing && typeof bearing === 'number' ? bearing : this.map.getBearing(),
        zoom: zoom || this.map.getZoom(),
        duration,
        animate: true,
        easing: (progress) => progress,
        curve: 1,
        speed: 1,
      });
    }
    // Both run even without coordinates, or when the camera stays.
    this.updateCurrentLocationBearing();
    this.updateCurrentLocationMarker();
  }

  setCurrentLocationHidden(hidden: boolean): void {
    this.isCurrentLocationHidden = hidden;
    this.updateCurrentLocationMarker();
  }

  setupCurrentLocationMarker(hex?: string | null): void {
    this.location.paint(hex ?? '#2688EB');
    this.updateCurrentLocationMarker();
  }

  updateCurrentLocationMarker(): void {
    this.location.redraw({ isHidden: this.isCurrentLocationHidden, isDriving: this.isDriveModeOn });
  }

  updateCurrentLocationBearing(): void {
    this.location.turn();
  }

  private fly(options: FlyToOptions): void {
    // The stored padding comes last and wins over one in the options, which is why flyTo stores
    // its own beforehand.
    this.map.flyTo({ ...options, padding: this.mapPadding });
  }
}
