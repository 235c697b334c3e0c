import { isString } from '@/foundation/guards';
import type { RpcData, RpcPath } from './rpc-types';

/** Sends requests for one path to another. */
export type ProxyRule =
  | ((path: string, method: string, data?: RpcData) => RpcPath | null | undefined | false)
  | {
      active?: boolean;
      /** Methods in upper case; any when absent. */
      type?: string | readonly string[];
      from: string | RegExp;
      /** "$1" stands for a group of the pattern. */
      to: RpcPath;
    };

function fillGroup(text: string, match: RegExpMatchArray): string {
  return text.replace(/\$(\d)/, (_place, group: string) => match[Number(group)] ?? '');
}

function applyRule(rule: ProxyRule, path: string, method: string, data?: RpcData): RpcPath | null {
  if (typeof rule === 'function') return rule(path, method, data) || null;
  const { active, type, from, to } = rule;
  if (active === false || (type && !type.includes(method))) return null;
  if (from === path) return to;
  const match = path.match(from);
  if (!match) return null;
  return isString(to) ? fillGroup(to, match) : { ...to, url: fillGroup(to.url, match) };
}

/** The path that the latest matching rule gives, or the path itself. */
export function applyProxyRules(
  rules: readonly ProxyRule[],
  path: RpcPath,
  { method = 'GET', data }: { method?: string; data?: RpcData },
): RpcPath {
  const text = isString(path) ? path : path.url;
  for (const rule of [...rules].reverse()) {
    const replacement = applyRule(rule, text, method.toUpperCase(), data);
    if (replacement) return replacement;
  }
  return path;
}
