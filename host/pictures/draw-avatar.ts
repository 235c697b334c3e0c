/**
 * Draws a portrait as SVG text from an address alone, without chance or stored state, so the same
 * address gives the same picture. The address is hashed into a seed, and the seed then picks a
 * haircut and four colors in turn. Changing the order or length of a list, or the order of the
 * picks, changes existing portraits.
 */
const BACKGROUNDS = ['#cfe0ff', '#c4ece7', '#ffe0c4', '#dfdcff', '#ffd6e2', '#ffedb8'];
const SHIRTS = ['#4c84f0', '#25a59b', '#ef8a35', '#7a70ea', '#e8618c'];
const SKINS = ['#ffdfc4', '#f5c9a4', '#e2ab80', '#c08a60'];
const HAIR_COLORS = ['#25304f', '#6b4226', '#b5622d', '#d9a441'];
const INK = '#25304f';

/** What lies behind the head, and what lies over the forehead. */
const HAIRCUTS = [
  { back: '', front: 'M19 28c-2-12 5-17 13-17s15 5 13 17c-2-3-3-6-3-8-6 2-14 2-20 0 0 2-1 5-3 8Z' },
  { back: 'M16 29c0-24 32-24 32 0l2 19H14Z', front: 'M19 29c-1-21 27-21 26 0-6-2-11-6-13-10-2 4-7 8-13 10Z' },
  {
    back: 'M26 10a6 6 0 1 1 12 0 6 6 0 0 1-12 0Z',
    front: 'M19 29c-2-22 28-22 26 0-3-7-7-9-13-9s-10 2-13 9Z',
  },
  {
    back: 'M16 30c0-25 32-25 32 0 1 8-2 10-6 10H22c-4 0-7-2-6-10Z',
    front: 'M19 27c0-18 26-18 26 0-7 0-14-2-18-6-2 3-5 5-8 6Z',
  },
  { back: '', front: 'M19 28c-5-6-1-12 2-12 1-6 8-7 11-5 4-3 11 0 11 5 4 1 6 7 2 12l-3-7c-6 2-14 2-20 0Z' },
] as const;

/** A drawn portrait that is always the same for one address. */
export function drawAvatar(email: string): string {
  const initial = /^(\p{L})@avatar\./u.exec(email)?.[1];
  if (initial) return drawInitial(initial);

  // The remainder keeps the seed below 1000003 at each step. An empty address leaves it at 7.
  let seed = [...email.toLowerCase()].reduce(
    (hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 1_000_003,
    7,
  );
  // Each pick uses up a part of the seed: the remainder chooses, the quotient goes on to the next
  // pick. For the empty address, 7 % 2 takes the second of two haircuts and leaves 3, which takes
  // the fourth background and leaves 0, so the rest are first choices.
  function pick<T>(choices: readonly T[]): T | undefined {
    const choice = choices[seed % choices.length];
    seed = Math.floor(seed / choices.length);
    return choice;
  }
  // Women's first names end in "a", and an address begins with the first name.
  const isWoman = /^[a-z]*a\b/i.test(email);
  const haircut = pick(HAIRCUTS.filter(({ back }) => Boolean(back) === isWoman));
  const [background, shirt, skin, hair] = [BACKGROUNDS, SHIRTS, SKINS, HAIR_COLORS].map(pick);

  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">
<path d="M0 0h64v64H0Z" fill="${background}"/>
<path d="${haircut?.back}" fill="${hair}"/>
<path d="M10 64c0-24 44-24 44 0Z" fill="${shirt}"/>
<rect x="27.5" y="36" width="9" height="15" rx="4.5" fill="${skin}"/>
<ellipse cx="32" cy="29" rx="12.5" ry="13.5" fill="${skin}"/>
<path d="${haircut?.front}" fill="${hair}"/>
<path d="M27 29.5v1M37 29.5v1" stroke="${INK}" stroke-width="2.6" stroke-linecap="round"/>
<path d="M29 35.5q3 2.6 6 0" fill="none" stroke="${INK}" stroke-width="1.6" stroke-linecap="round"/>
</svg>`;
}

/** For somebody of whom only the name is known. */
function drawInitial(letter: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="#7a70ea"/><text x="50" y="66" fill="#fff" font-family="Roboto, sans-serif" font-size="46" text-anchor="middle">${letter.toUpperCase()}</text></svg>`;
}
