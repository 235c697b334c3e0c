import type { Deeds } from './deed';

export const leavingDeeds: Deeds = {
  'goes back': {
    weigh: ({ form }) => {
      if (!form) return 0;
      if (form.onItsWay) return 40;
      return form.failed.length > 0 ? 15 : 2;
    },
    act: (person) => person.leave(),
  },

  'lets the phone sleep for a moment': {
    weigh: () => 3,
    async act(person) {
      person.note('lets the phone sleep for a moment');
      for (const frame of person.page.frames().slice(1))
        for (const isHidden of [true, false])
          await frame.evaluate((value) => window.hostView?.setHidden(value), isHidden).catch(() => undefined);
    },
  },
};
