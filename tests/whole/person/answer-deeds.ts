import type { Locator } from '@playwright/test';
import type { Deeds } from './deed';
import { open } from './event-deeds';
import { areTogether } from './told-events';

const answers = { Иду: 'ACCEPTED', 'Не иду': 'DECLINED', 'Может быть': 'TENTATIVE' } as const;

/** How late a screen may be with what it shows. */
const LATE_MS = 10_000;

/** The organizer may take it away at any moment. */
const isPressed = (button: Locator) => button.and(button.page().locator('[aria-pressed=true]')).isVisible();

export const answerDeeds: Deeds = {
  'opens an invitation': {
    weigh: ({ form, findsNothing }) => (form ? 0 : findsNothing ? 1 : 10),
    act: (person) => open(person, 'guest'),
  },

  answers: {
    weigh: ({ form }) => (form?.told.role === 'guest' && !form.onItsWay ? 40 : 0),
    async act(person) {
      const { lots, screen, told, form, traffic } = person;
      if (!form) return;
      const answer = lots.pick(['Иду', 'Не иду', 'Может быть'] as const);
      const button = screen.getButton(answer);
      // The organizer may just have deleted it.
      if (!(await button.isVisible())) return;
      const isGiven = await isPressed(button);
      // One that is pressed tells of its own time.
      const isFirst = !isGiven && form.told.fields.get('answer')?.values.includes('NEEDS_ACTION');
      const range = isFirst && answer === 'Иду' ? 'unasked' : 'Только это событие';
      const wish = told.begin('change', form.told, range, { answer: answers[answer] });
      if (isGiven) {
        person.note(`wants to answer "${answer}", which is pressed`);
        // In trouble nobody can know better.
        if (person.trouble) return;
        await person.waitForQuiet();
        await person.closeOffers();
        await person.page.waitForTimeout(LATE_MS);
        if (await isPressed(button)) told.confirm(wish);
        return;
      }
      if (await button.isDisabled()) {
        person.note('cannot answer yet');
        return;
      }
      person.note(`answers "${answer}"`);
      await person.hear();
      // The newest answer takes the place of those that have failed, whichever times these were for.
      for (const earlier of told.open)
        if (earlier.look.answer && areTogether(earlier.opened, form.told)) earlier.isGivenUp = true;
      const tappedAt = Date.now();
      await button.click();
      await person.awaitEnd(wish, 'Сохранить', async () => {
        // It looks pressed as soon as it is tapped. On a slow network the phone is busy with other things for long.
        const isSent = traffic.hasDone('ReactEvent', tappedAt) || traffic.isQuiet();
        return isSent && (await isPressed(button));
      });
    },
  },
};
