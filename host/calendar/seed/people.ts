import { contacts } from '../../mail-api/contacts';

function getColleague(nick: string): { name: string; email: string } {
  const contact = contacts.find((person) => person.nick === nick);
  if (!contact?.emails[0]) throw new Error(`"${nick}" is not in the address book`);
  return { name: contact.display_name, email: contact.emails[0] };
}

/** Those in the address book who have an account on the calendar server as well. */
export const colleagues = {
  oleg: getColleague('oleg.belov'),
  olga: getColleague('olga.krylova'),
  denis: getColleague('denis.sokolov'),
  darya: getColleague('darya.zimina'),
};
