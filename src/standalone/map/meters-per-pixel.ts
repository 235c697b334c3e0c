/**
 * Converts metres to screen pixels by latitude, for a world 512 pixels wide at zoom 0.
 */
const EQUATOR_METERS = 40_075_017;

export function metersPerPixel(latitude: number, zoom: number): number {
  return (EQUATOR_METERS * Math.cos((latitude * Math.PI) / 180)) / 2 ** (zoom + 9);
}

export function getPixelRadius(latitude: number, meters: number, zoom: number): number {
  return meters / metersPerPixel(latitude, zoom);
}
