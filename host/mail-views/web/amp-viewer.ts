/*
 * Shows a letter by writing its markup into the frame's srcdoc, and reports back through the
 * handlers given to on. The order of calls matters: setup has to change the sandbox before the
 * frame loads, and setTheme counts only for letters loaded after it.
 */
import type { AmpViewer, AmpViewerEvents, AmpViewerOptions } from '@/standalone/host-pages/amp-letter';

/** In place of the app's AMP library: it shows the letter as plain markup, with no script of the letter's. */
export function createAmpViewer({ iframe }: AmpViewerOptions): AmpViewer {
  const handlers: Partial<AmpViewerEvents> = {};
  let isDark = false;

  function onClick(event: MouseEvent): void {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    // Passes the href as written in the letter; the link's own href property would be resolved
    // against the frame's address.
    handlers.navigate?.({ href: link.getAttribute('href') ?? '' });
  }

  return {
    on: (name, handler) => {
      handlers[name] = handler;
    },
    // Without this the frame's document has a foreign origin, contentDocument is null and no click
    // is heard.
    setup: () => iframe?.sandbox.add('allow-same-origin'),
    setTheme: (dark) => {
      isDark = dark;
    },
    loadLetter({ content }) {
      if (!iframe || !content) {
        handlers.error?.({ code: 'INVALID_AMP' });
        return;
      }
      const [text, background] = isDark ? ['#eceef2', '#19191a'] : ['#1a1d23', '#ffffff'];
      document.documentElement.style.background = background;
      // The listener is added before srcdoc is set, so the load that reports ready cannot be
      // missed.
      iframe.addEventListener('load', () => {
        iframe.contentDocument?.addEventListener('click', onClick);
        handlers.ready?.();
      });
      const look = `margin: 0; font: 16px/1.45 Roboto, sans-serif; color: ${text}; background: ${background}`;
      const font = '@font-face { font-family: Roboto; src: url("/host/fonts/roboto/Regular.woff2") }';
      iframe.srcdoc = `<style>${font} a { color: ${isDark ? '#93b4ff' : '#2558c4'} }</style><body style="${look}">${content}`;
    },
  };
}
