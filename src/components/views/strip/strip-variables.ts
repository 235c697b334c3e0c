export const ANIMATION_MS = 200;

const REGULAR_WEB_HEADER_HEIGHT = '36px';

/** Pages under the strip may size themselves by these, so they stand on the document. */
function setVariable(name: string, value: string): void {
  const { style } = document.documentElement;
  // Every write has the whole page's styles worked out again.
  if (style.getPropertyValue(name) !== value) style.setProperty(name, value);
}

export function setFrameVariables(hasHeader: boolean): void {
  setVariable('--wrappper-with-calendar-animation-duration', `${ANIMATION_MS}ms`);
  setVariable('--wrapper-with-calendar-header-height', hasHeader ? REGULAR_WEB_HEADER_HEIGHT : '0px');
}

export function setWeeksCount(count: number): void {
  setVariable('--wrapper-with-calendar-weeks-count', String(count));
}
