/** Somebody offered by the address book or the messenger. A person with two addresses is two contacts. */
export interface Contact {
  id: string;
  uniqueKey: string;
  email: string;
  name: string;
  nick: string;
}
