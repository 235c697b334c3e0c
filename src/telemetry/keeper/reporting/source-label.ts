import { serviceHosts } from '@/config/default-addresses';
import type { TimerTree } from '../timers/timer-tree';

function isUnder(domain: string): RegExp {
  return new RegExp(`^(?:https?:)?//(?:[^/]+\\.)?${domain.replace(/\./g, '\\.')}(?:[:/]|$)`);
}

const labels: [pattern: RegExp, label: string][] = [
  [/\/(?:ph|ag)\//, 'portal'],
  [/\/hb\//, 'quimbel'],
  [/\/pkgs\//, 'pkgs'],
  [isUnder(serviceHosts.images), 'imgs'],
  [isUnder(serviceHosts.ormek), 'ormek'],
  [isUnder(serviceHosts.main), 'korvalo'],
  [/\/\/top-/, 'top'],
  [/analytics/, 'analyt'],
];

/** Names the service that a script or resource comes from. */
function getSourceLabel(address: string): string {
  const label = labels.find(([pattern]) => pattern.test(address))?.[1];
  return label ?? (address.includes(`//${location.host}/`) ? 'host' : 'unk');
}

/** Errors in scripts without a cross-origin setting tell nothing: this shows where such scripts come from. */
export function checkScriptOrigins(system: TimerTree): void {
  const scripts = [...document.querySelectorAll('script')];
  if (scripts.length === 0) return;
  const group = system.group('mc-srp', 0, true);
  for (const { src, crossOrigin } of scripts.reverse()) {
    if (src && crossOrigin === null) group.add(getSourceLabel(src), 0, 1);
  }
  group.stop(1);
}
