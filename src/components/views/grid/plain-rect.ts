export type PlainRect = Omit<DOMRectReadOnly, 'toJSON'>;

/** A rectangle that can be spread and stored, unlike the browser's own. */
export function measurePlainRect(element: Element): PlainRect {
  const { left, top, right, bottom, width, height, x, y } = element.getBoundingClientRect();
  return { left, top, right, bottom, width, height, x, y };
}
