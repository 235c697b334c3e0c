/** Gives back the switch that tells the page whether another web view covers it. */
export function installVisibility(): (isHidden: boolean) => void {
  let isCovered = false;
  const own = Object.getOwnPropertyDescriptor(Document.prototype, 'visibilityState');
  const getState = (): DocumentVisibilityState => (isCovered ? 'hidden' : own?.get?.call(document));
  Object.defineProperties(document, {
    visibilityState: { configurable: true, get: getState },
    hidden: { configurable: true, get: () => getState() !== 'visible' },
  });
  return (isHidden) => {
    const before = getState();
    isCovered = isHidden;
    if (getState() !== before) document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  };
}
