const LOCAL_CHARACTER = '[\\wа-яА-ЯёЁ\\-.+!#$%&"*=/?^`|~{}]';
const NON_ASCII_LETTERS = '\\p{L}';
/** An apostrophe belongs to it between two others; anywhere else it is a quote. */
const LOCAL_PART = `${LOCAL_CHARACTER}+(?:'${LOCAL_CHARACTER}+)*`;
const ADDRESS = `${LOCAL_PART}@[\\w.\\-${NON_ASCII_LETTERS}]+\\.[\\w${NON_ASCII_LETTERS}]+`;

// Without the look behind, a long word would be tried again from each of its letters, and hold the page.
const ADDRESS_PATTERN = /* @__PURE__ */ new RegExp(`(?<!${LOCAL_CHARACTER}'?)${ADDRESS}`, 'u');
/** Whatever stands before the match is a name. */
const BRACKETED_ADDRESS = /* @__PURE__ */ new RegExp(`(?:<|&lt;)(${ADDRESS})(?:>|&gt;)$`, 'u');
/** A name glued to an address, or a letter typed in the other layout: there is no such mailbox. */
const MIXED_ALPHABETS = /^(?=[^@]*[a-z])(?=[^@]*[а-яё])[^@]*@[\w.-]+$/i;
/** A part of a longer word may be somebody else's address. */
const ONLY_PUNCTUATION = /^[^\p{L}\p{N}_@.-]*$/u;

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

/** The one address in a word. A name may be glued to it, if quotes or brackets part the two. */
export function parseAddress(word: string): string | undefined {
  const text = word.split('"').find((part) => part.includes('@')) ?? '';
  const bracketed = BRACKETED_ADDRESS.exec(text)?.[1];
  const email = bracketed ?? ADDRESS_PATTERN.exec(text)?.[0];
  if (!email || MIXED_ALPHABETS.test(email)) return undefined;
  return bracketed || ONLY_PUNCTUATION.test(text.replace(email, '')) ? email : undefined;
}
