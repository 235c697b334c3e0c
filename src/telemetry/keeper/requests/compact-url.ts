import { serviceHosts } from '@/config/default-addresses';

const longestName = 24;

function onHost(host: string, rest: string): RegExp {
  return new RegExp(`^(?:https?:)?//${host.replace(/\./g, '\\.')}${rest}`);
}

const replacements: readonly [pattern: RegExp, replacement: string][] = [
  [onHost(serviceHosts.cloud, '.*?/api/+v1/+'), 'cloud_'],
  [onHost(serviceHosts.thumbnails, '.*?/thumb/xw\\d*'), 'thumb'],
  // Scheme, host, query and the API's version tell nothing.
  [/^(https?:)?\/\/.*?\/+|\/*\?+.+|^\/|api\/+v1\/+/gi, ''],
  // The folder of notes in the cloud, and what is in it.
  [/\/%D0%97%D0%B0%D0%BC%D0%B5%D1%82%D0%BA%D0%B8\/?.*$/gi, ''],
  [/\/*cgi-bin/g, 'pl'],
  [/(^|\/)([0-9-a-f]{2,}-[0-9-a-f-]+)(?=\/|$)/g, '$1uid'],
  [/(^|\/)(\d+|(?:\d|[a-z]+\d)[\da-z]{2,})(?=\/|$)/g, '$1id'],
  [/[^%.a-z\d-]+/g, '_'],
  [/^api_v(\d)/g, 'v$1'],
  [/golang/g, 'go'],
  [/graphql/g, 'gql'],
  [/(_u?id){2,}|%[%a-z\d._]+/g, '_id'],
];

function shortenWord(word: string): string {
  const shorter = word.includes('-')
    ? word.replace(/-([a-z])[a-z]*/g, '$1')
    : word.replace(/([^/-])[aeiou]+/g, '$1');
  return shorter.replace(/([^aeiou])(\1+)/, '$1');
}

/** A short name for an API's address that is the same for all users and events. */
export function compactUrl(url: string): string {
  if (!url) return 'unk';
  let name = url.toLowerCase();
  for (const [pattern, replacement] of replacements) name = name.replace(pattern, replacement);
  if (name.length > longestName) name = name.replace(/([^_]{3,})/g, shortenWord);
  return name.slice(0, longestName).replace(/[_-]+/g, '_');
}
