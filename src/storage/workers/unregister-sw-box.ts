/** False when no service worker is registered for that address. */
export async function unregisterSwBox(scopeUrl: string): Promise<boolean> {
  const registration = await navigator.serviceWorker.getRegistration(scopeUrl);
  return registration ? registration.unregister() : false;
}
