import { type Tab, toCall } from '../support/bare-browser';

declare global {
  interface Window {
    firstEventPainted: Promise<number>;
  }
}

interface ElementTiming extends PerformanceEntry {
  intersectionRect: DOMRectReadOnly;
}

/** Runs in the page before its own scripts. The browser itself tells when a marked text has reached the screen. */
function watchForTitles(titles: string[]): void {
  const known = new Set(titles);
  const marker = new MutationObserver((changes) => {
    for (const added of changes.flatMap(({ addedNodes }) => [...addedNodes])) {
      const texts = document.createTreeWalker(added, NodeFilter.SHOW_TEXT);
      for (let node: Node | null = added; node; node = texts.nextNode()) {
        if (!known.has(node.nodeValue ?? '')) continue;
        // A text counts for the block that it stands in, which may be the parent of its own element.
        for (const element of [node.parentElement, node.parentElement?.parentElement])
          element?.setAttribute('elementtiming', 'event');
      }
    }
  });
  marker.observe(document, { childList: true, subtree: true });
  window.firstEventPainted = new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error('No event was painted')), 30_000);
    new PerformanceObserver((list) => {
      const shown = (list.getEntries() as ElementTiming[]).find(
        ({ intersectionRect }) => intersectionRect.height,
      );
      if (shown) resolve(shown.startTime);
    }).observe({ type: 'element' });
  });
}

/** From the request for the document until one of these titles is on the screen. */
export async function timeFirstEvent(tab: Tab, url: string, titles: string[]): Promise<number> {
  await tab.send('Page.enable');
  await tab.send('Page.addScriptToEvaluateOnNewDocument', { source: toCall(watchForTitles, titles) });
  await tab.send('Page.navigate', { url });
  return tab.evaluate(() => window.firstEventPainted);
}
