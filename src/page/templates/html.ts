type Attributes = Record<string, string | boolean | undefined>;

/** A part of a document, or what a condition left in its place. */
export type Markup = string | false | null | undefined;

const voidElements = new Set(['img', 'link', 'meta']);

export function parvoHtmlEncode(text: string): string {
  return text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&#34;')
    .replaceAll("'", '&#39;');
}

/** An element with escaped attributes. The content is HTML already and goes in as it is. */
export function element(name: string, attributes: Attributes = {}, content = ''): string {
  let tag = name;
  for (const [key, value] of Object.entries(attributes)) {
    if (value === true) tag += ` ${key}`;
    else if (typeof value === 'string') tag += ` ${key}="${parvoHtmlEncode(value)}"`;
  }
  return voidElements.has(name) ? `<${tag}>` : `<${tag}>${content}</${name}>`;
}

/** Colours and addresses in a style sheet come from settings: none of them may close the element or open a comment. */
export function escapeCss(css: string): string {
  return css.replace(/<(?=[/!])/g, '\\3c ');
}

export function styleElement(attributes: Attributes, css: string): string {
  return element('style', attributes, escapeCss(css));
}

export function lines(...parts: Markup[]): string {
  return parts.filter(Boolean).join('\n');
}

interface DocumentParts {
  attributes?: Attributes;
  head: string;
  bodyAttributes?: Attributes;
  body?: string;
}

export function htmlDocument({ attributes, head, bodyAttributes, body }: DocumentParts): string {
  const block = (content: string) => `\n${content}\n`;
  const content = lines(
    element('head', {}, block(head)),
    body !== undefined && element('body', bodyAttributes, block(body)),
  );
  return `<!DOCTYPE html>\n${element('html', attributes, block(content))}\n`;
}
