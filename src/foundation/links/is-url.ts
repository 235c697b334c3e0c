const HOST_NAME = /(?:[A-Za-z\d][A-Za-z\d-]+[A-Za-z\d]|[A-Za-z\d]+)/.source;
const WEB_ADDRESS = new RegExp(`^(?:https?://(?:www\\.|(?!www))|www\\.)${HOST_NAME}\\.\\S{2}`);

/** Begins like a web address, with or without its scheme, and holds no blank. */
export function isUrl(text: string): boolean {
  return !text.includes(' ') && WEB_ADDRESS.test(text);
}

/** The rule of a field for a link that may be left blank. */
export function isEmptyOrUrl(text: string): boolean {
  return text === '' || isUrl(text);
}
