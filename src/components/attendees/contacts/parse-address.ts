const LOCAL_CHARACTER = '[\\wа-яА-ЯёЁ\\-.+!#$%&"*=/?^`|~{}]';
const NON_ASCII_LETTERS = '\\p{L}';
/** An apostrophe belongs to it between two others; anywhere else it is a quote. */
const LOCAL_PART = `${LOCAL_CHARACTER}+(?:'${LOCAL_CHARACTER}+)*`;
const ADDRESS = `${LOCAL_PART}@[\\w.\\-${NON_ASCII_LETTERS}]+\\.[\\w${NON_ASCII_LETTERS}]+`;

// Without the look behind, a long word would be tried again from each of its letters, and hold the page.
const ADDRESS_PATTERN = /* @__PURE__ */ new RegExp(`(?<!${LOCAL_CHARACTER}'?)${ADDRESS}`, 'u');
/** The name is whatever stands before the match. */
const NAMED_ADDRESS_PATTERN = /* @__PURE__ */ new RegExp(`(?:<|&lt;)(${ADDRESS})(?:>|&gt;)$`, 'u');
/** A name glued to an address, or a letter typed in the other layout: there is no such mailbox. */
const MIXED_ALPHABETS = /^(?=[^@]*[a-z])(?=[^@]*[а-яё])[^@]*@[\w.-]+$/i;
/** A part of a longer word may be somebody else's address. */
const ONLY_PUNCTUATION = /^[^\p{L}\p{N}_@.-]*$/u;

export interface ParsedAddress {
  valid: boolean;
  name: string;
  email: string;
}

/** A letter or a digit after the sign: "(@anna)" is a name in a chat. */
const MEANT_ADDRESS = /[^\s(]@[\p{L}\p{N}]/u;

/** Somebody wants to name an address by this word, though maybe none that can be invited: "anna@mail,ru". */
export function isMeantAsAddress(word: string): boolean {
  return MEANT_ADDRESS.test(word) && !word.includes('://');
}

/** "anna@ x.ru" or "anna @x.ru". It is not put together: the word before the sign may be her name. */
const TORN_ADDRESS = /(?<![^\s,;])[^\s,;@]+(?:@\s+|\s+@\s*)[^\s,;@.]+\.[^\s,;@]+/gu;

export function findTornAddresses(text: string): string[] {
  return text.match(TORN_ADDRESS) ?? [];
}

/** As above, for a text of several words, such as a pasted list. */
export function holdsAddress(text: string): boolean {
  return text.split(/\s+/).some(isMeantAsAddress) || findTornAddresses(text).length > 0;
}

const INVALID: ParsedAddress = { valid: false, name: '', email: '' };

function parseNamedForm(text: string): ParsedAddress | undefined {
  const match = NAMED_ADDRESS_PATTERN.exec(text);
  if (!match?.[1]) return undefined;
  const name = text.slice(0, match.index).trim();
  return { valid: true, name: name.replace(/^["']|["']$/g, '').trim(), email: match[1] };
}

/** "Anna anna@x.ru please" becomes "Anna <anna@x.ru>". */
function bracketLastAddress(text: string): string {
  const words = text.split(' ');
  for (let index = words.length - 1; index >= 0; index--) {
    const word = words[index] ?? '';
    const isLast = index === words.length - 1;
    const afterQuote = word.slice(word.lastIndexOf('"') + 1);
    const candidate = isLast && ADDRESS_PATTERN.test(afterQuote) ? afterQuote : word;
    if (!ADDRESS_PATTERN.test(candidate)) continue;

    const name = [...words.slice(0, index), word.slice(0, -candidate.length)].join(' ').trim();
    return name || !isLast ? `${name} <${candidate.replace(/[<>\s]/g, '')}>` : text;
  }
  return text;
}

/** Finds the one address in a piece of text, which may also hold a name and brackets. */
export function parseAddress(piece: string): ParsedAddress {
  const text = piece.trim();
  const email = ADDRESS_PATTERN.exec(text)?.[0];
  if (!email || MIXED_ALPHABETS.test(email)) return INVALID;
  if (ONLY_PUNCTUATION.test(text.replace(email, ''))) return { valid: true, name: '', email };
  return parseNamedForm(text) ?? parseNamedForm(bracketLastAddress(text)) ?? INVALID;
}
