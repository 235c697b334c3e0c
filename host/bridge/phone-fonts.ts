const weights = { 400: 'Regular', 500: 'Medium', 700: 'Bold' };

/** An Android phone has this typeface; the machine on somebody's desk may not. */
export function installPhoneFonts(): void {
  for (const [weight, name] of Object.entries(weights)) {
    document.fonts.add(new FontFace('Roboto', `url("/host/fonts/roboto/${name}.woff2")`, { weight }));
  }
}
