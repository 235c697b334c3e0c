/*
 * Opens a survey's page in a sandboxed iframe and lets messages from that page drive it. `open`
 * builds the address, styles the frame, attaches it and starts listening; the messages then make
 * it visible, slide it in, resize it or close it. Timers cover a page that never reports its
 * survey as loaded and the pause after a submission. Options and the current frame are the shared
 * state, and a loader has at most one frame at a time.
 */
import { surveyHost } from '@/config/default-addresses';
import { isNumber, isObject } from '@/foundation/guards';
import { formatMessage } from '@/foundation/messages';
import { feedbackLogger } from '../feedback-logger';
import { messages } from '../messages';
import { type FeedbackMessage, FeedbackMessageChannel } from './feedback-message-channel';
import type { FrameLoaderOptions } from './frame-options';
import { getCardStyles, getSlideStyles } from './frame-styles';

/**
 * After this long the frame slides in even without a "surveyLoaded" message.
 */
const FULL_LOAD_TIMEOUT_MS = 10000;
const SUCCESS_HIDE_TIMEOUT_MS = 4000;
/** A survey service on the developer's machine. */
const LOCAL_ORIGIN = /^http:\/\/localhost(?::\d+)?$/;

/**
 * Without "allow-same-origin" the page would get an opaque origin, and the channel's origin check
 * would turn down its messages.
 */
const FRAME_RIGHTS =
  'allow-scripts allow-same-origin allow-forms allow-popups allow-popups-to-escape-sandbox';

const logger = feedbackLogger.get('FrameLoader');

