import type { ServerSidePropsContext } from '../context';

/** The front server writes the request's id in its place, and the same into the policy. */
const nonceDirective = "<!--# echo var='request_id' -->";
const nonceError = 'error_getting_nonce';

function getNonceFromHeader({ req }: ServerSidePropsContext): string | null {
  return req.headers['x-parvo-csp-nonce'] ?? null;
}

export function getNonce(context: ServerSidePropsContext, mode = 'ssi'): { nonce: string; error?: string } {
  if (mode === 'ssi') return { nonce: nonceDirective };
  const nonce = getNonceFromHeader(context);
  return nonce ? { nonce } : { nonce: mode === 'header' ? nonceError : nonceDirective, error: nonceError };
}

/** A comment, or a start tag with its name and its attributes. */
const markup = /<!--[\s\S]*?-->|<([a-z][^\s/>]*)((?:"[^"]*"|'[^']*'|[^"'>])*)>/gi;
const attribute = /([^\s=/]+)(?:\s*=\s*(?:"[^"]*"|'[^']*'|\S+))?/g;
/** What stands in these is text, whatever it looks like. */
const textElements = new Set(['script', 'style', 'title', 'textarea']);

/** Lets the document's own scripts and styles pass the content security policy. All else stays as it is written. */
export function injectSecurityHtmlAttrs(html: string, nonce: string): string {
  const tags = new RegExp(markup);
  let result = '';
  let copied = 0;
  for (let tag = tags.exec(html); tag; tag = tags.exec(html)) {
    const name = tag[1]?.toLowerCase() ?? '';
    if (name === 'script' || name === 'style' || name === 'link') {
      result += `${html.slice(copied, tag.index)}<${name} ${secure(name, tag[2] ?? '', nonce)}>`;
      copied = tags.lastIndex;
    }
    if (!textElements.has(name)) continue;
    const end = new RegExp(`</${name}[\\s/>]`, 'gi');
    end.lastIndex = tags.lastIndex;
    tags.lastIndex = end.exec(html)?.index ?? html.length;
  }
  return result + html.slice(copied);
}

function secure(tagName: string, attributesText: string, nonce: string): string {
  const attributes = new Map(
    [...attributesText.matchAll(attribute)].map(([text, name = '']) => [name.toLowerCase(), text]),
  );
  // Only the quote is escaped: the front server must still find its directive.
  attributes.set('nonce', `nonce="${nonce.replaceAll('"', '&#34;')}"`);
  if (attributes.has('data-nocrossorigin')) attributes.delete('crossorigin');
  else if (tagName !== 'style') attributes.set('crossorigin', 'crossorigin="anonymous"');
  return [...attributes.values()].join(' ');
}
