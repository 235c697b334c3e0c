let isScrollOurs = false;

/** Set just before the page scrolls by itself, so that it is not taken for the user's finger. */
export function setProgrammaticScroll(isOurs: boolean): void {
  isScrollOurs = isOurs;
}

export function isProgrammaticScroll(): boolean {
  return isScrollOurs;
}
