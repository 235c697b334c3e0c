/*
 * Tries `mergeLines` on 300 made-up outlines, each changed at most once by either side. `write`
 * and `read` turn outlines into markup and back, and the expected outcome is worked out from the
 * levels alone, without the merging code. The random numbers start from a fixed seed, so a failure
 * comes back on the next run.
 */
import { expect, it } from 'vitest';
import { mergeLines } from './merge-lines';

const RUNS = 300;

interface Item {
  text: string;
  /** That of a paragraph is 0. */
  level: number;
}

type Text = readonly Item[];

/**
 * `open` counts the lists still open. Deeper ones are closed first, then an item on the same level
 * is parted from the one before it.
 */
function write(text: Text): string {
  let open = 0;
  const lines = text.map((item) => {
    let html = '';
    for (; open > item.level; open--) html += '</li></ul>';
    if (open === item.level && open > 0) html += '</li><li>';
    for (; open < item.level; open++) html += '<ul><li>';
    return `${html}<p>${item.text}</p>`;
  });
  return lines.join('') + '</li></ul>'.repeat(open);
}

function read(html: string): Item[] {
  let level = 0;
  return Array.from(html.matchAll(/<(\/?)ul>|<p>(.*?)<\/p>/g)).flatMap(([, slash, text]) => {
    if (text !== undefined) return { text, level };
    level += slash ? -1 : 1;
    return [];
  });
}

/** An item without one above it could not be told from that. */
const isSound = (text: Text) => text.every(({ level }, place) => level <= (text[place - 1]?.level ?? 0) + 1);

/**
 * The seed must not be 0, or the state would stay 0. From 1 the first state is 48271, shifted to
 * 188, so `random(6)` gives 2.
 */
function createRandom(seed: number): (below: number) => number {
  let state = seed;
  return (below) => {
    state = (state * 48271) % 2147483647;
    return (state >> 8) % below;
  };
}

/** Takes out a line, moves one to another level or adds one. */
function change(before: Text, name: string, random: (below: number) => number): Text {
  // A new line goes in front of an existing one, so never to the very end.
  const place = random(before.length);
  const level = random(4);
  const after = [
    before.toSpliced(place, 1),
    before.map((item, index) => (index === place ? { ...item, level } : item)),
    before.toSpliced(place, 0, { text: name, level }),
  ][random(3)];
  return after && isSound(after) ? after : before;
}

it('leaves each line where the one who has changed it wants it', () => {
  const random = createRandom(1);
  const find = (text: Text, name: string) => text.find((item) => item.text === name);
  for (let run = 0; run < RUNS; run++) {
    let level = 0;
    const before = Array.from('абвгдеж'.slice(random(6)), (text) => {
      level = random(level + 2);
      return { text, level };
    });
    const mine = change(before, 'моё', random);
    const theirs = change(before, 'их', random);
    const html = mergeLines(write(before), write(mine), write(theirs), true);
    const merged = read(html);
    const story = [before, mine, theirs].map(write).join('\n');
    // Catches stray, unclosed or empty tags, which `read` alone would overlook.
    expect(html, story).toBe(write(merged));

    const names = new Set([...before, ...mine, ...theirs].map(({ text }) => text));
    const wanted = Array.from(names).flatMap((name) => {
      const [old, own, other] = [before, mine, theirs].map((text) => find(text, name));
      // A line from before that either side has taken out is gone, even if the other has moved it.
      if (old && !(own && other)) return [];
      // If both have moved it, mine wins. For a line that only they have added, both levels are
      // undefined, so theirs is taken.
      return (own?.level === old?.level ? other : own) ?? [];
    });
    expect(merged.map(({ text }) => text).sort(), story).toEqual(wanted.map(({ text }) => text).sort());
    const outline = merged.flatMap(({ text }) => find(wanted, text) ?? []);
    // A line whose parent is gone cannot keep its level, so then only the names are compared.
    if (isSound(outline)) expect(merged, story).toEqual(outline);
  }
});
