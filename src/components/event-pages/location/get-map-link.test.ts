/*
 * Checks that each platform gets its own kind of link and that a latitude of 0 counts as known.
 */
import { expect, it } from 'vitest';
import { getMapLink } from './get-map-link';

it.each([
  ['android', 'geo:0,0?q=0%2C-37.5'],
  ['ios', 'maps://?q=0%2C-37.5'],
  ['web', 'https://maps.example/maps/search/?api=1&query=0%2C-37.5'],
])('leads to the maps of %s, also from the equator', (platform, link) => {
  expect(getMapLink({ latitude: 0, longitude: -37.5 }, platform)).toBe(link);
});
