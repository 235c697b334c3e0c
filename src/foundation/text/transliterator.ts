import { noop } from '@/foundation/functions';

export interface TransliteratorOptions {
  /** The largest number of variants given for one text. */
  maxTranslits?: number;
  onError?: (error: unknown, text: string) => void;
}

type LetterTable = Readonly<Record<string, readonly string[]>>;

// Spellings of a letter stand in the order in which people use them in names: the first variants count most,
// because searches ask for few of them.
const CYRILLIC_TO_LATIN: LetterTable = {
  а: ['a'],
  б: ['b'],
  в: ['v', 'w'],
  г: ['g', 'h'],
  д: ['d'],
  е: ['e', 'ye'],
  ё: ['e', 'yo'],
  ж: ['zh', 'j'],
  з: ['z'],
  и: ['i', 'y'],
  й: ['y', 'i', 'j'],
  к: ['k', 'c'],
  л: ['l'],
  м: ['m'],
  н: ['n'],
  о: ['o'],
  п: ['p'],
  р: ['r'],
  с: ['s'],
  т: ['t'],
  у: ['u'],
  ф: ['f', 'ph'],
  х: ['kh', 'h', 'x'],
  ц: ['ts', 'c', 'tz'],
  ч: ['ch'],
  ш: ['sh'],
  щ: ['shch', 'sch'],
  ъ: [''],
  ы: ['y', 'i'],
  ь: ['', 'y'],
  э: ['e'],
  ю: ['yu', 'iu', 'u'],
  я: ['ya', 'ia', 'a'],
};

const CYRILLIC_GROUPS: LetterTable = {
  ий: ['iy', 'y', 'ii'],
  кс: ['ks', 'x'],
  ый: ['yy', 'y', 'iy'],
};

const LATIN_TO_CYRILLIC: LetterTable = {
  a: ['а', 'я'],
  b: ['б'],
  c: ['к', 'ц', 'с'],
  d: ['д'],
  e: ['е', 'э', 'ё'],
  f: ['ф'],
  g: ['г'],
  h: ['х', 'г'],
  i: ['и', 'й'],
  j: ['й', 'ж', 'дж'],
  k: ['к'],
  l: ['л', 'ль'],
  m: ['м'],
  n: ['н'],
  o: ['о'],
  p: ['п'],
  q: ['к'],
  r: ['р'],
  s: ['с'],
  t: ['т'],
  u: ['у', 'ю'],
  v: ['в'],
  w: ['в', 'у'],
  x: ['кс', 'х'],
  y: ['ы', 'ий', 'й'],
  z: ['з', 'ц'],
};

const LATIN_GROUPS: LetterTable = {
  ay: ['ай'],
  ch: ['ч'],
  ey: ['ей'],
  ia: ['ия', 'я'],
  iu: ['ю'],
  iy: ['ий'],
  kh: ['х'],
  oy: ['ой'],
  ph: ['ф'],
  sch: ['щ', 'ш'],
  sh: ['ш'],
  shch: ['щ'],
  ts: ['ц'],
  tz: ['ц'],
  uy: ['уй'],
  ya: ['я'],
  ye: ['е'],
  yo: ['ё', 'е', 'йо'],
  yu: ['ю'],
  zh: ['ж'],
};

const LONGEST_GROUP = 4;

function hasLetterOf(text: string, table: LetterTable): boolean {
  return [...text].some((letter) => letter in table);
}

/** Cuts a text into the longest known groups of letters, each with its spellings; the rest stays as it is. */
function getSpellings(text: string, letters: LetterTable, groups: LetterTable): (readonly string[])[] {
  const known = new Map([...Object.entries(letters), ...Object.entries(groups)]);
  const spellings: (readonly string[])[] = [];
  let position = 0;
  while (position < text.length) {
    let length = Math.min(LONGEST_GROUP, text.length - position);
    while (length > 1 && !known.has(text.slice(position, position + length))) length -= 1;
    const group = text.slice(position, position + length);
    spellings.push(known.get(group) ?? [group]);
    position += length;
  }
  return spellings;
}

/** Joins the spellings; variants with fewer unusual spellings come first and survive the limit. */
function combineSpellings(spellings: (readonly string[])[], limit: number): string[] {
  let variants = [{ text: '', rarity: 0 }];
  for (const options of spellings) {
    variants = variants
      .flatMap(({ text, rarity }) =>
        options.map((option, rank) => ({ text: text + option, rarity: rarity + rank })),
      )
      .sort((a, b) => a.rarity - b.rarity)
      .slice(0, limit);
  }
  return [...new Set(variants.map(({ text }) => text))];
}

/**
 * Makes a function that writes a name typed in Latin letters in Cyrillic ones and the other way round, so that a
 * search finds it in either alphabet.
 */
export function createTransliterator({ maxTranslits = 1000, onError = noop }: TransliteratorOptions = {}) {
  return (text: string): string[] => {
    try {
      const lowered = text.toLocaleLowerCase();
      if (hasLetterOf(lowered, LATIN_TO_CYRILLIC)) {
        return combineSpellings(getSpellings(lowered, LATIN_TO_CYRILLIC, LATIN_GROUPS), maxTranslits);
      }
      if (hasLetterOf(lowered, CYRILLIC_TO_LATIN)) {
        return combineSpellings(getSpellings(lowered, CYRILLIC_TO_LATIN, CYRILLIC_GROUPS), maxTranslits);
      }
    } catch (error) {
      onError(error, text);
    }
    return [];
  };
}
