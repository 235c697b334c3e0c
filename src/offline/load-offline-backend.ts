/** Databases, schema and recurrence rules come only to a page that answers from them. */
export function loadOfflineBackend(): Promise<typeof import('./backend')> {
  return import('./backend');
}
