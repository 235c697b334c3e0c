import { toIsoDate } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import type { HostView, PhoneOfViews, ViewMessage } from '../bridge/host-view';
import { readPopupAddress } from '../bridge/popup-address';
import { getSessionKeys } from '../server/remote-keys';
import { describeAddress } from './describe-address';
import { type DialogButton, parseDialog } from './dialog-text';
import { MessageLog } from './message-log';
import { readFaults, readSettings } from './panel/control';
import { isOutage } from './panel/usual-faults';
import { createWebView, getTopView, PhoneStore, type Theme, type WebView } from './phone-state';
import { readViewAddress, type ShownView } from './read-view-address';
import { saveFile } from './save-file';
import { passTapsOn } from './second-taps';
import { parseToolbarLayout, type ToolbarAction } from './toolbar-layout';

const toastMs = 4000;
/** Without an answer to the back button no screen could close anything. A busy form must not be taken for that. */
const backAnswerMs = 2000;

/** What the native mail app does with the page's messages and with a person's taps. */
export class NativeApp implements PhoneOfViews {
  readonly store: PhoneStore;
  readonly messages = new MessageLog();
  private nextId = 1;
  private backTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(theme: Theme) {
    this.store = new PhoneStore(theme);
    this.store.subscribe(() => this.tellVisibility());
  }

  startDocument(view: string): void {
    this.store.changeView(view, { isReady: false, isLoading: true, error: null });
    const frame = getFrame(view);
    if (frame) passTapsOn(frame);
    // Without the server the document itself fails, and says so.
    Promise.all([this.checkNetwork(), this.readKeys(view)]).catch(noop);
  }

  /** A page of another service has no bridge over which to say that it is there. */
  finishDocument(view: string): void {
    if (!this.getHostView(view))
      this.store.changeView(view, { isReady: false, isLoading: false, layout: null });
  }

  private async readKeys(view: string): Promise<void> {
    const keys = getSessionKeys(await readSettings(), window.location.origin);
    this.store.changeView(view, {
      hasWeek: String(keys['enabled-touch-view-modes']).includes('week'),
      hasPopups: keys['open-in-new-webview-enabled'] !== false,
    });
  }

  takeMessage(view: string, message: ViewMessage): void {
    this.messages.add(view, message);
    if (message.direction === 'out') this.actions[message.name]?.(view, message.args[0], message.args[1]);
  }

  private readonly actions: Record<string, (view: string, first: unknown, second: unknown) => void> = {
    onAppLoaded: (view) => this.store.changeView(view, { isReady: true }),
    HideSpinner: (view) => this.store.changeView(view, { isLoading: false }),
    ShowSpinner: (view) => this.store.changeView(view, { isLoading: true }),
    onErrorOccurred: (view, title, text) =>
      this.store.changeView(view, { error: { title: String(title), text: String(text ?? '') } }),
    onLayoutChange: (view, text) => {
      const layout = parseToolbarLayout(text);
      if (layout) this.store.changeView(view, { layout, shownDate: null });
    },
    onDateChanged: (view, shownDate) => this.store.changeView(view, { shownDate: Number(shownDate) }),
    onBackPressed: (view, mayLeave) => {
      clearTimeout(this.backTimer);
      if (mayLeave === true) this.leave(view);
    },
    OpenPopup: (_view, address) => this.openPopup(String(address)),
    ClosePopup: (view) => this.closePopup(view),
    onShowDialog: (view, text) => this.showDialog(view, text),
    onHapticFeedback: (_view, text) => this.showHaptic(String(text)),
    onOpenDeeplink: (_view, link) => this.openDeeplink(String(link)),
    'window.open': (_view, address) => {
      // The browser opens the web's addresses by itself.
      if (!/^(https?|about|blob|data):/.test(String(address))) this.openOutside(String(address));
    },
    AttachmentsOpen: (_view, request) => {
      const { fileName } = readFileIntent(request);
      this.store.change({ outside: { title: fileName, address: `file:///attachments/${fileName}` } });
    },
    AttachmentsExport: (view, request) => {
      this.showToast(view, `Файл сохранён: ${readFileIntent(request).fileName}`);
    },
    DownloadFile: (view, file) => void this.download(view, file),
  };

