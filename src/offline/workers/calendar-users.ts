/** An entry for everybody whose calendar has been opened here. Stays when the files go. */
const USER_CACHE = 'users';

export async function addCalendarUser(email: string): Promise<void> {
  if (email) await (await caches.open(USER_CACHE)).put(`/${encodeURIComponent(email)}`, new Response());
}

export async function hasSeveralUsers(): Promise<boolean> {
  return (await (await caches.open(USER_CACHE)).keys()).length > 1;
}
