import type { ReactNode } from 'react';
import { hyphenate } from './hyphenate';
import { getLetterScale } from './letter-scale';
import './long-words.css';

const NBSP = '\u00A0';
/** With all that holds on to them. */
const LONG_WORDS = /([^ \n]*[а-яё]{7,}[^ \n]*)/i;
/** Words that hold on to each other, and need more than a line together. */
const LONG_CHAINS = /(?=[^ \n]{14})[^ \n]*\u00A0[^ \n]*/g;

/** With large letters a word may be longer than its line. Then it breaks between syllables, and no other word does. */
export function breakLongWords(text: ReactNode): ReactNode {
  if (typeof text !== 'string' || getLetterScale() <= 1) return text;
  const parts = text.replace(LONG_CHAINS, (chain) => chain.replaceAll(NBSP, ' ')).split(LONG_WORDS);
  if (parts.length === 1) return parts[0];
  return parts.map((part, index) =>
    index % 2 ? (
      <span key={index} className="kestoLongWord">
        {part.includes(NBSP) ? breakLongWords(part.replaceAll(NBSP, ' ')) : hyphenate(part, 0)}
      </span>
    ) : (
      part
    ),
  );
}
