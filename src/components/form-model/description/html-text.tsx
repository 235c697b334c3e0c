import { sanitizeDescription } from './sanitize-description';

/** Of what other programs send, a megabyte would take a phone seconds to draw. */
const LONGEST_DRAWN = 10_000;

/** Somebody else's HTML to read, cut where it gets too long. */
export function HtmlText({ value, className }: { value: string; className?: string }) {
  const __html = sanitizeDescription(value.slice(0, LONGEST_DRAWN));
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it has been through the sanitiser.
  return <div className={className} dangerouslySetInnerHTML={{ __html }} />;
}