  /** Runs what the page named for a tap on something native. */
  run(view: string, action: ToolbarAction | undefined): void {
    if (!action) return;
    if (action.type === 'method') this.getHostView(view)?.callRouter(action.value);
    else if (action.type === 'uri_fragment') this.steer(view, action.value);
    else this.openDeeplink(action.value);
  }

  /** Writes the fragment of the page's address, which the page follows. */
  steer(view: string, fragment: string): void {
    const frame = getFrame(view);
    if (frame) frame.location.hash = fragment;
  }

  pickDate(view: string, day: Date): void {
    this.store.change({ openPart: null });
    // Noon belongs to the same day in nearly every time zone that the calendar may be set to.
    const noon = new Date(day.getFullYear(), day.getMonth(), day.getDate(), 12);
    this.getHostView(view)?.callRouter('SetSelectedDate', Math.round(noon.getTime() / 1000));
  }

  getShownView(view: string): ShownView | undefined {
    return readViewAddress(this.getAddress(view));
  }

  /** On the day that is shown. Its hour is for the page to propose, which knows the account's clock. */
  createEvent({ id, hasPopups }: WebView): void {
    const day = this.getShownView(id)?.day;
    const path = day ? `/create?from=${toIsoDate(day)}` : '/create';
    // A form closes a web view of its own only where the page opens such, too.
    if (hasPopups) this.openPopup(path);
    else this.steer(id, path);
  }

  showWeek(view: string): void {
    const day = this.getShownView(view)?.day ?? new Date();
    this.steer(view, `/week/${day.getFullYear()}/${day.getMonth() + 1}/${day.getDate()}`);
  }

  isOnline(): boolean {
    return this.store.get().isOnline;
  }

  /** Follows the server's faults. */
  async checkNetwork(): Promise<void> {
    const isOnline = !(await readFaults()).some(isOutage);
    if (isOnline === this.isOnline()) return;
    // As on coming back from the phone's settings: a page that is shown again tries the network at once.
    for (const { id } of this.store.get().views) this.getHostView(id)?.setHidden(true);
    this.store.change({ isOnline });
  }

  answerAlert(button: DialogButton | undefined): void {
    const { alert } = this.store.get();
    this.store.change({ alert: null });
    if (alert) this.run(alert.view, button?.action);
  }

  /** The back button closes what is open in the app itself; everything else is the page's to decide. */
  pressBack(): void {
    const state = this.store.get();
    const view = getTopView(state);
    // It is no answer: the "cancel" of the question about a draft throws the form away.
    if (state.alert) this.answerAlert(undefined);
    else if (state.openPart) this.store.change({ openPart: null });
    else if (state.outside) this.store.change({ outside: null });
    else if (view) this.goBack(view);
    else this.store.change({ mailView: null });
  }

  goBack({ id, isReady, error }: WebView): void {
    clearTimeout(this.backTimer);
    if (!isReady || error) {
      this.leave(id);
      return;
    }
    this.backTimer = setTimeout(() => this.leave(id), backAnswerMs);
    this.deliver(id, 'BackPressed');
  }

  openTab(tab: 'mail' | 'calendar'): void {
    if (tab === 'calendar' && this.store.get().tab === 'calendar') this.deliver('calendar', 'TabPressed');
    this.store.change({ tab, openPart: null, outside: null });
  }

  reload(view: string): void {
    const frame = findFrame(view);
    if (frame?.contentDocument) frame.contentWindow?.location.reload();
    // Back to the calendar from a page of somebody else.
    else if (frame) frame.src = this.store.get().views.find(({ id }) => id === view)?.path ?? '/';
  }

