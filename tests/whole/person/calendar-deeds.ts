import { Sidebar } from '../../screens/sidebar';
import type { Deeds } from './deed';

const hideable = ['Работа', 'Мой календарь', 'Команда'];

export const calendarDeeds: Deeds = {
  'hides or shows a calendar': {
    weigh: ({ form, trouble }) => (form || trouble ? 0 : 4),
    async act(person) {
      const { phone, lots, hidden } = person;
      const title = lots.pick(hideable);
      const isShown = !hidden.delete(title);
      if (isShown) hidden.add(title);
      person.note(`${isShown ? 'hides' : 'shows'} the calendar "${title}"`);
      const sidebar = new Sidebar(phone);
      await sidebar.open();
      await sidebar.calendar(title).setChecked(!isShown);
      await phone.pressBack();
      await sidebar.panel.waitFor({ state: 'hidden' });
    },
  },

  'chooses a view': {
    weigh: ({ form, trouble }) => (form || trouble ? 0 : 4),
    async act(person) {
      person.view = person.view === 'День' ? 'Расписание' : 'День';
      person.note(`chooses the view "${person.view}"`);
      await person.phone.chooseInMenu(person.view);
    },
  },
};
