import { element, styleElement } from './html';
import loadFont from './inline/appearance/load-font.ts?inline-script';
import { fillScript } from './inline-scripts';

export interface FontDescription {
  name: string;
  baseUrl: string;
  /** What else the family offers. A document asks for the plain weights alone. */
  hasVariative?: boolean;
  hasItalic?: boolean;
  /** The word in the file names for each weight, such as "Regular" for 400. */
  weights: Record<number, string>;
  /** Loaded at once, in this order; the others when a text needs them. */
  prefetchedWeights: number[];
}

export function getFont({ name, baseUrl, weights, prefetchedWeights }: FontDescription): string {
  const getUrl = (folder: string, weight: number | string, extension: string) =>
    `${baseUrl}/${name}/${folder}/${name}${weights[Number(weight)]}.${extension}`;
  const faces = Object.keys(weights).map(
    (weight) =>
      `@font-face{font-family:"${name}";font-weight:${weight};font-style:normal;font-display:fallback;` +
      `src:url(${getUrl('WOFF2', weight, 'woff2')}) format("woff2"),` +
      `url(${getUrl('WOFF', weight, 'woff')}) format("woff")}`,
  );
  const loaders = prefetchedWeights.map((weight) => {
    const font = { family: name, url: getUrl('WOFF2', weight, 'woff2'), weight: String(weight) };
    return element('script', {}, fillScript(loadFont, { $FONT: font }));
  });
  return styleElement({}, faces.join('')) + loaders.join('');
}
