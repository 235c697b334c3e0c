interface HistoryEntry {
  state: unknown;
  title: string;
  /** An address that ends in a fragment; as an object, any page. */
  url?: string | URL | null;
}

const getHash = () => window.location.hash;

/** Where `go` has led: the browser's entry has no state there, as where the native side has written the fragment. */
let steppedTo: string | undefined;

export const isOwnStep = () => steppedTo === getHash();

/** A history of fragments in memory, for a host that keeps the browser's own history to itself. */
export class HashHistoryStack {
  private historyStack: HistoryEntry[] = [{ state: '', title: '', url: getHash() || '#/' }];
  private currentPosition = 0;
  /** Fragments that `go` has set and whose change the page has still to report. */
  private expectedHashes: string[] = [];

  pushState = (state: unknown, title: string, url?: string | URL | null): void => {
    this.historyStack = [...this.historyStack.slice(0, this.currentPosition + 1), { state, title, url }];
    this.currentPosition += 1;
    steppedTo = undefined;
  };

  replaceState = (state: unknown, title: string, url?: string | URL | null): void => {
    if (url) this.historyStack[this.currentPosition] = { state, title, url };
  };

  go = (delta = 0): void => {
    const target = this.historyStack[this.currentPosition + delta];
    if (!target) return;
    this.currentPosition += delta;
    if (target.url instanceof URL) {
      window.location.href = target.url.href;
    } else if (target.url) {
      const previousHash = getHash();
      // The start writes its address with a "?" before the fragment.
      steppedTo = new URL(target.url, window.location.href).hash;
      window.location.hash = steppedTo;
      if (getHash() !== previousHash) this.expectedHashes.push(getHash());
    }
  };

  back = (): void => this.go(-1);

  forward = (): void => this.go(1);

  /** Records a change that came from elsewhere; one that `go` caused has its entry already. */
  recordHashChange = (newUrl: string): void => {
    const { hash } = new URL(newUrl);
    const expectedIndex = this.expectedHashes.indexOf(hash);
    if (expectedIndex >= 0) this.expectedHashes.splice(0, expectedIndex + 1);
    else if (hash) this.pushState('', '', hash);
  };
}

/** From now on the page goes back and forward within its own fragments only. */
export function patchHistoryForHashRouting(): void {
  const stack = new HashHistoryStack();
  const { history } = window;
  const pushState = history.pushState.bind(history);
  const replaceState = history.replaceState.bind(history);

  history.pushState = (state, title, url) => {
    stack.pushState(state, title, url);
    pushState(state, title, url);
  };
  history.replaceState = (state, title, url) => {
    stack.replaceState(state, title, url);
    replaceState(state, title, url);
  };
  history.go = stack.go;
  history.back = stack.back;
  history.forward = stack.forward;
  window.addEventListener('hashchange', ({ newURL }) => stack.recordHashChange(newURL));
}
