import { matchPath } from 'react-router';
import { tryOr } from '@/foundation/functions';

export interface RouteMatch {
  /** Text of each named segment, decoded as the router decodes it. */
  readonly params: Readonly<Record<string, string | undefined>>;
}

/** Matches the whole path by the router's rules: letter case and trailing slashes do not matter. */
export function matchRoute(path: string, template: string): RouteMatch | null {
  const match = matchPath(template, path);
  if (!match) return null;
  const params = Object.entries(match.params).map(([name, value = '']) => [
    name,
    tryOr(() => decodeURIComponent(value), value),
  ]);
  return { params: Object.fromEntries(params) };
}
