import { randomInt, randomUUID } from 'node:crypto';
import { DAY_MS, SECOND_MS } from '@/foundation/guards';
import type { ApiResolvers } from './api-call';

const greetings: Record<string, (name: string, holiday: string, wishes: string) => string> = {
  short: (name, holiday, wishes) => `${name}, с праздником! ${holiday} — повод сказать: ${wishes}.`,
  middle: (name, holiday, wishes) =>
    `${name}, поздравляю! Сегодня ${holiday}, и хочется пожелать: ${wishes}. Пусть рядом будут те, с кем легко, а дела складываются сами собой.`,
  long: (name, holiday, wishes) =>
    `${name}, поздравляю от всей души!\n\nСегодня ${holiday} — хороший день, чтобы остановиться и вспомнить всё доброе, что случилось за год. Желаю вот чего: ${wishes}.\n\nПусть утро начинается с улыбки, планы сбываются чуть раньше срока, а на важное всегда хватает времени. Обнимаю!`,
};

interface GreetingArguments {
  name: string;
  length: string;
  userContext: string;
  holiday: string;
}

/** Stands in for services that the calendar asks through the same API: links, calls, greetings. */
export const serviceResolvers: ApiResolvers = {
  /** Links lead through the server for a day; a fault may let them expire earlier, or long ago. */
  clickerLinksMobile: ({ links }: { links: string[] }, { origin, takeFault }) => {
    const expired = takeFault('expired-links');
    const lifeMs = expired ? Number(expired.value ?? 0) * SECOND_MS : DAY_MS;
    const expires = Math.floor((Date.now() + lifeMs) / SECOND_MS);
    return links.map((original) => ({
      original,
      clickerLink: `${origin}/host/clicker?e=${expires}&url=${encodeURIComponent(original)}`,
    }));
  },

  createCallLink: ({ input }: { input: { type?: string | null } }) => {
    const id = randomUUID().slice(0, 8);
    return {
      link: `https://calls.korvalo.example/${input.type ?? 'call'}/${id}`,
      expiresOn: new Date(Date.now() + 30 * DAY_MS).toISOString(),
      numericID: String(randomInt(100_000_000, 1_000_000_000)),
      pin: String(randomInt(1000, 10_000)),
    };
  },

  congratulation: ({ name, length, userContext, holiday }: GreetingArguments) => {
    const write = greetings[length] ?? greetings.middle;
    return write?.(name || 'Дорогой друг', holiday, userContext || 'здоровья, радости и времени на себя');
  },
};