/** The frame in which a survey's page is shown. That page says when it is ready, how large it is and when it ends. */
export class FrameLoader {
  private iframe: HTMLIFrameElement | undefined;
  private channel: FeedbackMessageChannel | undefined;
  private fullLoadTimeout: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly surveyId: number,
    private options: FrameLoaderOptions = {},
  ) {}

  open(): void {
    // A second call while a frame is open changes nothing.
    if (this.iframe) return;
    const { isMobile, styles = {}, testId = 'csat', rootElement = document.body } = this.options;
    const src = this.createSrc();
    const iframe = document.createElement('iframe');
    // Set before the styles, because `setStyles` and `laterIfStillOpen` work on this field.
    this.iframe = iframe;
    // Its links open windows of their own: none may lead the calendar's page away.
    iframe.setAttribute('sandbox', FRAME_RIGHTS);
    iframe.src = src;
    iframe.title = formatMessage(messages.frameTitle);
    iframe.dataset.testId = testId;
    Object.assign(iframe.style, getCardStyles(isMobile));
    this.setAnimationStyles();
    for (const [name, value] of Object.entries(styles)) {
      // These come last and so override the card and slide styles. Empty values are passed over,
      // but 0 is a real value and is kept.
      if (value || value === 0) Reflect.set(iframe.style, name, value);
    }

    logger.warn(`Загружаем опрос. Add survey iframe with host: ${src}`);
    rootElement.append(iframe);
    // An iframe has no `contentWindow` until it is in the document, so listening comes after the
    // append.
    if (iframe.contentWindow) this.listenTo(iframe.contentWindow);
  }

  /**
   * Calls `onClose` even when no frame is open. Timers may still be running; they find another
   * frame or none and do nothing.
   */
  close(): void {
    this.channel?.clearActionHandlers();
    this.channel = undefined;
    this.iframe?.remove();
    this.iframe = undefined;
    this.options.onClose?.();
  }

  /**
   * Kept in the options for the next `open`, and sent to the page if one is open now.
   */
  setDarkTheme(darkTheme: boolean): void {
    this.options = { ...this.options, darkTheme };
    this.channel?.send('setTheme', { darkMode: darkTheme });
  }

  setSize(width: number, height: number): void {
    this.setStyles({ width: `${width}px`, height: `${height}px` });
  }

  getFrameOrigin(): string {
    const host = this.options.domain || surveyHost;
    return LOCAL_ORIGIN.test(host) ? host : `https://${host}`;
  }

  createSrc(): string {
    const { darkTheme, email, clientId, project, internal, theme, locale, isMobile } = this.options;
    const query = new URLSearchParams({
      id: String(this.surveyId),
      mode: 'popup',
      type: 'csat',
      origin: window.location.origin,
      darkTheme: darkTheme ? '1' : '0',
      csatV2: '1',
    });
    // Left out of the address when empty or false, unlike `darkTheme`, which is sent as "1" or "0"
    // either way.
    const optional = {
      email,
      clientId,
      project,
      internal: internal && '1',
      theme,
      locale,
      mobile: isMobile && '1',
    };
    for (const [name, value] of Object.entries(optional)) {
      if (value) query.append(name, value);
    }
    return `${this.getFrameOrigin()}/feedback/nps?${query.toString()}`;
  }

  private listenTo(frameWindow: Window): void {
    const channel = new FeedbackMessageChannel(frameWindow, this.getFrameOrigin());
    channel.addActionHandler('close', () => this.handleCloseMessage());
    channel.addActionHandler('setSize', (message) => this.handleSetSizeMessage(message));
    channel.addActionHandler('appLoaded', () => this.handleAppLoadedMessage());
    channel.addActionHandler('submit', () => this.handleSubmitMessage());
    channel.addActionHandler('surveyLoaded', () => this.handleSurveyLoaded());
    this.channel = channel;
  }

  private setAnimationStyles(): void {
    // Left undefined, the animation runs with its defaults; `null` turns it off, and then no
    // fallback timer is needed.
    const { animation = {} } = this.options;
    if (!animation) return;
    this.setStyles(getSlideStyles(animation));
    this.fullLoadTimeout = this.laterIfStillOpen(() => this.handleSurveyLoaded(), FULL_LOAD_TIMEOUT_MS);
  }

  private hideIframe(): void {
    this.setStyles({ visibility: 'hidden' });
  }

  private handleCloseMessage(): void {
    this.close();
  }

  private handleSetSizeMessage({ params }: FeedbackMessage): void {
    // Sizes that are missing or not numbers leave the frame as it is.
    if (isObject(params) && isNumber(params.width) && isNumber(params.height))
      this.setSize(params.width, params.height);
  }

  private handleAppLoadedMessage(): void {
    this.setStyles({ visibility: 'visible' });
  }

  /**
   * Reached by message or by the fallback timer, whichever comes first. Clearing the timer keeps
   * it from running a second time.
   */
  private handleSurveyLoaded(): void {
    if (this.options.animation === null) return;
    clearTimeout(this.fullLoadTimeout);
    this.fullLoadTimeout = undefined;
    this.setStyles({ transform: 'translate(0)' });
  }

  private handleSubmitMessage(): void {
    // Undefined means 4000 ms, while 0 leaves the frame open after a submission until something
    // else closes it.
    const { successHideTimeout = SUCCESS_HIDE_TIMEOUT_MS, forTestHideAfterSuccessHideTimeout } = this.options;
    if (!successHideTimeout) return;
    this.laterIfStillOpen(() => {
      // With the test option set, the hidden frame stays in the document for that much longer
      // before it is closed.
      this.hideIframe();
      if (forTestHideAfterSuccessHideTimeout)
        this.laterIfStillOpen(() => this.close(), forTestHideAfterSuccessHideTimeout);
      else this.close();
    }, successHideTimeout);
  }

  /** By then the frame may be gone, and even another one open in its place. */
  private laterIfStillOpen(step: () => void, delayMs: number): ReturnType<typeof setTimeout> {
    // If this frame closes after 2 s and another opens, a step due at 4 s sees a different element
    // and does nothing.
    const { iframe } = this;
    return setTimeout(() => {
      if (this.iframe === iframe) step();
    }, delayMs);
  }

  private setStyles(styles: Partial<CSSStyleDeclaration>): void {
    // Does nothing once the frame is closed.
    if (this.iframe) Object.assign(this.iframe.style, styles);
  }
}
