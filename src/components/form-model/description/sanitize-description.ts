import DOMPurify from 'dompurify';

const TEXT_TAGS = 'a b strong i em u s del mark span font sub sup code br'.split(' ');
const BLOCK_TAGS = 'p div h1 h2 h3 h4 h5 h6 ul ol li blockquote pre hr table thead tbody tr th td'.split(' ');

/**
 * A description is written by strangers. What is left of it is text and links: it runs nothing, loads nothing and
 * cannot leave its box. Styles are only for a reader that picks from them, as the editor does.
 */
export function sanitizeDescription(html: string, { keepsStyles = false } = {}): string {
  return DOMPurify.sanitize(html, {
    ALLOWED_TAGS: [...TEXT_TAGS, ...BLOCK_TAGS],
    ALLOWED_ATTR: ['href', 'start', ...(keepsStyles ? ['style'] : [])],
    // The editor marks what is copied out of it with one of these.
    ALLOW_DATA_ATTR: keepsStyles,
    ALLOW_ARIA_ATTR: false,
    // Which addresses may be opened is the link opener's to say; scripts are refused here all the same.
    ALLOW_UNKNOWN_PROTOCOLS: keepsStyles,
  });
}
