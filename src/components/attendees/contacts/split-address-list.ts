import { findTornAddresses, isMeantAsAddress, parseAddress } from './parse-address';

const ADDRESS_SEPARATORS = ',;';
/** All up to the next separator that stands outside double quotes. */
const PIECES = /* @__PURE__ */ new RegExp(`(?:"[^"]*"|[^${ADDRESS_SEPARATORS}"]+)+`, 'g');
/** A text in double quotes, and the start of an address in angle brackets if one follows it. */
const QUOTED = /"[^"]*"(\s*<[^\s"<>@]+@)?/g;
/** The dot is that of a sentence which ends in an address. */
const WRAPPING = /^["']+|(?<!["'.])["'.]+$/g;
/** Mail programs copy it along with an address: marks for the direction of the writing, and the same address as a link. */
const COPIED_ALONG = /\p{Cf}|(?<=\S)<mailto:[^\s<>]*>/gu;

/** The pattern allows them in an address, but at its start they are its wrapping: `a@b.ru`, *a@b.ru*. */
const MARKS_BEFORE = /^[^\p{L}\p{N}_+-]+/u;

/** A name may hold an address of its own, which is not the one that is meant. */
function dropQuotedNames(text: string): string {
  return text.replace(QUOTED, (whole, addressStart?: string) => (addressStart ? ` ${addressStart}` : whole));
}

function toTokens(text: string): string[] {
  const withoutQuotes = text.replace(/"/g, '');
  const areQuotesPaired = (text.length - withoutQuotes.length) % 2 === 0;
  const pieces = (areQuotesPaired ? dropQuotedNames(text) : withoutQuotes).match(PIECES) ?? [];
  return pieces.join(' ').match(/\S+/g) ?? [];
}

/** A chat marks slanting letters by a pair of underscores. */
const unwrap = (token: string) => token.replace(WRAPPING, '').replace(/^_(.*)_$/, '$1');

/** Word by word: the name before an address cannot change which address it is. */
function toWords(text: string): string[] {
  if (!text.includes('@')) return [];
  return toTokens(text.replace(COPIED_ALONG, ''))
    .filter((token) => token.includes('@'))
    .map(unwrap);
}

/** The addresses of a typed or pasted text, in its order and with its repeats. Takes linear time. */
export function splitAddressList(text: string): string[] {
  return toWords(text).flatMap((word) => parseAddress(word)?.replace(MARKS_BEFORE, '') ?? []);
}

/** Those with a slip, and those glued to other text, so that nobody can say where they begin: "Анна:anna@x.ru". */
export function findUnreadAddresses(text: string): string[] {
  const slips = toWords(text).filter((word) => isMeantAsAddress(word) && !parseAddress(word));
  return [...slips, ...findTornAddresses(text)];
}

/** Among addresses that were typed, the rest names people, too: "Анна, boris@x.ru". */
export function findUnreadNames(text: string): string[] {
  return dropQuotedNames(text)
    .split(/[,;]/)
    .map((piece) => piece.trim())
    .filter((piece) => piece !== '' && !piece.includes('@'));
}
