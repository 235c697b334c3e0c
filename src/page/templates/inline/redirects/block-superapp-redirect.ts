declare const $COOKIE: string;

// biome-ignore lint/suspicious/noDocumentCookie: the store of cookies is missing in older browsers.
document.cookie = $COOKIE;

export {};
