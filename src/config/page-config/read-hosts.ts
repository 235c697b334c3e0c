import { defaultHosts, type HostName } from '../default-addresses';
import type { Features } from '../features';

/** Reads members of the setting "all-hosts"; an empty one counts as missing. */
export function createHostReader(store: Features): (name: HostName) => string {
  const hosts = store.getAsJSON<Partial<Record<HostName, string>>>('all-hosts', {});
  return (name) => hosts[name] || defaultHosts[name];
}
