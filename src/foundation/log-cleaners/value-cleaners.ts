import { isString } from '@/foundation/guards';

/** Gives what may be logged of the value; the path leads to it, from an argument's position on. */
export type ValueCleaner = (value: unknown, path: readonly string[]) => unknown;

const CUT_MARK = '<<CUT>>';

/**
 * Cuts values by name: those below a key of that name, and in texts those of query parameters and JSON members.
 * `name` is a pattern; without `isExact` it may also be a part of the name, set off by a dot, an underscore or a
 * hyphen.
 */
export function createPropCleaner(name: string, isExact = false): ValueCleaner {
  // Parts of names are bounded: a long text by somebody else must not keep the cleaner busy for seconds.
  const key = isExact ? name : `(?:[a-z._-]{0,64}[._-])?(?:${name})(?:[._-][a-z._-]{0,64})?`;
  const parameter = isExact ? name : `(?:[^=&?]{0,64}[._-])?(?:${name})(?:[._-][^=&?]{0,64})?`;
  const keyPattern = new RegExp(`^(?:${key})$`, 'i');
  const parameterPattern = new RegExp(`(^|[&?])(${parameter})=[^&\\s]*`, 'gi');
  // An address within an address is encoded as a whole, once or more often.
  const innerPattern = new RegExp(
    `(%((?:25)*)(?:26|3F)(?:${key})%\\2(?:3D))(?:(?!%\\2(?:26))[^&\\s"])*`,
    'gi',
  );
  // Requests carry JSON within JSON, so that quotation marks may be escaped, also more than once. Those within the
  // value have twice as many backslashes as the one that opens it, and one more.
  const memberPattern = new RegExp(
    `("(?:${key})\\\\*"\\s*:\\s*(\\\\*)")(?:[^"\\\\]|\\\\+[^"\\\\]|(?:\\2\\2\\\\\\\\)*\\2\\2\\\\")*`,
    'gi',
  );
  return (value, path) => {
    if (path.some((element) => keyPattern.test(element))) return CUT_MARK;
    if (!isString(value)) return value;
    const outer = value.includes('=') ? value.replace(parameterPattern, `$1$2=${CUT_MARK}`) : value;
    const text = outer.includes('%') ? outer.replace(innerPattern, `$1${CUT_MARK}`) : outer;
    return text.includes('"') ? text.replace(memberPattern, `$1${CUT_MARK}`) : text;
  };
}

const emailCleaner = createPropCleaner('x?email');
export const tokenCleaner = createPropCleaner(
  [
    '(?:x-)?(?:csrf-)?(?:(?:public)?access|act|amp|auth|api|bearer|secret|client|shared|sharing|silent|user|session)?[-_]?token',
    // The links of letters name their event by a token.
    'shar_uid',
    // Whoever has them can open the file.
    'shareID|publicId|weblink_list',
    'action(?:=|%3D)eventView(?:&|%26)uid',
  ].join('|'),
  true,
);
const cookieCleaner = createPropCleaner('cookie');

const cutAuthorization = createPropCleaner('authorization');
const credentialsPattern = /\b(Bearer|ZuntalToken)(\s+|%20)[\w.~+/=-]+/gi;

/** The header of that name, and what it holds wherever a text quotes it. */
export const authorizationCleaner: ValueCleaner = (value, path) => {
  const cleaned = cutAuthorization(value, path);
  return isString(cleaned) ? cleaned.replace(credentialsPattern, `$1$2${CUT_MARK}`) : cleaned;
};

/**
 * In requests: the address of a calendar is the `URL` of its import, and the variable `url` of the check before it. A
 * download names its file as `path`.
 */
const openMember = /^(?:.+\.)?URL$|^variables\.url$|^input\.path$/;
const openMemberPattern = /("(?:URL|variables\\*":{\\*"url|input\\*":{\\*"path)\\*":\\*")[^"\\]+/g;
/** In the address of the page that imports a calendar, in those of attached files, and in what the device calls them. */
const openLinkPattern =
  /(calendar(?:\/|%(?:25)*2F)import(?:\/|%(?:25)*2F)|\/public\/|\/weblink\/\w+[/?]|\bcloud:)[^&?#\s"\\]+/g;

/** Whoever has such an address can read what is there. */
export const openLinkCleaner: ValueCleaner = (value, path) => {
  if (openMember.test(path.slice(-2).join('.'))) return CUT_MARK;
  if (!isString(value)) return value;
  return value.replace(openMemberPattern, `$1${CUT_MARK}`).replace(openLinkPattern, `$1${CUT_MARK}`);
};

/** What no log may hold, whatever is logged. */
export const defaultLogCleaners: readonly ValueCleaner[] = [
  emailCleaner,
  tokenCleaner,
  cookieCleaner,
  authorizationCleaner,
  openLinkCleaner,
];

/** For texts that leave the page outside of any log entry. */
export function cleanText(text: string): string {
  return String(defaultLogCleaners.reduce<unknown>((cleaned, clean) => clean(cleaned, []), text));
}
