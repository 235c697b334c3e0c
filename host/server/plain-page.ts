import { html, raw } from 'hono/html';

/** A small page of another service. The styles are our own text and go in as they are. */
export function renderPlainPage(title: string, styles: string, content: unknown) {
  return html`<!doctype html>
    <html lang="ru">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <style>${raw(styles)}</style>
      ${content}
    </html>`;
}
