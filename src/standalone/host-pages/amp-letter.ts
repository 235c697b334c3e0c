// Shows the AMP version of a letter through the viewer that comes with the app.
import { isSafeToOpen } from './is-safe-to-open';
import { toFailureText } from './to-failure-text';

export interface AmpViewerOptions {
  iframeSrc: string;
  cdnHost: string;
  proxyHost: string;
  debug: boolean;
  timeout: number;
  /**
   * Null when the page has no `#amp-content` element, as querySelector then finds nothing.
   */
  iframe: HTMLIFrameElement | null;
}

export interface AmpViewerEvents {
  error: (error: unknown) => void;
  ready: () => void;
  navigate: (link: { href: string }) => void;
}

export interface AmpViewer {
  /**
   * The name decides what the handler receives: one for 'navigate' gets an object with `href`, one
   * for 'ready' gets nothing.
   */
  on<Name extends keyof AmpViewerEvents>(name: Name, handler: AmpViewerEvents[Name]): void;
  setup(): void;
  setTheme(isDark: boolean): void;
  loadLetter(letter: { content: string; fromEmail: string; toEmail: string }): void;
}

/**
 * Both bridges are globals that must exist before this module runs, since it reads AmpBridge as it
 * loads. The methods that return the letter and its settings do so synchronously.
 */
declare global {
  interface Window {
    '@iframe/amp-viewer': { createAmpViewer(options: AmpViewerOptions): AmpViewer };
  }
  var AmpBridge: Record<
    'getLogTag' | 'getIFrameSrc' | 'getCdnHost' | 'getProxyHost' | 'getAmpBody' | 'getFrom' | 'getTo',
    () => string
  > & { isDebug(): boolean; isDarkThemeEnabled(): boolean; getTimeout(): number; onContentLoaded(): void };
  var KorvaloWebviewInterface: Record<'log' | 'error', (tag: string, message: string) => void>;
}

const tag = AmpBridge.getLogTag();

/**
 * The interface is looked up inside the try, so a missing global is swallowed just like a call
 * that throws.
 */
function write(level: 'log' | 'error', message: string): void {
  try {
    KorvaloWebviewInterface[level](tag, message);
  } catch {
    // A letter is shown without its log too.
  }
}

const logDebug = (message: string) => write('log', message);
const logError = (message: string) => write('error', message);

logDebug('Creating AMP viewer...');
const viewer = window['@iframe/amp-viewer'].createAmpViewer({
  iframeSrc: AmpBridge.getIFrameSrc(),
  cdnHost: AmpBridge.getCdnHost(),
  proxyHost: AmpBridge.getProxyHost(),
  debug: AmpBridge.isDebug(),
  timeout: AmpBridge.getTimeout(),
  iframe: document.querySelector<HTMLIFrameElement>('#amp-content'),
});

logDebug('Creating OK! Adding callbacks...');
// The handlers are attached before `setup` and `loadLetter`, so that an event raised during either
// finds its listener.
viewer.on('error', (error) => {
  const text = `Error! ${toFailureText(error)}`;
  // biome-ignore lint/suspicious/noConsole: the native side reads the web view's console
  console.error(text);
  logError(text);
});
// The host hears that the content is loaded only from this event, not when `loadLetter` returns.
viewer.on('ready', () => {
  logDebug('Viewer is ready!');
  AmpBridge.onContentLoaded();
});
// A link moves the whole page, not the frame, and only once isSafeToOpen has accepted it against
// the current address; a refused one is logged and the letter stays.
viewer.on('navigate', ({ href }) => {
  logDebug(`Clicked on ${href}`);
  if (isSafeToOpen(href, location.href)) location.href = href;
  else logError(`Refused to open ${href}`);
});

logDebug('Adding callbacks OK! Setting up AMP viewer...');
viewer.setup();

logDebug('Setting up OK! Setting theme...');
/**
 * Asked once: a theme switched while the letter is open does not reach the viewer from here.
 */
const isDark = AmpBridge.isDarkThemeEnabled();
viewer.setTheme(isDark);

logDebug(`Setting theme OK! Is theme dark: ${isDark}. Loading letter....`);
// Comes last, so the letter is handed over when the viewer is set up and already has its theme.
viewer.loadLetter({
  content: AmpBridge.getAmpBody(),
  fromEmail: AmpBridge.getFrom(),
  toEmail: AmpBridge.getTo(),
});
