import type { FirstHidden } from './first-hidden';

const speeds: readonly [below: number, label: string][] = [
  [2000, 'fast'],
  [4000, 'moderate'],
  [15_000, 'slow'],
  [30_000, 'very-slow'],
];

export function getSpeedLabel(ms: number): string {
  return speeds.find(([below]) => ms < below)?.[1] ?? 'fail';
}

/** Marks what was measured after the page had been hidden: the browser slows hidden pages down. */
export function getIdlePrefix(time: number, firstHidden: FirstHidden): string {
  return time < firstHidden.time ? '' : 'idle_';
}
