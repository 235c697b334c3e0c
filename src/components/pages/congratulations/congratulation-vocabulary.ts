/*
 * Names the kinds of greeting and the ways to enter a wish, each as a constant and a type of the
 * same name.
 */
import type { CongratulationType } from '@/navigation';

/**
 * The values are compared with the address and serve as keys of the page configs; satisfies keeps
 * them within what the navigation knows.
 */
export const CongratulationKind = {
  Default: 'default',
  Birthday: 'birthday',
  NewYear: 'newYear',
} as const satisfies Record<string, CongratulationType>;
export type CongratulationKind = (typeof CongratulationKind)[keyof typeof CongratulationKind];

/** How the user tells what to wish. */
export const CongratulationInputMode = {
  DESCRIPTION: 'description',
  CHIPS: 'chips',
} as const;
export type CongratulationInputMode = (typeof CongratulationInputMode)[keyof typeof CongratulationInputMode];
