import type { InboxEntry } from '../mail-views/inbox';
import type { AlertDialog } from './dialog-text';
import type { ToolbarLayout } from './toolbar-layout';

export type Theme = 'light' | 'dark';

/** A web view with what the native app draws around it. */
export interface WebView {
  id: string;
  path: string;
  layout: ToolbarLayout | null;
  /** The page talks to the app: before that nobody answers the back button. */
  isReady: boolean;
  isLoading: boolean;
  error: { title: string; text: string } | null;
  /** The day that the page shows, in ms since the epoch. */
  shownDate: number | null;
  /** The remote keys that the page has started with switch its week on. */
  hasWeek: boolean;
  /** They let forms open in web views of their own. */
  hasPopups: boolean;
}

export interface Toast {
  id: number;
  /** The web view over which it appears; it waits while another one covers that. */
  view: string;
  text: string;
}

/** Stands for a screen of another app. */
export interface OutsideScreen {
  title: string;
  address: string;
}

export interface PhoneState {
  theme: Theme;
  isOnline: boolean;
  tab: 'mail' | 'calendar';
  /** The calendar's tab first, then the pop-ups over it. */
  views: readonly WebView[];
  alert: { view: string; dialog: AlertDialog } | null;
  openPart: 'navigation' | 'views' | 'dates' | null;
  outside: OutsideScreen | null;
  /** What is open in the mail tab. */
  mailView: InboxEntry | null;
  toasts: readonly Toast[];
  haptic: { id: number; text: string } | null;
}

export class PhoneStore {
  private state: PhoneState;
  private readonly listeners = new Set<() => void>();

  constructor(theme: Theme) {
    this.state = {
      theme,
      isOnline: true,
      tab: 'calendar',
      views: [createWebView('calendar', '/')],
      alert: null,
      openPart: null,
      outside: null,
      mailView: null,
      toasts: [],
      haptic: null,
    };
  }

  readonly get = (): PhoneState => this.state;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  change(change: Partial<PhoneState>): void {
    this.state = { ...this.state, ...change };
    for (const listener of this.listeners) listener();
  }

  changeView(id: string, change: Partial<WebView>): void {
    this.change({ views: this.state.views.map((view) => (view.id === id ? { ...view, ...change } : view)) });
  }
}

export function createWebView(id: string, path: string): WebView {
  return {
    id,
    path,
    layout: null,
    isReady: false,
    isLoading: true,
    error: null,
    shownDate: null,
    hasWeek: false,
    hasPopups: true,
  };
}

/** The web view that a person sees, if any. */
export function getTopView({ tab, views, outside }: PhoneState): WebView | undefined {
  return tab === 'calendar' && !outside ? views[views.length - 1] : undefined;
}
