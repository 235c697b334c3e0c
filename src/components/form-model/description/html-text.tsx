import { type MouseEvent, useMemo } from 'react';
import { openLink } from '@/ui/links';
import { htmlToText } from './html-to-text';
import { sanitizeDescription } from './sanitize-description';
import { textToHtml } from './text-to-html';

/** Of what other programs send, a megabyte would take a phone seconds to draw. */
const LONGEST_DRAWN = 10_000;
const MOST_TAGS = 800;
const LONGEST_READ = 150_000;
const LONGEST_TEXT = 25_000;

/**
 * The markup of a mail program is many times as long as its text, and the way into a call stands at the end: behind the
 * first pages the words and the addresses are still to be read.
 */
function toShownHtml(html: string): string {
  const start = html.slice(0, LONGEST_DRAWN).split('<', MOST_TAGS).join('<');
  if (start.length === html.length) return sanitizeDescription(html);
  const end = Math.max(0, start.lastIndexOf('<')) || start.length;
  const text = htmlToText(html.slice(end, LONGEST_READ));
  const isWhole = html.length <= LONGEST_READ && text.length <= LONGEST_TEXT;
  const rest = text.slice(0, LONGEST_TEXT) + (isWhole ? '' : '…');
  return `${sanitizeDescription(html.slice(0, end))}${textToHtml(rest)}`;
}

/** Their author cannot know our addresses: a link to one would only lead the calendar away from what it shows. */
function openOutside(click: MouseEvent): void {
  const link = click.target instanceof Element ? click.target.closest('a') : null;
  // Any other scheme ("tel:", "mailto:") opens an app.
  if (!link?.protocol.startsWith('http')) return;
  click.preventDefault();
  openLink(link.href);
}

/** Somebody else's HTML to read. */
export function HtmlText({ value, className }: { value: string; className?: string }) {
  const __html = useMemo(() => toShownHtml(value), [value]);
  // biome-ignore lint/a11y: the links in it take the keyboard.
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it has been through the sanitiser, or escaped.
  return <div className={className} onClick={openOutside} dangerouslySetInnerHTML={{ __html }} />;
}
