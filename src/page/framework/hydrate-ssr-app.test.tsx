/*
 * Tests how hydrateSsrApp starts a page from a document's root and its embedded data. Each test
 * writes a body, runs the start inside act and looks at the DOM, the console and appReady, which
 * is called only when a start fails.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { PageModule } from './routes';

const appReady = vi.fn();

beforeEach(() => {
  // Makes the import in start load the module anew, so no state of an earlier test carries over.
  vi.resetModules();
  appReady.mockReset();
  vi.stubGlobal('coreKeeper', { appReady });
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => vi.unstubAllGlobals());

/**
 * Shows which properties have reached it: the error's message if there is one, else the greeting.
 */
function Greeting({ name, error }: { name?: string; error?: Error }) {
  return <p>{error?.message ?? `Hello, ${name}`}</p>;
}

/**
 * Null stands for an address without a route. The matcher is a mere filler, as findRoute is
 * replaced here and never reads it.
 */
async function start(body: string, page: PageModule | null = { default: Greeting }): Promise<void> {
  document.body.innerHTML = body;
  const { hydrateSsrApp } = await import('./hydrate-ssr-app');
  const route = { pattern: '/', matcher: { regexp: /^/, params: [] }, ctrl: page ?? {}, priority: 0 };
  await act(async () => hydrateSsrApp({ findRoute: () => page && { route, params: {}, pathname: '/' } }));
}

const data = (json: string) => `<script type="application/json" id="__SSR_DATA__">${json}</script>`;
const root = '<div id="__ROOT__"></div>';

it('draws the page into the empty root of a packaged document', async () => {
  await start(root + data('{"props":{"name":"Anna"}}'));
  expect(document.getElementById('__ROOT__')?.innerHTML).toBe('<p>Hello, Anna</p>');
  expect(appReady).not.toHaveBeenCalled();
  expect(console.error).not.toHaveBeenCalled();
});

it('takes over what a server has drawn', async () => {
  // Not awaited yet: start sets the body before its first await, so the server's paragraph can be
  // picked up before React touches it.
  const starting = start(`<div id="__ROOT__"><p>Hello, Anna</p></div>${data('{"props":{"name":"Anna"}}')}`);
  const drawn = document.querySelector('p');
  await starting;
  // The very same node, not just equal markup: React has adopted it rather than drawn a new one.
  expect(document.querySelector('p')).toBe(drawn);
  expect(console.error).not.toHaveBeenCalled();
});

// Missing properties do not count as a failed start: the page is drawn with an error among its
// properties, and appReady stays silent.
it('hands the page an error in place of missing properties', async () => {
  await start(root + data('{}'));
  expect(document.getElementById('__ROOT__')?.textContent).toBe('SSR Data.props is undefined');
  expect(appReady).not.toHaveBeenCalled();
});

// Undefined as the page lets the default Greeting apply, while null takes the route away. A string
// message has to be contained in the error's text, a pattern has to match it.
it.each([
  ['no root', data('{"props":{}}'), undefined, '#__ROOT__ element not found'],
  ['no page for the address', root + data('{"props":{}}'), null, /^SSR Route not found: /],
  ['no data', root, undefined, "SSR Data element '#__SSR_DATA__' is not found"],
])('reports a start with %s', async (_name, body, page, message) => {
  await start(body, page);
  expect(appReady).toHaveBeenCalledOnce();
  expect(appReady.mock.calls[0]?.[0].message).toMatch(message);
});
