const weights = { 400: 'Regular', 500: 'Medium', 700: 'Bold' };

/** Not the digits and signs that an emoji may begin with: as text they are Roboto's. */
const emojiRange =
  'U+200D, U+203C, U+2049, U+20E3, U+2139, U+2194-21AA, U+231A-23FA, U+25AA-27BF, U+2934-2B55, U+FE0F, U+1F000-1FAFF, U+E0020-E007F';

/** Mixed with a second face, all texts take longer to lay out, which on a phone they do not. */
const emojiDelayMs = 2000;

/** An Android phone has these typefaces; the machine on somebody's desk may not. */
export function installPhoneFonts(): void {
  for (const [weight, name] of Object.entries(weights)) {
    const face = new FontFace('Roboto', `url("/host/fonts/roboto/${name}.woff2")`, { weight });
    document.fonts.add(face);
    // A phone has it from the start. Fetched for the first text, it would have that laid out twice.
    face.load().catch(() => undefined);
  }
  window.addEventListener('load', () => setTimeout(installEmojis, emojiDelayMs));
}

function installEmojis(): void {
  // A browser mixes only faces of one weight. Each is fetched for its first emoji, and no text waits for it.
  for (const weight of Object.keys(weights)) {
    const settings = { weight, unicodeRange: emojiRange, display: 'swap' } as const;
    document.fonts.add(new FontFace('Roboto', 'url("/host/fonts/emoji.woff2")', settings));
  }
}
