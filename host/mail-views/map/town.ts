/*
 * Computes a small town as GeoJSON from sines and fixed numbers, so each call gives the same
 * result. Shapes are laid out in metres around the centre, at turns each point into longitude and
 * latitude, and shape wraps the finished geometry. Besides its geometry a feature carries just a
 * kind, which is what tells a park from water or a street from an avenue.
 */
import type { Feature, FeatureCollection, Geometry } from 'geojson';

type Pair = [number, number];

const townCenter: Pair = [37.62, 55.75];

/** A point so many metres east and north of the middle of the town. */
export function at(east: number, north: number): Pair {
  // Degrees of longitude are shorter than degrees of latitude this far north, hence two divisors:
  // 626 metres east add 0.01 to the first number, 1112 metres north add 0.01 to the second.
  return [townCenter[0] + east / 62_600, townCenter[1] + north / 111_200];
}

const count = (length: number) => Array.from({ length }, (_, index) => index);

function shape(kind: string, geometry: Geometry): Feature {
  return { type: 'Feature', properties: { kind }, geometry };
}

const line = (kind: string, coordinates: Pair[]) => shape(kind, { type: 'LineString', coordinates });

function ring(east: number, north: number, getRadius: (angle: number) => number): Pair[] {
  // Step 64 wraps to angle 0, so the last point equals the first exactly, as a GeoJSON polygon
  // ring requires. An angle of a full turn would miss it by a rounding error.
  return count(65).map((step) => {
    const angle = ((step % 64) * Math.PI) / 32;
    return at(east + Math.cos(angle) * getRadius(angle), north + Math.sin(angle) * getRadius(angle));
  });
}

function blot(kind: string, east: number, north: number, radius: number): Feature {
  // Whole multiples of the angle make the outline meet itself after a full turn. The radius stays
  // between 0.76 and 1.24 of the given one, and east shifts the waves so that blots differ.
  const getRadius = (angle: number) =>
    radius * (1 + 0.16 * Math.sin(3 * angle + east) + 0.08 * Math.cos(5 * angle));
  return shape(kind, { type: 'Polygon', coordinates: [ring(east, north, getRadius)] });
}

/** A made-up town of rings and spokes on a river: enough to see that the map moves, with no network. */
export function buildTown(): FeatureCollection {
  const spoke = (index: number, total: number, from: number) => {
    const angle = (index * 2 * Math.PI) / total + 0.2;
    return [from, 9000].map((radius) => at(Math.cos(angle) * radius, Math.sin(angle) * radius));
  };
  const circle = (radius: number) =>
    ring(0, 0, (angle) => radius * (1 + 0.05 * Math.sin(2 * angle + radius)));
  const river = count(121).map((step) =>
    at(step * 200 - 12_000, -650 + 520 * Math.sin(step / 3.4) + step * 2),
  );
  // The avenue circles repeat street circles: 830 is 250 + 2 * 290, and 2280 and 5470 are those of
  // index 7 and 18. Changing the street spacing alone would pull them apart.
  return {
    type: 'FeatureCollection',
    features: [
      ...[
        blot('park', -620, 760, 330),
        blot('park', 1150, 420, 260),
        blot('park', 300, -1700, 520),
        blot('park', -3100, -2200, 1200),
      ],
      ...[blot('water', -600, 740, 110), blot('water', 3400, 3100, 900)],
      line('river', river),
      ...count(28).map((index) => line('street', circle(250 + index * 290))),
      ...count(40).map((index) => line('street', spoke(index, 40, index % 2 ? 1400 : 250))),
      ...[830, 2280, 5470].map((radius) => line('avenue', circle(radius))),
      ...count(8).map((index) => line('avenue', spoke(index, 8, 250))),
    ],
  };
}
