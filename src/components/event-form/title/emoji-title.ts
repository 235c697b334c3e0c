/** The emoji of an event is simply the beginning of its title. */
export interface EmojiTitle {
  /** With the blank that follows it. */
  emoji: string | null;
  title: string;
}

const KEYCAP = String.raw`[#*\d]\uFE0F?\u20E3`;
const FLAG = String.raw`\p{Regional_Indicator}{2}`;
// Digits count as emoji to Unicode. The range holds those that are newer than an old web view.
const PICTURE = String.raw`(?![#*\d])[\p{Emoji}\u{1FA70}-\u{1FAFF}]\uFE0F?\p{Emoji_Modifier}?[\u{E0020}-\u{E007F}]*`;
const LEADING_EMOJI = new RegExp(String.raw`^\s*(${KEYCAP}|${FLAG}|${PICTURE}(?:\u200D${PICTURE})*) ?`, 'u');

export function parseEmojiTitle(value = ''): EmojiTitle {
  const match = LEADING_EMOJI.exec(value);
  return match
    ? { emoji: `${match[1]} `, title: value.slice(match[0].length) }
    : { emoji: null, title: value };
}

export function joinEmojiTitle({ emoji, title }: EmojiTitle): string {
  return `${emoji ?? ''}${title}`;
}

/** "U-1f534", as the statistics name a symbol. */
export function toEmojiCode(symbol: string): string {
  return symbol.replace(/\p{Emoji}/gu, (character) => `U-${character.codePointAt(0)?.toString(16)}`);
}
