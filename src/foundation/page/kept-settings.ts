/** A member of the global scope, which the service worker sets when it starts the page with the settings of an earlier start. */
export const KEPT_SETTINGS = '__KEPT_SETTINGS__';
