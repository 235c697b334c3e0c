/*
 * Checks the rules that need neither a map nor a page: decoding, colours, marker offsets and the
 * visible parts of the position marker. Most are tables of cases, each with its input and the
 * exact result.
 */
import { expect, it } from 'vitest';
import { convertHex } from './convert-hex';
import { decodeBase64 } from './decode-base64';
import { decodePolylineToCoords } from './decode-polyline-to-coords';
import { getShownParts, type LocationLook } from './location-parts';
import { getMarkerOffset } from './marker-offset';
import { getPixelRadius } from './meters-per-pixel';

// The text holds latitude first, the result longitude first. '_ulL' is a change of 220000
// millionths, which takes 3.85 to 4.07. Each '?' stands for a change of 0.
it.each([
  ['_p~iF~ps|U_ulLnnqC', '-12.02,3.85 -12.095,4.07'],
  ['??', '0,0'],
  ['', ''],
  // Cut off after a latitude.
  ['_p~iF~ps|U_ulL', '-12.02,3.85 -12.02,4.07'],
])('decodes the polyline "%s"', (text, points) => {
  expect(decodePolylineToCoords(text).join(' ')).toBe(points);
});

it('reads Base64 with line breaks, without padding and with Cyrillic letters', () => {
  // Cyrillic letters take two bytes each in UTF-8, so stopping at atob would garble them.
  // Repeating the text makes it long enough for line breaks.
  const text = JSON.stringify({ name: 'Покровский бульвар, дом 11' }).repeat(3);
  const encoded = Buffer.from(text).toString('base64').replace(/=+$/, '').replace(/.{76}/g, '$&\r\n');
  expect(decodeBase64(encoded)).toBe(text);
  expect(() => decodeBase64('not%base64')).toThrow();
});

it('writes colours with their opacity', () => {
  // 'abc' is doubled to 'aabbcc', and 50 is read as percent, while 0.2 is already a share.
  expect([convertHex('#2688EB', 0.2), convertHex('abc', 50)]).toEqual([
    'rgba(38,136,235,0.2)',
    'rgba(170,187,204,0.5)',
  ]);
});

// For 'bottomLeft', half of 48 is added to 1 and taken from 2, giving [25, -22]. The name
// 'constructor' would find something on a plain object, but not in a Map.
it.each([
  ['bottom', [1, -22]],
  ['left', [-23, 2]],
  ['bottomLeft', [25, -22]],
  ['constructor', undefined],
])('aligns a marker at %s', (alignment, offset) => {
  expect(getMarkerOffset(alignment, [48, 48], [1, 2])).toEqual(offset);
});

it.each<[string, Partial<LocationLook>, string[]]>([
  ['a circle no wider than the dot', { accuracyMeters: 15 }, ['dot', 'cone']],
  ['a fair accuracy', { accuracyMeters: 30 }, ['circle', 'dot', 'cone']],
  ['a poor accuracy', {}, ['circle', 'greyDot', 'arrow']],
  ['a good accuracy, close up', { accuracyMeters: 10, radiusPx: 90 }, ['dot', 'cone']],
  ['no bearing', { bearing: null }, ['circle', 'greyDot']],
  ['no bearing, as a text', { bearing: 'undefined' }, ['circle', 'greyDot']],
  ['no position', { position: [0, 0], accuracyMeters: 0 }, ['cone']],
  ['driving', { isDriving: true }, ['drive']],
  ['hidden while driving', { isDriving: true, isHidden: true }, []],
])('shows the position with %s', (_name, look, parts) => {
  const accuracyMeters = look.accuracyMeters ?? 60;
  // At this latitude and zoom a pixel is about 1.34 metres, so 15 metres make a circle some 22
  // pixels wide, under the dot's 24, and 60 metres one of about 89.
  const radiusPx = getPixelRadius(55.75, accuracyMeters, 15);
  const usual = { isHidden: false, isDriving: false, bearing: 40, accuracyMeters, radiusPx };
  // The row is spread last, so its own values replace the usual ones, even a null bearing.
  expect(getShownParts({ ...usual, position: [37.6, 55.75], ...look })).toEqual(parts);
});
