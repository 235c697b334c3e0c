declare const $FONT: { family: string; url: string; weight: string };

if ('fonts' in document && typeof FontFace === 'function') {
  const { family, url, weight } = $FONT;
  const face = new FontFace(family, `url(${url})`, { style: 'normal', weight, display: 'fallback' });
  document.fonts.add(face);
  // A font that cannot be had is no fault of the page: the next one of the family's list is shown.
  face.load().catch(() => undefined);
}
