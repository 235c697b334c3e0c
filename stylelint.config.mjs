/**
 * Sets the style rules for CSS that must run in Chromium 87 and take its colours from tokens. A
 * plugin checks features against a browser table, and the lists after it forbid by name what that
 * table lets through. The colour rules share one message and are lifted where tokens are defined.
 */
const message = 'A colour is a token, with a light and a dark value: see src/kit/tokens';

/**
 * Partial support is ignored by the plugin, so a feature that works only in part there has to be
 * listed by hand. The colour functions are matched by pattern: rgb, rgba, hsl, hsla, lab, lch,
 * oklab and oklch are all caught.
 */
export default {
  plugins: ['stylelint-no-unsupported-browser-features'],
  rules: {
    'plugin/no-unsupported-browser-features': [true, { browsers: ['chrome 87'], ignorePartialSupport: true }],
    // What the table behind the rule above does not know, or takes for partly there.
    'property-disallowed-list': [
      [
        'aspect-ratio',
        'accent-color',
        'translate',
        'scale',
        'rotate',
        'scrollbar-gutter',
        'text-wrap',
        /^container/,
      ],
      { message: (name) => `Chromium 87 lacks "${name}"` },
    ],
    'selector-pseudo-class-disallowed-list': [
      ['has', 'is', 'where', 'modal'],
      { message: (name) => `Chromium 87 lacks "${name}"` },
    ],
    'unit-disallowed-list': [['lh', 'rlh'], { message: (name) => `Chromium 87 lacks "${name}"` }],
    'declaration-property-value-disallowed-list': [
      { '/^overflow/': ['clip'] },
      { message: 'Chromium 87 lacks "overflow: clip"' },
    ],
    'color-no-hex': [true, { message }],
    'color-named': ['never', { message }],
    'function-disallowed-list': [
      [/^(rgb|hsl)a?$/, /^(ok)?(lab|lch)$/, 'hwb', 'color', 'color-mix', 'light-dark'],
      { message },
    ],
  },
  overrides: [
    {
      // Where colours get their names, and the document, which is drawn before there are tokens.
      files: [
        'src/kit/tokens/*.css',
        'src/page/**/*.css',
        'src/**/*-tokens.css',
        'src/components/event-colors/tokens/*.css',
      ],
      rules: { 'color-no-hex': null, 'color-named': null, 'function-disallowed-list': null },
    },
  ],
};
