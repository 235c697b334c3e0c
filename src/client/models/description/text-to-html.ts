import { escapeHtml } from './escape-html';

const HOST_LABELS = String.raw`(?:[\p{L}\d][\p{L}\d-]{0,62}\.){1,8}`;
/** Without a scheme or "www." only these endings make an address: "отчёт.docx" is none. */
const COMMON_ENDINGS = 'ru|рф|su|by|kz|com|org|net|info|io|me|app|dev';
const ADDRESS_START = String.raw`https?://(?=\S)|www\.|${HOST_LABELS}(?:${COMMON_ENDINGS})(?![\p{L}\d@-]|\.[\p{L}\d])`;

/** Not inside a word or an e-mail address. */
const WEB_ADDRESS = String.raw`(^|[^\p{L}\d@._-])((?:${ADDRESS_START})[^\s<>"«»]*)`;

function dropTrailingPunctuation(address: string): string {
  return address.replace(address.includes('(') ? /[.,;:!?]+$/ : /[.,;:!?)]+$/, '');
}

/** Plain text as HTML that reads the same, its web addresses made links. */
export function textToHtml(text: string): string {
  let html = '';
  let position = 0;
  for (const { 1: lead = '', 2: found = '', index } of text.matchAll(new RegExp(WEB_ADDRESS, 'giu'))) {
    const address = dropTrailingPunctuation(found);
    const start = index + lead.length;
    const href = /^https?:\/\//i.test(address) ? address : `https://${address}`;
    html += `${escapeHtml(text.slice(position, start))}<a href="${escapeHtml(href)}">${escapeHtml(address)}</a>`;
    position = start + address.length;
  }
  return (html + escapeHtml(text.slice(position))).replace(/\r?\n/g, '<br/>');
}
