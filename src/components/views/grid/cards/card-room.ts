import { HOURS_IN_DAY } from '@/foundation/dates';
import { GRID_HOUR_HEIGHT_PX, TOUCH_HOUR_HEIGHT_PX } from '../grid-constants';
import type { GridEventContext } from './grid-event-props';

/*
 * What fits into a card follows from its cell, so no card is ever measured. Whether the title leaves room for
 * the bottom row, and which parts of that row fit, the style sheet decides: what does not fit wraps out of sight.
 * To larger letters a card is a smaller one, so its room is counted in pixels of the usual letters.
 */

export const LINE_HEIGHT_PX = 16;
export const SMALL_LINE_HEIGHT_PX = 14;
const BOTTOM_ROW_HEIGHT_PX = 22;
/** The gaps to the cards above and below, and a border. */
const OUTER_PX = 4;
/** What the gaps and the padding at the sides of a card leave to its text. */
const TEXT_SHARE = 0.82;
/** Text that runs down a narrow card fills it from its gap on the left, which may hold a bar, to its right edge. */
const TURNED_LINE_HEIGHT_PX = 13;
const GAP_PX = 2;
const GAP_WITH_BAR_PX = 7;
/** Below this not even a line of text that runs down the card fits. */
const BLANK_CARD_PX = 14;
/** Below this a line of text across the card holds too few letters to be read. */
const NARROW_CARD_PX = 48;
/** Below this everyday words would break in the usual font. */
const SLIM_CARD_PX = 100;

export function getInnerHeight(card: GridEventContext, verticalPadding: number): number {
  const hourHeight = card.isTouch ? TOUCH_HOUR_HEIGHT_PX : GRID_HOUR_HEIGHT_PX;
  const height = card.cell.inset.height.valueOf() * HOURS_IN_DAY * hourHeight;
  return (height - OUTER_PX - verticalPadding) / card.letterScale;
}

export function countLines(innerHeight: number, lineHeight: number): number {
  return Math.max(Math.floor(innerHeight / lineHeight), 1);
}

export function countTurnedLines({ maxWidth, event }: GridEventContext): number {
  return countLines(maxWidth - (event.color ? GAP_WITH_BAR_PX : GAP_PX), TURNED_LINE_HEIGHT_PX);
}

export const getLineWidth = ({ maxWidth }: GridEventContext) => maxWidth * TEXT_SHARE;

export const isBlankCard = ({ maxWidth }: GridEventContext) => maxWidth < BLANK_CARD_PX;
export const isNarrowCard = ({ maxWidth }: GridEventContext) => maxWidth < NARROW_CARD_PX;
export const isSlimCard = ({ maxWidth }: GridEventContext) => maxWidth < SLIM_CARD_PX;

/** False where the row could not show beside the shortest of titles; it is not drawn at all then. */
export function mayHaveBottomRow(card: GridEventContext, innerHeight: number): boolean {
  if (card.disableBottomContent || isNarrowCard(card)) return false;
  return innerHeight >= SMALL_LINE_HEIGHT_PX + BOTTOM_ROW_HEIGHT_PX;
}
