/* A card in a colour of its own keeps a bar in its calendar's colour beside it: the colour mark. */

export const COLOR_MARK_OPACITY = 0.9;
export const COLOR_MARK_DIMMED_OPACITY = 0.4;
export const COLOR_MARK_ACTIVE_OPACITY = 1;
export const COLOR_MARK_MARGIN_LEFT = '7px';
export const COLOR_MARK_LEFT = '2px';
/** @public */
export const COLOR_MARK_LEFT_NEGATIVE = '-2px';

export function getColorMarkOpacity(
  isPassed = false,
  isActive = false,
  isDimmed = false,
  isFull = false,
): number {
  if (isFull) return COLOR_MARK_ACTIVE_OPACITY;
  return (isPassed && !isActive) || isDimmed ? COLOR_MARK_DIMMED_OPACITY : COLOR_MARK_OPACITY;
}
