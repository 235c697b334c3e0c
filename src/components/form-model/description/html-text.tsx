import { type MouseEvent, useEffect, useMemo, useState } from 'react';
import { htmlToText, textToHtml } from '@/client/models';
import { openLink } from '@/ui/links';
import styles from './html-text.module.css';
import { sanitizeDescription } from './sanitize-description';

/** Of what other programs send, a megabyte would take a phone seconds to draw. */
const LONGEST_DRAWN = 10_000;
const MOST_TAGS = 500;
const LONGEST_READ = 150_000;
const LONGEST_TEXT = 25_000;

/** No picture is drawn, and a logo that is written out would leave no room for the text behind it. */
const WRITTEN_PICTURE = /\bdata:image\/[^"'\s>]{500,}/gi;

/** About a screen and a half, so that only what is looked at is laid out. */
const LINES_IN_PART = 50;

/** Where the markup ends that is drawn as it is. */
function findEnd(html: string): number {
  const start = html.slice(0, LONGEST_DRAWN).split('<', MOST_TAGS).join('<');
  if (start.length === html.length) return start.length;
  return Math.max(0, start.lastIndexOf('<')) || start.length;
}

/**
 * The markup of a mail program is many times as long as its text, and the way into a call stands at the end: behind the
 * first pages the words and the addresses are still to be read.
 */
function readLines(html: string): string[] {
  const text = htmlToText(html.slice(0, LONGEST_READ));
  const isWhole = html.length <= LONGEST_READ && text.length <= LONGEST_TEXT;
  const lines = (text.slice(0, LONGEST_TEXT) + (isWhole ? '' : '…')).split('\n');
  return Array.from({ length: Math.ceil(lines.length / LINES_IN_PART) }, (_, index) =>
    textToHtml(lines.slice(index * LINES_IN_PART, (index + 1) * LINES_IN_PART).join('\n')),
  );
}

/** Their author cannot know our addresses: a link to one would only lead the calendar away from what it shows. */
function openOutside(click: MouseEvent): void {
  const link = click.target instanceof Element ? click.target.closest('a') : null;
  // Any other scheme ("tel:", "mailto:") opens an app.
  if (!link?.protocol.startsWith('http')) return;
  click.preventDefault();
  openLink(link.href);
}

/** What is long shows after the page around it, its end after its start: in one go it would hold up a phone. */
function useParts(text: string): readonly string[] {
  const html = useMemo(() => text.replace(WRITTEN_PICTURE, ''), [text]);
  const end = useMemo(() => findEnd(html), [html]);
  const isShort = end === html.length;
  const whole = useMemo(() => (isShort ? [sanitizeDescription(html)] : []), [html, isShort]);
  const [parts, setParts] = useState<readonly string[]>([]);
  useEffect(() => {
    if (isShort) return;
    let timer = window.setTimeout(() => {
      const start = sanitizeDescription(html.slice(0, end));
      setParts([start]);
      timer = window.setTimeout(() => setParts([start, ...readLines(html.slice(end))]));
    });
    return () => window.clearTimeout(timer);
  }, [html, end, isShort]);
  return isShort ? whole : parts;
}

/** Somebody else's HTML to read. */
export function HtmlText({ value, className }: { value: string; className?: string }) {
  const parts = useParts(value);
  return (
    // biome-ignore lint/a11y: the links in it take the keyboard.
    <div className={className} onClick={openOutside}>
      {parts.map((__html, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place in the text.
        // biome-ignore lint/security/noDangerouslySetInnerHtml: it has been through the sanitiser, or escaped.
        <div key={index} className={styles.part} dangerouslySetInnerHTML={{ __html }} />
      ))}
    </div>
  );
}
