import { useState } from 'react';

/** More than the calendar lets one write. Of what other programs send, a megabyte would take a phone seconds to draw. */
const LONGEST_SHOWN_PART = 10_000;

/** Enough of a text to tell that it is too long. */
export function getShownPart(text: string): string {
  return text.slice(0, LONGEST_SHOWN_PART);
}

interface ShownPart {
  shown: string;
  /** Gives the whole text after an edit of the shown part: the rest stays behind it. Who empties the field means all. */
  restore: (edited: string) => string;
}

/** What a field draws of its text. */
export function useShownPart(text: string): ShownPart {
  const [known, setRest] = useState('');
  // While the user types, the rest begins where it did: a field that is given another text than it has loses the cursor.
  const isKnown = text.endsWith(known) && text.length - known.length <= 2 * LONGEST_SHOWN_PART;
  const rest = isKnown ? known : text.slice(LONGEST_SHOWN_PART);
  if (!isKnown) setRest(rest);
  return {
    shown: text.slice(0, text.length - rest.length),
    restore: (edited) => edited && edited + rest,
  };
}
