/*
 * Two deeds that book a meeting room in the open form and give it up again. Both weigh 0 unless
 * the form holds the person's own single event and nothing is on its way, and hasRoom decides
 * which of the two is possible. Both work the planner through toggle, which then records the
 * outcome in form.look, where the next weighing finds it.
 */
import { PlannerScreen } from '../../screens/planner-screen';
import type { Deeds } from './deed';
import type { Person } from './person';

/** Nobody else books it. */
const NAME = 'Ладога';
const ROOM = `room ${NAME}`;

/**
 * What the form holds wins over what was told, since ?? goes on only from null or undefined. Of
 * several told values the last counts.
 */
export const hasRoom = ({ form }: Person) =>
  Boolean(form?.look[ROOM] ?? form?.told.fields.get(ROOM)?.values.at(-1));

const canChoose = ({ form, life, trouble }: Person) =>
  Boolean(
    life.hasRooms && !trouble && form && !form.onItsWay && form.told.role === 'own' && !form.told.series,
  );

async function toggle(person: Person, isWanted: boolean): Promise<void> {
  const planner = new PlannerScreen(person.top);
  person.note(isWanted ? `books "${NAME}"` : `does without "${NAME}"`);
  await (isWanted ? planner.prompt : planner.getChosen(NAME)).click();
  await planner.getChip(NAME).click();
  await planner.done.click();
  // The look changes only after the form shows the outcome, so a wait that fails leaves it as it
  // was.
  await (isWanted ? planner.getChosen(NAME) : planner.prompt).waitFor();
  if (person.form) person.form.look[ROOM] = isWanted ? '1' : '';
}

export const roomDeeds: Deeds = {
  'books a room': {
    weigh: (person) => (canChoose(person) && !hasRoom(person) ? 8 : 0),
    async act(person) {
      // Only what is still to come can have one.
      if ((await person.readRange()) > '2027-03-19') await toggle(person, true);
    },
  },

  'does without the room': {
    // The person has another meeting there at that hour.
    weigh: (person) => (canChoose(person) && hasRoom(person) ? (person.form?.isRoomTaken ? 100 : 4) : 0),
    async act(person) {
      await toggle(person, false);
      // Left true, it would give this deed the weight 100 again as soon as the room is booked once
      // more.
      if (person.form) person.form.isRoomTaken = false;
    },
  },
};
