/*
 * Ties each mascot picture to a name that code can put together at run time. The variants give the
 * middle part of a name, and the map turns the full name into the imported picture. The
 * `?no-inline` suffix makes Vite keep a picture as a file of its own instead of writing it into
 * the script as a data URL.
 */
import grinningDark from './pictures/mascot-grinning-dark.svg?no-inline';
import grinningLight from './pictures/mascot-grinning-light.svg?no-inline';
import slightlySmilingDark from './pictures/mascot-slightly-smiling-dark.svg?no-inline';
import slightlySmilingLight from './pictures/mascot-slightly-smiling-light.svg?no-inline';
import withRaisedEyebrowDark from './pictures/mascot-with-raised-eyebrow-dark.svg?no-inline';
import withRaisedEyebrowLight from './pictures/mascot-with-raised-eyebrow-light.svg?no-inline';
import withRollingEyesDark from './pictures/mascot-with-rolling-eyes-dark.svg?no-inline';
import withRollingEyesLight from './pictures/mascot-with-rolling-eyes-light.svg?no-inline';
import withRollingEyesLightGray from './pictures/mascot-with-rolling-eyes-light-gray.svg?no-inline';

export const MascotVariant = {
  GRINNING: 'grinning',
  SLIGHTLY_SMILING: 'slightly-smiling',
  WITH_RAISED_EYEBROW: 'with-raised-eyebrow',
  WITH_ROLLING_EYES: 'with-rolling-eyes',
} as const;
/**
 * The union of the values, such as `'grinning'`, under the same name as the constant.
 */
export type MascotVariant = (typeof MascotVariant)[keyof typeof MascotVariant];

/**
 * A key is `mascot-`, the variant, then the colour scheme: `with-rolling-eyes` and `dark` give
 * `mascot-with-rolling-eyes-dark`. Only that variant also has a `light-gray` picture.
 */
export const MASCOT_IMAGES = {
  'mascot-grinning-dark': grinningDark,
  'mascot-grinning-light': grinningLight,
  'mascot-slightly-smiling-dark': slightlySmilingDark,
  'mascot-slightly-smiling-light': slightlySmilingLight,
  'mascot-with-raised-eyebrow-dark': withRaisedEyebrowDark,
  'mascot-with-raised-eyebrow-light': withRaisedEyebrowLight,
  'mascot-with-rolling-eyes-dark': withRollingEyesDark,
  'mascot-with-rolling-eyes-light': withRollingEyesLight,
  'mascot-with-rolling-eyes-light-gray': withRollingEyesLightGray,
} as const;
