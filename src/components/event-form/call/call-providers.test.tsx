/*
 * Checks the offered providers and the default one together, in a table. Each row gives the listed
 * names, the intranet flag and the remembered provider, then the expected options in their order
 * and the expected default.
 */
import { expect, it } from 'vitest';
import { getCallCreateOptions, getDefaultProvider } from './call-providers';

// In the third row the list begins with 'trueconf', yet 'zuntal' is expected first and 'other' is
// dropped.
it.each([
  ['the default list offers nothing', ['tesmar'], false, null, [], undefined],
  ['a single provider needs no choice', ['tesmar'], true, null, ['tesmar'], 'tesmar'],
  ['the order is ours', ['trueconf', 'other', 'zuntal'], false, null, ['zuntal', 'trueconf'], undefined],
  [
    'the last one is used again',
    ['trueconf', 'zuntal'],
    false,
    'trueconf',
    ['zuntal', 'trueconf'],
    'trueconf',
  ],
  [
    'unless it is not offered',
    ['trueconf', 'tesmar', 'zuntal'],
    false,
    'tesmar',
    ['zuntal', 'trueconf'],
    undefined,
  ],
] as const)('%s', (_name, listed, hasIntranet, remembered, offered, byDefault) => {
  const options = getCallCreateOptions(listed, hasIntranet);
  expect(options.map(({ value }) => value)).toEqual(offered);
  expect(getDefaultProvider(options, remembered)).toBe(byDefault);
});
