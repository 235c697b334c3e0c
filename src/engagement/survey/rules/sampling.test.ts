import { expect, it } from 'vitest';
import { isSampled } from './sampling';

// The CRC-32 of these digits is 3421780262, the checksum's published test value.
it.each([
  ['just inside the share', '123456789', 263, true],
  ['just outside it', '123456789', 262, false],
  ['a wide letter counts by its low byte', 'б23456789', 263, true],
  ['and draws the very same number', 'б23456789', 262, false],
  ['nobody without a share', '', undefined, false],
])('%s', (_name, text, permille, expected) => {
  expect(isSampled(text, permille)).toBe(expected);
});
