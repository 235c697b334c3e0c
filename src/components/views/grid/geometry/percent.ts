/*
 * Writes a fraction or a plain number as a CSS percentage, so 1/4 becomes 25%; roundTo does the
 * rounding.
 */
import type Fraction from 'fraction.js';
import { roundTo } from '@/foundation/numbers';

function toPercent(value: Fraction | number): number {
  return roundTo(value.valueOf() * 100);
}

function withPercentSign(value: number): string {
  return `${value}%`;
}

export function toCssPercent(value: Fraction | number): string {
  return withPercentSign(toPercent(value));
}
