/** "12.5px" gives 12.5. */
function parseCssLength(length: string): number {
  // With the letters stripped, an empty string or a bare word becomes '' and counts as 0.
  return Number(length.replace(/[A-Za-z_]+/g, ''));
}

/**
 * A width of 100 with borders of 1px and paddings of 8px on both sides loses 18, leaving 82.
 */
function measureEdges(element: Element, sides: readonly string[]): number {
  const style = getComputedStyle(element);
  return sides
    .flatMap((side) => [`border-${side}-width`, `padding-${side}`])
    .reduce((sum, property) => sum + parseCssLength(style.getPropertyValue(property)), 0);
}

/**
 * Without borders and paddings.
 * @public
 */
export function getInnerWidth(element: Element): number {
  return element.getBoundingClientRect().width - measureEdges(element, ['left', 'right']);
}

/** @public */
export function getInnerHeight(element: Element): number {
  return element.getBoundingClientRect().height - measureEdges(element, ['top', 'bottom']);
}
