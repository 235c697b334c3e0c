const getKey = (view: string) => `host-last-words-${view}`;

/** A reload cuts a long post off, so the web view's next document makes it again. */
export function keepLastWords(view: string, body: string): void {
  try {
    sessionStorage.setItem(getKey(view), body);
  } catch {
    // Without a storage, or room in it, the post that is under way has to do.
  }
}

/** Holds the page up: its first script may read what the document before it has stored. */
export function postLastWords(view: string): void {
  try {
    const body = sessionStorage.getItem(getKey(view));
    if (!body) return;
    sessionStorage.removeItem(getKey(view));
    const post = new XMLHttpRequest();
    post.open('POST', '/host/bridge/messages', false);
    post.setRequestHeader('content-type', 'application/json');
    post.send(body);
  } catch {
    // There is no storage, or the server was stopped.
  }
}
