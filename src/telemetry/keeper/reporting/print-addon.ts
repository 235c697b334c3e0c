/*
 * Writes finished timers to the page's console, coloured by how large the value is. The add-on
 * waits for a timer without a parent and then prints the whole tree below it, nested groups
 * included.
 */
import { pageConsole } from '@/foundation/page';
import type { Timer, TimerAddon } from '../timers/timer-tree';

const colours: [below: number, colour: string][] = [
  [5, 'ccc'],
  [10, '666'],
  [25, '333'],
  [50, 'f90'],
  [100, 'f60'],
];

function getColour(value: number, unit: string): string {
  // Brings other units to the scale of milliseconds: 200 KB counts as 25 and 30 fps as 40, both
  // "f90". Fewer frames give a higher number.
  const magnitudes: Partial<Record<string, number>> = { KB: value / 8, fps: 70 - value };
  const magnitude = magnitudes[unit] ?? value;
  return colours.find(([below]) => magnitude < below)?.[1] ?? 'f00';
}

function print({ name, unit, start, end = start, entries }: Timer): void {
  const value = (end - start) / (unit === 'KB' ? 1024 : 1);
  const shown = unit === 'raw' ? value : `${value.toFixed(3)}${unit}`;
  const text = unit && unit !== 'none' ? `${name}: ${shown}` : name;
  const line = [`%c🔅${text}`, `font-weight: bold; color: #${getColour(value, unit)}`];
  if (!entries) {
    pageConsole.log(...line);
    return;
  }
  pageConsole.groupCollapsed(...line);
  for (const entry of entries) print(entry);
  pageConsole.groupEnd();
}

/** Prints what is measured, for whoever opens the page with "pk-print" in its address. */
export const printAddon: TimerAddon = {
  start() {},
  end(timer) {
    // Children are printed by their parent's recursion; printing them here too would show them
    // twice.
    if (!timer.parent) print(timer);
  },
};
