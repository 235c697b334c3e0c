/**
 * What nobody can read as it stands: words broken without a hyphen, texts that lie on each other, and texts cut off
 * where nothing scrolls. Sent to the page as text, so it may use nothing from outside itself.
 */
export function findUnreadableTexts(): string[] {
  type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;
  const faults = new Set<string>();
  const range = document.createRange();
  const getName = (node: Text) => `"${node.data.trim().slice(0, 60)}"`;

  // Gives a box for each line that the stretch touches, so a word with two boxes or more has
  // wrapped. The one range is shared, and each call moves it.
  function getBoxes(node: Text, from: number, to: number): DOMRect[] {
    range.setStart(node, from);
    range.setEnd(node, to);
    return Array.from(range.getClientRects());
  }

  // Boxes that do not meet give a right edge left of the left one, or a bottom above the top.
  // Callers compare the edges or their differences, so they need no case of their own for it.
  const intersect = (one: Box, other: Box) => ({
    left: Math.max(one.left, other.left),
    top: Math.max(one.top, other.top),
    right: Math.min(one.right, other.right),
    bottom: Math.min(one.bottom, other.bottom),
  });

  /** What shows of an element's texts, and what of them can ever be brought into sight. */
  function getLimits(element: Element): { sight: Box; reach: Box; isClamped: boolean } {
    const endless = { left: -1e6, top: -1e6, right: 1e6, bottom: 1e6 };
    // Both start without bounds and shrink on the way up from the element through its ancestors:
    // sight at each edge that clips, reach at those that are not excused by scrolling or by
    // isFree.
    let [sight, reach]: [Box, Box] = [endless, endless];
    let [isFree, isClamped] = [false, false];
    const scrolls = { x: false, y: false };
    for (let parent: Element | null = element; parent; parent = parent.parentElement) {
      const style = getComputedStyle(parent);
      // An ellipsis tells that there is more; what is moved waits for its turn.
      isClamped ||= style.webkitLineClamp !== 'none';
      // Set before the edge is looked at, so an ellipsis or a line clamp excuses a cut at its own
      // element. A transform or an absolute position is noted after it and excuses just the edges
      // further out.
      isFree ||= isClamped || style.textOverflow === 'ellipsis';
      if (style.overflowX !== 'visible' || /strict|content|paint/.test(style.contain)) {
        const edge = parent.getBoundingClientRect();
        sight = intersect(sight, edge);
        // Once something inside scrolls along an axis, edges further out no longer limit reach
        // along it, though they still limit sight.
        scrolls.x ||= style.overflowX === 'auto' && parent.scrollWidth > parent.clientWidth;
        scrolls.y ||= style.overflowY === 'auto' && parent.scrollHeight > parent.clientHeight;
        const { left, right } = scrolls.x ? endless : edge;
        const { top, bottom } = scrolls.y ? endless : edge;
        if (!isFree) reach = intersect(reach, { left, top, right, bottom });
      }
      isFree ||= style.transform !== 'none' || style.position === 'absolute';
      if (style.position === 'fixed') break;
    }
    return { sight, reach, isClamped };
  }

  /** Letters are lower than their lines. */
  function getInk({ left, top, right, height }: DOMRect, fontSize: number): Box {
    const middle = top + height / 2;
    // With letters of 20 px in a line from 100 to 130, the middle is 115 and the ink goes from 108
    // to 122.
    return { left, right, top: middle - fontSize * 0.35, bottom: middle + fontSize * 0.35 };
  }

  const shown: { node: Text; ink: Box }[] = [];
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const node = walker.currentNode as Text;
    const element = node.parentElement;
    if (!element?.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    const style = getComputedStyle(element);
    if (!node.data.trim() || style.writingMode !== 'horizontal-tb') continue;
    const { sight, reach, isClamped } = getLimits(element);
    // For screen readers, or folded up.
    if (sight.right - sight.left < 4 || sight.bottom - sight.top < 4) continue;

    for (const { index = 0, 0: word } of node.data.matchAll(/\S+/g)) {
      const boxes = getBoxes(node, index, index + word.length);
      for (const box of boxes) {
        const ink = getInk(box, Number.parseFloat(style.fontSize));
        const seen = intersect(ink, sight);
        // Overlaps are judged by the visible part alone, so what is clipped or scrolled away
        // cannot lie on anything.
        if (seen.left < seen.right && seen.top < seen.bottom) shown.push({ node, ink: seen });
        const kept = intersect(ink, reach);
        // Two pixels may be missing: ink 14 px high counts as cut off once less than 12 px of it
        // can be reached.
        if (
          kept.right - kept.left < ink.right - ink.left - 2 ||
          kept.bottom - kept.top < ink.bottom - ink.top - 2
        )
          faults.add(`cut off: ${getName(node)}`);
      }
      // Addresses may break anywhere, and so may titles of events, which get a few lines only.
      if (boxes.length < 2 || isClamped || /[@/]|\.\p{L}/u.test(word)) continue;
      const getTop = (at: number) => getBoxes(node, index + at, index + at + 1).pop()?.top ?? 0;
      // Compares a letter or digit with the one just before it. In "well-known" the k follows a
      // hyphen and is passed over, so a break there is no fault.
      for (const { index: at = 0 } of word.matchAll(/(?<=[\p{L}\d])[\p{L}\d]/gu))
        if (getTop(at) > getTop(at - 1) + 4) faults.add(`broken: ${getName(node)}`);
    }
  }

  const isSeen = (node: Text, x: number, y: number) => {
    // The topmost comes first. A point outside the viewport has no layers, so texts there count as
    // unseen.
    const layers = document.elementsFromPoint(x, y);
    const ground = layers.findIndex((layer) =>
      /^rgb\(|0\.[89]/.test(getComputedStyle(layer).backgroundColor),
    );
    // Keeps the layers down to the first nearly opaque background: found at index 2, the first
    // three stay. With none found, -1 + 1 is 0, which turns into undefined and keeps them all.
    return layers.slice(0, ground + 1 || undefined).some((layer) => layer.contains(node));
  };
  // The order by top lets the inner loop stop at the first text that starts too low to overlap by
  // 2 px, as those after it start no higher.
  shown.sort((one, other) => one.ink.top - other.ink.top);
  for (const [index, { node, ink }] of shown.entries()) {
    for (const other of shown.slice(index + 1)) {
      if (other.ink.top > ink.bottom - 2) break;
      const { left, top, right, bottom } = intersect(ink, other.ink);
      if (other.node === node || right - left < 2) continue;
      const [x, y] = [(left + right) / 2, (top + bottom) / 2];
      if (isSeen(node, x, y) && isSeen(other.node, x, y))
        faults.add(`on each other: ${getName(node)} and ${getName(other.node)}`);
    }
  }
  // One pixel is allowed for, since both widths are rounded to whole pixels.
  for (const content of document.querySelectorAll('[role="dialog"] > *')) {
    if (content.scrollWidth > content.clientWidth + 1) faults.add('a dialog that scrolls sideways');
  }
  return [...faults];
}
