const PARAM = 'shared-status';

export type SharedStatus = 'ok' | 'already';

let consumed: { status: SharedStatus | undefined } | undefined;

function takeFromAddress(): SharedStatus | undefined {
  const address = new URL(window.location.href);
  const status = address.searchParams.get(PARAM);
  if (status !== 'ok' && status !== 'already') return undefined;
  address.searchParams.delete(PARAM);
  // A reload must not tell the result again.
  window.history.replaceState({}, '', address);
  return status;
}

/**
 * How the import of a shared calendar ended, as the service that sent the person here tells in the address. Start-up
 * asks before the router changes the address; the answer stays for whoever shows it.
 */
export function consumeSharedStatusParam(): SharedStatus | undefined {
  consumed ??= { status: takeFromAddress() };
  return consumed.status;
}