  setTheme(theme: Theme): void {
    this.store.change({ theme });
    for (const { id } of this.store.get().views) this.deliver(id, 'SetTheme', theme);
  }

  deliver(view: string, type: string, payload?: unknown): void {
    this.getHostView(view)?.deliver(type, payload);
  }

  getHostView(view: string): HostView | undefined {
    return getFrame(view)?.hostView;
  }

  getAddress(view: string): string {
    return getFrame(view)?.location.href ?? '';
  }

  private tellVisibility(): void {
    const top = getTopView(this.store.get());
    for (const { id } of this.store.get().views) this.getHostView(id)?.setHidden(id !== top?.id);
  }

  private openPopup(address: string): void {
    const target = readPopupAddress(address, window.location.origin);
    if (target.kind !== 'page') {
      this.openOutside(target.address);
      return;
    }
    const view = createWebView(`popup-${this.nextId++}`, target.path);
    this.store.change({ views: [...this.store.get().views, view], openPart: null });
  }

  private closePopup(id: string): void {
    const { views } = this.store.get();
    const index = views.findIndex((view) => view.id === id);
    const beneath = views[index - 1];
    if (!beneath) return;
    this.store.change({ views: views.filter((view) => view.id !== id), openPart: null });
    this.deliver(beneath.id, 'Poll');
  }

  private leave(view: string): void {
    if (this.store.get().views[0]?.id === view) this.store.change({ tab: 'mail' });
    else this.closePopup(view);
  }

  private showDialog(view: string, text: unknown): void {
    const dialog = parseDialog(text);
    if (dialog?.dialog_type === 'alert') this.store.change({ alert: { view, dialog } });
    if (dialog?.dialog_type === 'navigation_menu') this.store.change({ openPart: 'navigation' });
    if (dialog?.dialog_type === 'toast') {
      const { views } = this.store.get();
      const beneath = views[views.findIndex(({ id }) => id === view) - 1];
      this.showToast(dialog.target === 'parent' && beneath ? beneath.id : view, dialog.title);
    }
  }

  private showToast(view: string, text: string): void {
    const toast = { id: this.nextId++, view, text };
    this.store.change({ toasts: [...this.store.get().toasts, toast] });
  }

  /** A toast counts its time from when it can be seen, and goes even if something covers it by then. */
  startToast(id: number): void {
    setTimeout(() => {
      this.store.change({ toasts: this.store.get().toasts.filter((toast) => toast.id !== id) });
    }, toastMs);
  }

  private showHaptic(text: string): void {
    const haptic = { id: this.nextId++, text };
    this.store.change({ haptic });
    setTimeout(() => {
      if (this.store.get().haptic === haptic) this.store.change({ haptic: null });
    }, 1200);
  }

  private openDeeplink(link: string): void {
    if (link === 'portal://Calendar/pull_to_refresh') this.deliver('calendar', 'Poll');
    else this.openOutside(link);
  }

  private openOutside(address: string): void {
    this.store.change({ outside: { title: describeAddress(address), address }, openPart: null });
  }

  private async download(view: string, file: unknown): Promise<void> {
    const address = typeof file === 'object' && file !== null && 'url' in file ? String(file.url) : '';
    const name = await saveFile(address);
    this.showToast(view, name ? `Файл сохранён: ${name}` : 'Не удалось скачать файл');
  }
}

/** Nothing while the page of somebody else is shown there, whose members no other origin may touch. */
function getFrame(view: string): Window | undefined {
  const frame = findFrame(view);
  return frame?.contentDocument ? (frame.contentWindow ?? undefined) : undefined;
}

function findFrame(view: string): HTMLIFrameElement | null {
  return document.querySelector(`iframe[name="${view}"]`);
}

function readFileIntent(request: unknown): { fileName: string } {
  const { intent } = typeof request === 'string' ? JSON.parse(request) : (request as { intent: unknown });
  return intent;
}
