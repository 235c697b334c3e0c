/** What a reader would stumble over in the letter, each with its words or picture. Runs in the page. */
export function findUnreadable(): string[] {
  const smallestPx = 11.7;
  // A letter may have a picture named like a member of the document.
  const letter: Element = Document.prototype.querySelector.call(document, '#mail-scale-wrapper')!;
  const frame = letter.parentElement!;
  const isInside = (from: number, to: number, start: number, end: number) =>
    from >= start - 1 && to <= end + 1;

  /** Of the letters on the screen. */
  function getSize(parent: Element): number {
    let box = parent as HTMLElement;
    while (box !== letter && box.offsetWidth < 100) box = box.parentElement!;
    const scale = Element.prototype.getBoundingClientRect.call(box).width / box.offsetWidth;
    return Number.parseFloat(getComputedStyle(parent).fontSize) * scale;
  }

  function findFault(text: DOMRect, parent: Element): string | undefined {
    if (getSize(parent) < smallestPx) return 'too small';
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

  /** Sentences of several lines are read from edge to edge, over and over. */
  function findTedium(text: string, parent: Element, words: readonly DOMRect[]): string | undefined {
    const left = Math.min(...words.map((word) => word.left));
    const right = Math.max(...words.map((word) => word.right));
    const lines = new Set(words.map(({ top }) => Math.round(top))).size;
    // What has columns is read across them.
    if (/\S {3,}\S/.test(text))
      return lines > text.trim().split('\n').length ? 'out of its columns' : undefined;
    if (lines < 2) return undefined;
    if (right - left > frame.clientWidth + 1) return 'longer than the screen';
    const table = parent.closest('table');
    const isRow = table && [...table.rows].filter(({ cells }) => cells.length > 1).length > 1;
    if (lines > 5 && right - left < frame.clientWidth * 0.5 && !isRow) return 'in a narrow column';
    let box = parent;
    while (box !== frame && getComputedStyle(box).overflowX !== 'auto') box = box.parentElement!;
    const seen = box.getBoundingClientRect();
    // A column of a table may well be scrolled to.
    const isColumn = box !== frame && right - left < frame.clientWidth * 0.7;
    return isColumn || isInside(left, right, seen.left, seen.right) ? undefined : 'beyond the edge';
  }

  const faults: string[] = [];
  const texts = document.createTreeWalker(letter, NodeFilter.SHOW_TEXT);
  for (let node = texts.nextNode(); node; node = texts.nextNode()) {
    const parent = node.parentElement!;
    if (parent.localName === 'style') continue;
    const words = [...(node.nodeValue ?? '').matchAll(/\S+/g)].map(({ 0: word, index }) => {
      const range = document.createRange();
      range.setStart(node, index);
      range.setEnd(node, index + word.length);
      return { word, pieces: [...range.getClientRects()] };
    });
    for (const { word, pieces } of words) {
      const isTorn = pieces.length > Math.max(2, word.length / 5);
      const fault = isTorn ? 'torn apart' : pieces.map((piece) => findFault(piece, parent)).find(Boolean);
      if (fault) faults.push(`${word}: ${fault}`);
    }
    const tedium = findTedium(
      node.nodeValue ?? '',
      parent,
      words.flatMap(({ pieces }) => pieces),
    );
    if (tedium) faults.push(`${words[0]?.word}…: ${tedium}`);
  }
  for (const picture of letter.querySelectorAll('img')) {
    const { naturalWidth, naturalHeight } = picture;
    const { width, height } = picture.getBoundingClientRect();
    // A line may be drawn with a picture, too.
    if (!width || height < 5) continue;
    const stretch = width / height / (naturalWidth / naturalHeight);
    if (stretch < 0.9 || stretch > 1.1) faults.push(`picture of ${width}x${height}: out of shape`);
  }
  return faults;
}
