import { formatMessage } from '@/foundation/messages';
import type { CongratulationChip } from './congratulation-vocabulary';
import { messages } from './messages';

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

const LOOKS: Record<CongratulationChip, [emoji: string, family: keyof typeof COLORS]> = {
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
};

export function getCongratulationChips(keys: readonly CongratulationChip[]) {
  return keys.map((type) => {
    const [emoji, family] = LOOKS[type];
    return { type, text: formatMessage(messages[type]), Icon: emoji, ...COLORS[family] };
  });
}
