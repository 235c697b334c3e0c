import { type MouseEvent, useMemo } from 'react';
import { openLink } from '@/ui/links';
import { sanitizeDescription } from './sanitize-description';

/** Of what other programs send, a megabyte would take a phone seconds to draw. */
const LONGEST_DRAWN = 10_000;
const MOST_TAGS = 800;

const cut = (html: string) => html.slice(0, LONGEST_DRAWN).split('<', MOST_TAGS).join('<');

/** Their author cannot know our addresses: a link to one would only lead the calendar away from what it shows. */
function openOutside(click: MouseEvent): void {
  const link = click.target instanceof Element ? click.target.closest('a') : null;
  // Any other scheme ("tel:", "mailto:") opens an app.
  if (!link?.protocol.startsWith('http')) return;
  click.preventDefault();
  openLink(link.href);
}

/** Somebody else's HTML to read, cut where it gets too long. */
export function HtmlText({ value, className }: { value: string; className?: string }) {
  const __html = useMemo(() => sanitizeDescription(cut(value)), [value]);
  // biome-ignore lint/a11y: the links in it take the keyboard.
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it has been through the sanitiser.
  return <div className={className} onClick={openOutside} dangerouslySetInnerHTML={{ __html }} />;
}
