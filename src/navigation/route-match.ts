import { matchPath } from 'react-router';
import { getOrCreate, tryOr } from '@/foundation/functions';

export interface RouteMatch {
  /** Text of each named segment, decoded as the router decodes it. */
  readonly params: Readonly<Record<string, string | undefined>>;
}

/** Of the last path: every screen asks what it shows, and the router reads the template anew for each answer. */
let known = { path: '', matches: new Map<string, RouteMatch | null>() };

/** Matches the whole path by the router's rules: letter case and trailing slashes do not matter. */
export function matchRoute(path: string, template: string): RouteMatch | null {
  if (path !== known.path) known = { path, matches: new Map() };
  return getOrCreate(known.matches, template, () => findMatch(path, template));
}

function findMatch(path: string, template: string): RouteMatch | null {
  const match = matchPath(template, path);
  if (!match) return null;
  const params = Object.entries(match.params).map(([name, value = '']) => [
    name,
    tryOr(() => decodeURIComponent(value), value),
  ]);
  return { params: Object.fromEntries(params) };
}
