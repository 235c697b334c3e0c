/** Of the page as it opened. When the visible part is much lower later on, the keyboard is up. */
export const INITIAL_VIEWPORT_HEIGHT = window.visualViewport?.height ?? window.innerHeight;
