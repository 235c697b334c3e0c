import DOMPurify from 'dompurify';

const SHAPES = 'path, circle, ellipse, rect, line, polyline, polygon, text';
/** A backslash can spell "url" in other letters. */
const OUTSIDE_REFERENCE = /url\(\s*(?!['"]?#)|\\/i;

function leadsOutside({ localName, value }: Attr): boolean {
  return localName === 'href' ? !value.startsWith('#') : OUTSIDE_REFERENCE.test(value);
}

/** A drawing from a server as an element that runs nothing and loads nothing; null when nothing is left to see. */
export function cleanSvg(markup: string): SVGSVGElement | null {
  const cleaned = DOMPurify.sanitize(markup, {
    USE_PROFILES: { svg: true },
    // A style sheet or a class would reach into the page around the drawing.
    FORBID_TAGS: ['style', 'image', 'a'],
    FORBID_ATTR: ['style', 'class'],
    RETURN_DOM_FRAGMENT: true,
  });
  const svg = cleaned?.querySelector('svg');
  if (!svg?.querySelector(SHAPES)) return null;

  for (const element of [svg, ...svg.querySelectorAll('*')]) {
    for (const attribute of [...element.attributes].filter(leadsOutside))
      element.removeAttributeNode(attribute);
  }
  return svg;
}
