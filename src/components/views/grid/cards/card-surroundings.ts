import { createContext } from 'react';
import { ThemeAppearance } from '@/config';

export interface CardSurroundings {
  appearance: ThemeAppearance;
  /** The column is no wider than this. */
  maxColumnWidth: number;
  /** How much larger the phone draws letters than they were designed. */
  letterScale: number;
}

/** A column watches the stores once for all its cards. */
export const CardSurroundingsContext = createContext<CardSurroundings>({
  appearance: ThemeAppearance.light,
  maxColumnWidth: Number.POSITIVE_INFINITY,
  letterScale: 1,
});
