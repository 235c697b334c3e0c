import { trimString } from './trim-string';

/** More than the calendar lets one write into a title. */
const LONGEST_SHOWN_LINE = 300;

/** They would turn round what stands beside the name, too. */
const DIRECTION_CHANGES = /[\u202a-\u202e\u2066-\u2069]/g;

const ellipsis = { tail: () => '…' };

/** Other people's titles, places and names, as long as there can be room for them. Never for what is saved. */
export function toShownLine(text: string): string {
  return trimString(text, LONGEST_SHOWN_LINE, ellipsis).replace(DIRECTION_CHANGES, '');
}
