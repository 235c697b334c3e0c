import { readSolution } from './challenge-storage';
import type { Challenge429Handlers } from './handle-challenge';

export const SOLUTION_HEADER = 'solution429';

type HostList = 'all' | readonly string[];

export interface Challenge429Options extends Challenge429Handlers {
  /** Hosts that the installer acts for. */
  corsDomainsWithStalvo?: HostList;
  /** Hosts that receive the solution header: all by default. */
  corsDomainsWithHeader?: HostList;
}

function includesHost(hosts: HostList, host: string): boolean {
  return hosts === 'all' || hosts.includes(host);
}

export function isHandledHost({ corsDomainsWithStalvo = [] }: Challenge429Options, host: string): boolean {
  return includesHost(corsDomainsWithStalvo, host);
}

/** The solution to send to the host, if there is one and the host may get it. */
export function getSolutionFor(
  { corsDomainsWithHeader = 'all' }: Challenge429Options,
  host: string,
): string | null {
  return includesHost(corsDomainsWithHeader, host) ? readSolution(host) : null;
}
