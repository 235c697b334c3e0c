/*
 * Gives each wish chip its emoji, colors and text. The table of looks is also the source of the
 * chip type, so the page configs can list only keys that stand in it.
 */
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

/**
 * The text color follows the background unless it is named: createColors('mint', 'grass') puts
 * grass text on a mint tint.
 */
const createColors = (tint: string, text = tint) => ({
  selectedBackgroundColor: `var(--kesto--calendar_color_background_${tint}_tint)`,
  selectedTextColor: `var(--kesto--calendar_color_event_text_${text})`,
});

const COLORS = {
  salmon: createColors('salmon'),
  mainSky: createColors('main_sky'),
  grass: createColors('mint', 'grass'),
  yellow: createColors('yellow'),
  orange: createColors('orange'),
  sky: createColors('sky'),
  magenta: createColors('pink', 'magenta'),
  purple: createColors('purple'),
  lightSky: createColors('light_sky', 'sky'),
  midnightSky: createColors('midnight_sky'),
};

/**
 * A key serves as the name of a message as well, so a new chip needs a text under the same key.
 * satisfies checks the color family while keeping the keys literal.
 */
const LOOKS = {
  Love: ['🥰', 'salmon'],
  Good: ['🙌', 'mainSky'],
  Money: ['💸', 'grass'],
  Travel: ['🌴', 'yellow'],
  Happiness: ['🤩', 'orange'],
  Inspiration: ['🤩', 'orange'],
  Health: ['👌', 'sky'],
  Concerns: ['❤️‍🩹', 'magenta'],
  Success: ['🏆', 'purple'],
  Achievements: ['🏆', 'purple'],
  Ideas: ['💡', 'sky'],
  Brightness: ['⭐', 'lightSky'],
  SweetTangerines: ['🍊', 'mainSky'],
  MagicalHoliday: ['🌟', 'lightSky'],
  CozyEvenings: ['☕', 'yellow'],
  TastyOlivier: ['😋', 'midnightSky'],
} satisfies Record<string, [emoji: string, family: keyof typeof COLORS]>;

/** What can be wished. The text generator knows the wishes by these names. */
export type CongratulationChip = keyof typeof LOOKS;

/**
 * The chips come out in the order of the given keys, not in that of the table.
 */
export function getCongratulationChips(keys: readonly CongratulationChip[]) {
  return keys.map((type) => {
    const [emoji, family] = LOOKS[type];
    return { type, text: formatMessage(messages[type]), Icon: emoji, ...COLORS[family] };
  });
}
