/*
 * Marks tell the links which way an operation goes. Most travel among its variables, which the server ignores when
 * the document does not declare them; the others stay in the page.
 */

type Variables = Record<string, unknown>;

interface MarkedOperation {
  variables: Variables;
}

interface OperationInContext {
  getContext(): Readonly<Record<string, unknown>>;
  setContext(context: Record<string, unknown>): unknown;
}

const ONLINE_ONLY = 'Calendar-Online-Only';
const OFFLINE_ONLY = 'Calendar-Offline-Only';
const PREFETCH = 'Calendar-Prefetch';
const BACKEND_SYNC = 'Calendar-Backend-Sync';
const CACHE_SAVE_DISALLOWED = 'Calendar-Disallow-Offline-Cache-Save';
const DELETE_CREATED_DISALLOWED = 'Calendar-Disallow-Delete-Offline-Created-Entities';

/** Marks the given variables themselves. */
function mark<V extends Variables>(variables: V, name: string): V {
  return Object.assign(variables, { [name]: 1 });
}

function isMarked({ variables }: MarkedOperation, name: string): boolean {
  return Boolean(variables[name]);
}

/** The server answers, whatever the settings say. */
export function markOnlineOnly<V extends Variables>(variables: V): V {
  return mark(variables, ONLINE_ONLY);
}

export function isOnlineOnly(operation: MarkedOperation): boolean {
  return isMarked(operation, ONLINE_ONLY);
}

export function unmarkOnlineOnly({ variables }: MarkedOperation): void {
  delete variables[ONLINE_ONLY];
}

/** The local backend answers, and nothing is queued. */
export function markOfflineOnly(variables: Variables = {}): Variables {
  return mark(variables, OFFLINE_ONLY);
}

export function isOfflineOnly(operation: MarkedOperation): boolean {
  return isMarked(operation, OFFLINE_ONLY);
}

export function unmarkOfflineOnly(source: MarkedOperation | Variables): void {
  const { variables } = source;
  const marked = typeof variables === 'object' && variables !== null ? variables : source;
  Reflect.deleteProperty(marked, OFFLINE_ONLY);
}

/** Fetched ahead for the local databases. */
export function markPrefetch<V extends Variables>(variables: V): V {
  return mark(variables, PREFETCH);
}

export function isPrefetch(operation: MarkedOperation): boolean {
  return isMarked(operation, PREFETCH);
}

/** A change that was made offline, on its way to the server. */
export function markBackendSync<V extends Variables>(variables: V): V {
  return mark(variables, BACKEND_SYNC);
}

export function isBackendSync(operation: MarkedOperation): boolean {
  return isMarked(operation, BACKEND_SYNC);
}

/** Such an answer is older than a change that is still on its way, and must not be stored over it. */
export function setOfflineCacheSaveDisallowed(operation: OperationInContext, isDisallowed: boolean): void {
  operation.setContext({ [CACHE_SAVE_DISALLOWED]: isDisallowed });
}

export function isOfflineCacheSaveDisallowed(operation: OperationInContext): boolean {
  return Boolean(operation.getContext()[CACHE_SAVE_DISALLOWED]);
}

/** What was created offline may be missing from the answer only because the server has not heard of it yet. */
export function setDeleteOfflineCreatedDisallowed(
  operation: OperationInContext,
  isDisallowed: boolean,
): void {
  operation.setContext({ [DELETE_CREATED_DISALLOWED]: isDisallowed });
}

export function isDeleteOfflineCreatedDisallowed(operation: OperationInContext): boolean {
  return Boolean(operation.getContext()[DELETE_CREATED_DISALLOWED]);
}
