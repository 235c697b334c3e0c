export function isInIframe(): boolean {
  if (typeof window === 'undefined') return false;
  try {
    return window.self !== window.top;
  } catch {
    // Only a top window of another origin refuses the comparison.
    return true;
  }
}
