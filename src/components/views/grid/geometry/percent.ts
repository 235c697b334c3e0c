import type Fraction from 'fraction.js';
import { roundTo } from '@/foundation/numbers';

export function toPercent(value: Fraction | number): number {
  return roundTo(value.valueOf() * 100);
}

export function withPercentSign(value: number): string {
  return `${value}%`;
}

export function toCssPercent(value: Fraction | number): string {
  return withPercentSign(toPercent(value));
}
