import type { Pair } from './engine';

const PRECISION = 1_000_000;
const CHUNK_BITS = 5;
/** Set in a chunk that another one follows. */
const GOES_ON = 1 << CHUNK_BITS;

/** The points of an encoded polyline with six decimal places, longitude first. */
export function decodePolylineToCoords(text: string): Pair[] {
  let position = 0;
  const readChange = (): number => {
    let bits = 0;
    for (let shift = 0, chunk = GOES_ON; chunk >= GOES_ON && position < text.length; shift += CHUNK_BITS) {
      chunk = text.charCodeAt(position++) - 63;
      bits |= (chunk & (GOES_ON - 1)) << shift;
    }
    return bits & 1 ? ~(bits >> 1) : bits >> 1;
  };

  const points: Pair[] = [];
  let latitude = 0;
  let longitude = 0;
  while (position < text.length) {
    latitude += readChange();
    longitude += readChange();
    points.push([longitude / PRECISION, latitude / PRECISION]);
  }
  return points;
}
