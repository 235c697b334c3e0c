/*
 * Builds a Russian greeting from fixed phrases: wishes picked by the keys in the request, the
 * occasion and a closing sentence. A counter kept between calls varies the wording, and the
 * requested length decides which of three layouts is used.
 */
import type { RootArguments } from '@/offline/backend';

/** By the keys that the page sends. */
const wishes = new Map(
  Object.entries({
    Love: 'любви',
    Good: 'добра',
    Money: 'достатка',
    Travel: 'дальних путешествий',
    Happiness: 'счастья',
    Inspiration: 'вдохновения',
    Health: 'крепкого здоровья',
    Concerns: 'заботы близких',
    Success: 'успехов',
    Achievements: 'новых достижений',
    Ideas: 'смелых идей',
    Brightness: 'ярких моментов',
    SweetTangerines: 'сладких мандаринов',
    MagicalHoliday: 'волшебных каникул',
    CozyEvenings: 'уютных вечеров',
    TastyOlivier: 'полной миски оливье',
  }),
);

const occasions = new Map([
  ['День рождения', 'с днём рождения'],
  ['Новый год', 'с Новым годом'],
]);

const closings = [
  'Пусть рядом будут те, с кем легко, а дела складываются сами собой.',
  'Пусть каждый день приносит хотя бы одну хорошую новость.',
  'Пусть всё задуманное получается, а неожиданности будут только приятными.',
];

/**
 * Shared by all callers and counted from zero when the module loads, so one request also shifts
 * the wording of the next.
 */
let written = 0;

/** Stands in for the text generator. Asked again, it says the same in other words. */
export function writeGreeting({
  name,
  length,
  userContext,
  holiday,
}: RootArguments['congratulation']): string {
  // Words without a wish drop out, and a repeated key is wished twice. "Love, Health" ends up as
  // "любви и крепкого здоровья".
  const chosen = userContext.split(/\W+/).flatMap((word) => wishes.get(word) ?? []);
  const wished = new Intl.ListFormat('ru').format(
    chosen.length > 0 ? chosen : ['здоровья', 'радости', 'времени на себя'],
  );
  const occasion = occasions.get(holiday) ?? 'с праздником';
  written += 1;
  // The first call takes index 1, the second sentence; the third call gives 3 % 3 = 0 and takes
  // the first.
  const closing = closings[written % closings.length];

  if (length === 'short')
    return `${name}, ${occasion}! ${written % 2 ? 'Желаю' : 'От души желаю'} ${wished}.`;
  // Any length other than the two named ones gets this middle form.
  if (length !== 'long') return `${name}, поздравляю ${occasion}! Желаю ${wished}. ${closing}`;
  return [
    `${name}, от всей души поздравляю ${occasion}!`,
    `Сегодня хороший день, чтобы остановиться и вспомнить всё доброе, что случилось за год. Желаю ${wished}. ${closing}`,
    'Пусть утро начинается с улыбки, планы сбываются чуть раньше срока, а на важное всегда хватает времени. Обнимаю!',
  ].join('\n\n');
}
