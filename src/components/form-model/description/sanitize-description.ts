import DOMPurify from 'dompurify';
import { writeLines } from './html-lines';

const TEXT_TAGS = 'a b strong i em u s del mark span font sub sup code br'.split(' ');
const BLOCK_TAGS = 'p div h1 h2 h3 h4 h5 h6 ul ol li blockquote pre hr table thead tbody tr th td'.split(' ');

const COLOR = /^(?:[a-z]+|#[\da-f]{3,8}|(?:rgb|hsl)a?\([\d\s.,%/]+\))$/i;
const WORDS = /^[a-z -]+$/;

/** What a style may say, and the values that it may have. Any other might load something: a variable, a picture. */
const STYLE_VALUES: Readonly<Record<string, RegExp>> = {
  color: COLOR,
  'background-color': COLOR,
  'font-size': /^(?:[a-z-]+|\d{0,3}(?:\.\d+)?(?:px|pt|em|rem|%))$/,
  'font-style': WORDS,
  'font-weight': /^(?:[a-z]+|\d{3})$/,
  'text-align': WORDS,
  'text-decoration': WORDS,
};

function keepKnownValues({ style }: HTMLElement): string {
  return Object.entries(STYLE_VALUES)
    .map(([name, allowed]) => [name, style.getPropertyValue(name), allowed] as const)
    .filter(([, value, allowed]) => allowed.test(value))
    .map(([name, value]) => `${name}: ${value};`)
    .join(' ');
}

/** One of its own: the rule for styles is not for the pictures that others clean. */
function createPurifier() {
  const purifier = DOMPurify(window);
  purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
    if (attribute.attrName !== 'style') return;
    attribute.attrValue = element instanceof HTMLElement ? keepKnownValues(element) : '';
    attribute.keepAttr = attribute.attrValue !== '';
  });
  return purifier;
}

let purifier: ReturnType<typeof createPurifier> | undefined;

const MARKS = /(<\/?)(?=(?:b|big|code|em|font|i|nobr|s|small|strike|strong|tt|u)[\s/>])/gi;

/**
 * Closes what was left open. The parser opens such marks again in every later paragraph, and ten kilobytes of that can
 * end the page; elements that it does not know end with what they lie in.
 */
function tidy(html: string): string {
  const { body } = new DOMParser().parseFromString(`<body>${html.replace(MARKS, '$1x-')}`, 'text/html');
  return writeLines(body, BLOCK_TAGS).replace(/(<\/?)x-/g, '$1');
}

/**
 * A description is written by strangers. What is left of it is text and links: it runs nothing, loads nothing and
 * cannot leave its box. Styles are only for a reader that picks from them, as the editor does.
 */
export function sanitizeDescription(html: string, { keepsStyles = false } = {}): string {
  purifier ??= createPurifier();
  return purifier.sanitize(tidy(html), {
    ALLOWED_TAGS: [...TEXT_TAGS, ...BLOCK_TAGS],
    ALLOWED_ATTR: ['href', 'start', 'colspan', 'rowspan', ...(keepsStyles ? ['style'] : [])],
    // The editor marks what is copied out of it with one of these.
    ALLOW_DATA_ATTR: keepsStyles,
    ALLOW_ARIA_ATTR: false,
    // Which addresses may be opened is the link opener's to say; scripts are refused here all the same.
    ALLOW_UNKNOWN_PROTOCOLS: keepsStyles,
  });
}
