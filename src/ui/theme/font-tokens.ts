/**
 * Builds two style sheets that set the calendar's font family tokens to a platform's own font, one
 * for Android and one for iOS. Names of text styles are expanded into token names, which setFamily
 * writes as custom properties on :root. With Roboto, 'font_text' yields
 * --kesto--font_text--font_family--regular:Roboto and the same for compact.
 */
const regular = (style: string) => `${style}--font_family--regular`;
const regularAndCompact = (style: string) => [regular(style), `${style}--font_family--compact`];

const textStyles = [
  'font_text',
  'font_paragraph',
  'font_subhead',
  'font_footnote',
  'font_footnote_caps',
  'font_caption1',
  'font_caption1_caps',
  'font_caption2',
  'font_caption2_caps',
  'font_caption3',
  'font_caption3_caps',
  'font_headline',
  'calendar_font_text_event',
  'calendar_font_text_event_small',
];

const androidTokens = [
  'font_family_fallbacks',
  'font_family_accent',
  'font_family_base',
  ...textStyles.flatMap(regularAndCompact),
  ...['font_h0', 'font_h1', 'font_h2'].map(regular),
];

/**
 * Built upon the Android list, so a token added there reaches iOS as well.
 */
const iosTokens = [
  ...androidTokens,
  ...['font_title1', 'font_title2', 'font_title3', 'font_headline1'].flatMap(regularAndCompact),
  regular('font_headline2'),
];

function setFamily(tokens: string[], family: string): string {
  return `:root{${tokens.map((token) => `--kesto--${token}:${family}`).join(';')}}`;
}

/** Inside the native app the calendar is set in the platform's own type. */
export const androidFontTokens = setFamily(androidTokens, 'Roboto');
export const iosFontTokens = setFamily(iosTokens, '-apple-system, system-ui');
