/** The words of the letter that nobody can read, each with the reason. Runs in the page. */
export function findUnreadable(): string[] {
  const smallestPx = 7;
  // A letter may have a picture named like a member of the document.
  const letter: Element = Document.prototype.querySelector.call(document, '#mail-scale-wrapper')!;
  const isInside = (from: number, to: number, start: number, end: number) =>
    from >= start - 1 && to <= end + 1;

  function findFault(text: DOMRect, parent: Element): string | undefined {
    // A line is about a sixth higher than its letters are said to be.
    if (text.height / 1.15 < smallestPx) return 'too small';
    const { top, bottom } = text;
    let { left, right } = text;
    let mayBeUnderEdge = false;
    for (let box = parent; box !== document.documentElement; box = box.parentElement!) {
      const { overflowX, direction, display } = getComputedStyle(box);
      if (display === 'inline' || overflowX === 'visible') continue;
      const seen = box.getBoundingClientRect();
      if (!isInside(top, bottom, seen.top, seen.bottom)) return 'cut off below';
      // What a finger can scroll to is as good as seen.
      const more = overflowX === 'auto' ? box.scrollWidth - box.clientWidth : 0;
      const [before, after] = direction === 'rtl' ? [more, 0] : [0, more];
      if (!isInside(left, right, seen.left - before, seen.right + after)) return 'cut off beside';
      if (isInside(left, right, seen.left, seen.right)) continue;
      mayBeUnderEdge = true;
      [left, right] = [seen.left, seen.right];
    }
    if (!isInside(left, right, 0, innerWidth)) return 'beside the screen';
    const uppermost = document.elementFromPoint((left + right) / 2, (top + bottom) / 2);
    if (mayBeUnderEdge || !uppermost) return undefined;
    return uppermost.contains(parent) || parent.contains(uppermost) ? undefined : 'covered';
  }

  const faults: string[] = [];
  const texts = document.createTreeWalker(letter, NodeFilter.SHOW_TEXT);
  for (let node = texts.nextNode(); node; node = texts.nextNode()) {
    const parent = node.parentElement!;
    if (parent.localName === 'style') continue;
    for (const { 0: word, index } of (node.nodeValue ?? '').matchAll(/\S+/g)) {
      const range = document.createRange();
      range.setStart(node, index);
      range.setEnd(node, index + word.length);
      const pieces = [...range.getClientRects()];
      const isTorn = pieces.length > Math.max(2, word.length / 5);
      const fault = isTorn ? 'torn apart' : pieces.map((piece) => findFault(piece, parent)).find(Boolean);
      if (fault) faults.push(`${word}: ${fault}`);
    }
  }
  return faults;
}
