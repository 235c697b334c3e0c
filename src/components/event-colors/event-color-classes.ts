/*
 * Picks the CSS module classes that paint a card or swatch in an event colour. One fixed record
 * per theme is built when the module loads; the hook returns the record of the current theme, and
 * the plain function joins its classes with those of a token and an opacity. Callers outside a
 * component can use the latter, as it takes the theme as an argument.
 */
import type { ThemeAppearance } from '@/config';
import { classNames } from '@/kit';
import { useAppearance } from '@/ui/theme';
import { COLOR_MARK_ACTIVE_OPACITY, COLOR_MARK_DIMMED_OPACITY } from './color-mark';
import { getEventColorTokenClass } from './event-color-tokens';
import eventColorsBase from './tokens/event-colors-base.module.css';

type ClassName = string | undefined;

export interface EventColorClasses {
  gradientsCSSClass: ClassName;
  colorsCSSClass: ClassName;
  borderCSSClass: ClassName;
  brighterCSSClass: ClassName;
  activeOpacityCSSClass: ClassName;
  normalOpacityCSSClass: ClassName;
  passedOpacityCSSClass: ClassName;
}

const opacityClasses = {
  activeOpacityCSSClass: eventColorsBase.activeOpacity,
  normalOpacityCSSClass: eventColorsBase.normalOpacity,
  passedOpacityCSSClass: eventColorsBase.passedOpacity,
};

/**
 * The opacity classes are the same in both themes, and brighterCSSClass exists in the dark one
 * alone.
 */
const CLASSES: Record<ThemeAppearance, EventColorClasses> = {
  light: {
    ...opacityClasses,
    gradientsCSSClass: eventColorsBase.gradientsLight,
    colorsCSSClass: eventColorsBase.colorsLight,
    borderCSSClass: eventColorsBase.bordersLight,
    brighterCSSClass: undefined,
  },
  dark: {
    ...opacityClasses,
    gradientsCSSClass: eventColorsBase.gradientsDark,
    colorsCSSClass: eventColorsBase.colorsDark,
    borderCSSClass: eventColorsBase.bordersDark,
    brighterCSSClass: eventColorsBase.brighter,
  },
};

export function useEventColorClasses(): EventColorClasses {
  // The same object comes back as long as the theme stays, so it can serve as a hook dependency.
  return CLASSES[useAppearance()];
}

/** All the classes of a card in a colour of its own, as strong as its colour mark (`getColorMarkOpacity`). */
export function getEventColorClassName(
  token: string | null | undefined,
  appearance: ThemeAppearance,
  markOpacity: number,
): string {
  // A token that is missing or not on offer contributes undefined; the theme and opacity classes
  // are passed on regardless.
  const classes = CLASSES[appearance];
  return classNames(
    classes.gradientsCSSClass,
    classes.colorsCSSClass,
    classes.borderCSSClass,
    getEventColorTokenClass(token),
    getOpacityClass(markOpacity),
  );
}

function getOpacityClass(markOpacity: number): ClassName {
  // The comparison is exact, so pass the constants themselves: any other number, however close,
  // gets the normal class.
  if (markOpacity === COLOR_MARK_ACTIVE_OPACITY) return opacityClasses.activeOpacityCSSClass;
  if (markOpacity === COLOR_MARK_DIMMED_OPACITY) return opacityClasses.passedOpacityCSSClass;
  return opacityClasses.normalOpacityCSSClass;
}
