/*
 * Builds the whole HTML document that the small neighbour pages share. The caller gives a title, a
 * body made with the html helper and, if needed, a script and a theme. The helper escapes the
 * title, while the body passes as the markup it already is.
 */
import { html, raw } from 'hono/html';

interface Page {
  title: string;
  body: ReturnType<typeof html>;
  /** Our own text, never anything of the request. */
  script?: string;
  isDark?: boolean;
}

/**
 * The rule for hidden elements needs its "important": the grid display of .stack would otherwise
 * show them. A page may override the colour variables in a style element of its own, as that comes
 * later in the document.
 */
const styles = `
  @font-face { font-family: Roboto; font-weight: 400; src: url("/host/fonts/roboto/Regular.woff2") }
  @font-face { font-family: Roboto; font-weight: 500 600; src: url("/host/fonts/roboto/Medium.woff2") }
  :root { --paper: #fff; --ink: #1a1d23; --quiet: #646b78; --fill: #f0f2f5; --accent: #2f6de0; color-scheme: light }
  .dark { --paper: #232427; --ink: #e9ebef; --quiet: #a0a6b1; --fill: #34363b; color-scheme: dark }
  * { box-sizing: border-box }
  [hidden] { display: none !important }
  body { margin: 0; background: var(--paper); color: var(--ink); font: 16px/22px Roboto, system-ui, sans-serif }
  main, .stack { display: grid; gap: 12px }
  .sheet { max-width: 480px; margin: 0 auto; padding: 20px 16px }
  h1 { margin: 0; font-size: 19px; line-height: 24px; font-weight: 600 }
  p, dl, dd { margin: 0 }
  dl { display: grid; gap: 2px; overflow-wrap: anywhere }
  dd { margin-bottom: 10px }
  dt, .quiet { color: var(--quiet); font-size: 14px; line-height: 20px }
  button, textarea { min-height: 44px; padding: 11px 16px; border: 0; border-radius: 12px; background: var(--fill); color: inherit; font: inherit }
  button { font-weight: 500; cursor: pointer }
  button:disabled { opacity: 0.45 }
  textarea { resize: none }
  .main, [aria-pressed="true"] { background: var(--accent); color: #fff }
`;

/** A small page of a neighbouring service. The class "dark" on its root turns it dark. */
export function renderPage({ title, body, script = '', isDark }: Page) {
  // Styles and script go in raw because the browser does not decode entities inside those
  // elements, so escaped quotes would break them. For the same reason a script must not contain
  // its own closing tag. As a module it runs after the document is parsed and keeps its names off
  // the window.
  return html`<!doctype html>
    <html lang="ru" class="${isDark ? 'dark' : ''}">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <style>${raw(styles)}</style>
      <body>${body}<script type="module">${raw(script)}</script></body>
    </html>`;
}
