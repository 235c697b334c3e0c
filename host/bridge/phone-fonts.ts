const weights = { 400: 'Regular', 500: 'Medium', 700: 'Bold' };

/** An Android phone has this typeface; the machine on somebody's desk may not. */
export function installPhoneFonts(): void {
  for (const [weight, name] of Object.entries(weights)) {
    const face = new FontFace('Roboto', `url("/host/fonts/roboto/${name}.woff2")`, { weight });
    document.fonts.add(face);
    // A phone has it from the start. Fetched for the first text, it would have that laid out twice.
    face.load().catch(() => undefined);
  }
}
