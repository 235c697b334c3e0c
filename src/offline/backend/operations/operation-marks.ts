import { isObject } from '@/foundation/guards';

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

function createMark(name: string) {
  return {
    /** Marks the given variables themselves. */
    mark: <V extends Variables>(variables: V): V => Object.assign(variables, { [name]: 1 }),
    isMarked: ({ variables }: MarkedOperation) => Boolean(variables[name]),
    unmark(source: MarkedOperation | Variables): void {
      Reflect.deleteProperty(isObject(source.variables) ? source.variables : source, name);
    },
  };
}

function createContextMark(name: string) {
  return {
    setMark(operation: OperationInContext, isMarked: boolean): void {
      operation.setContext({ [name]: isMarked });
    },
    hasMark: (operation: OperationInContext) => Boolean(operation.getContext()[name]),
  };
}

/** The server answers, whatever the settings say. */
export const {
  mark: markOnlineOnly,
  isMarked: isOnlineOnly,
  unmark: unmarkOnlineOnly,
} = createMark('Calendar-Online-Only');

const offlineOnly = createMark('Calendar-Offline-Only');
/** The local backend answers, and nothing is queued. */
export const markOfflineOnly = (variables: Variables = {}) => offlineOnly.mark(variables);
export const { isMarked: isOfflineOnly, unmark: unmarkOfflineOnly } = offlineOnly;

/** Fetched ahead for the local databases. */
export const { mark: markPrefetch, isMarked: isPrefetch } = createMark('Calendar-Prefetch');

/** A change that was made offline, on its way to the server. */
export const { mark: markBackendSync, isMarked: isBackendSync } = createMark('Calendar-Backend-Sync');

/** Such an answer is older than a change that is still on its way, and must not be stored over it. */
export const { setMark: setOfflineCacheSaveDisallowed, hasMark: isOfflineCacheSaveDisallowed } =
  createContextMark('Calendar-Disallow-Offline-Cache-Save');

/** What was created offline may be missing from the answer only because the server has not heard of it yet. */
export const { setMark: setDeleteOfflineCreatedDisallowed, hasMark: isDeleteOfflineCreatedDisallowed } =
  createContextMark('Calendar-Disallow-Delete-Offline-Created-Entities');
