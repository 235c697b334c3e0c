type Attributes = Record<string, string | boolean | undefined>;

const voidElements = new Set(['link', 'meta']);

export function escapeHtml(text: string): string {
  return text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replaceAll('"', '&quot;');
}

/** An element with escaped attributes. The content is HTML already and goes in as it is. */
export function element(name: string, attributes: Attributes = {}, content = ''): string {
  let tag = name;
  for (const [key, value] of Object.entries(attributes)) {
    if (value === true) tag += ` ${key}`;
    else if (typeof value === 'string') tag += ` ${key}="${escapeHtml(value)}"`;
  }
  return voidElements.has(name) ? `<${tag}>` : `<${tag}>${content}</${name}>`;
}
