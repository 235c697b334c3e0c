/*
 * Builds the addresses of the cloud's viewer, takes them apart and compares them with what is
 * expected. Failures found on the way come back as an error code beside a null or false result,
 * and the first one found ends the work. Parsing and validation both go through readLink, which
 * splits the address and decodes its path; validation then hands the parts to findMismatch. Ids
 * are compared and matched in decoded form, and encoded only when an address is put together.
 */
import { serviceHosts } from '@/config/default-addresses';
import { tryOr } from '@/foundation/functions';
import {
  type CompiledPatterns,
  prepareRegExps,
  type ViewerPatterns,
  validateAttachId,
  validateMessageId,
} from './viewer-patterns';
import { AttachType, Errors, ParamsKeys, type ViewerError, type ViewerQuery } from './viewer-vocabulary';

const PATH_START = '/attaches/';

type Answer<T> = { result: T; error?: undefined } | { result: null; error: ViewerError };

interface ViewerLink {
  encodedAttachId: string;
  messageId: string;
  queryParams: ViewerQuery;
  host?: string;
  attachType?: AttachType;
}

interface ParsedLink {
  host: string;
  messageId: string;
  /** As it stands in the decoded path. */
  encodedAttachId: string;
  /**
   * The names differ from the keys of ViewerQuery, so a parsed link cannot be passed to
   * generateCloudViewerUrl as it is.
   */
  queryParams: { xEmail: string | null; folderId?: string; backUrl?: string };
}

interface ExpectedLink {
  correctHost: string;
  /**
   * Must be in decoded form, "1;2" and not "1%3B2", since it is compared with the decoded path.
   */
  correctAttachId: string;
  correctMessageId: string;
  correctQueryParams: ViewerQuery;
}

const refuse = (error: ViewerError) => ({ result: null, error });
const decode = (text: string) => tryOr(() => decodeURIComponent(text), null);

/** Where the cloud's viewer shows an attachment of a letter. */
export function generateCloudViewerUrl(
  { encodedAttachId, messageId, queryParams, host = serviceHosts.cloud, attachType }: ViewerLink,
  { validateIds = true, regExps }: { validateIds?: boolean; regExps?: ViewerPatterns } = {},
): Answer<string> {
  // Decoded first, so that "1%3B2" and "1;2" lead to the same address: the joined ids are encoded
  // once, at the end.
  const attachId = decode(encodedAttachId);
  if (attachId === null) return refuse(Errors.Decode);
  if (!queryParams[ParamsKeys.XEmail]) return refuse(Errors.Email);
  // Without an attachType there is no pattern to choose, so the ids go in unchecked.
  if (validateIds && attachType) {
    const { attachesRegExps, messageIdsRegExps } = prepareRegExps(regExps);
    if (!validateAttachId(attachType, attachId, attachesRegExps)) return refuse(Errors.AttachId);
    if (!validateMessageId(attachType, messageId, messageIdsRegExps)) return refuse(Errors.MessageId);
  }
  const query = Object.entries(queryParams).map(([key, value = '']) => {
    // The way back may come encoded already, and must not be encoded twice.
    const plain = key === ParamsKeys.BackUrl ? (decode(value) ?? value) : value;
    return `${encodeURIComponent(key)}=${encodeURIComponent(plain)}`;
  });
  return {
    result: `https://${host}${PATH_START}${encodeURIComponent(`${messageId};${attachId}`)}?${query.join('&')}`,
  };
}

function parseUrl(address: string, pattern: RegExp) {
  // The pattern sees the raw text before URL can normalise it, so "http:" or a port is refused
  // here although URL would accept both.
  const url = pattern.test(address) ? tryOr(() => new URL(address), null) : null;
  return (
    url && {
      host: url.hostname,
      attachPath: url.pathname.replace(PATH_START, ''),
      queryParams: url.searchParams,
    }
  );
}

function parseAttachDetails(path: string, pathPattern: RegExp, emlPattern: RegExp) {
  const [, messageId, rest = ''] = pathPattern.exec(path) ?? [];
  if (messageId === undefined) return null;
  // With "0;1;2;3;4" as the rest, "0" joins the message id and "1;2;3;4" is the attachment. With
  // "1;2" this pattern fails, and the whole rest is the attachment id.
  const [, innerPath, innerId] = emlPattern.exec(rest) ?? [];
  return innerPath && innerId
    ? { messageId: `${messageId};${innerPath}`, encodedAttachId: innerId }
    : { messageId, encodedAttachId: rest };
}

function readLink(address: string, patterns: CompiledPatterns, expectedHost?: string): Answer<ParsedLink> {
  const url = parseUrl(address, patterns.urlPartsReg);
  if (!url) return refuse(Errors.Url);
  // Only validation passes a host; plain parsing accepts any.
  if (expectedHost !== undefined && url.host !== expectedHost) return refuse(Errors.Host);
  const path = decode(url.attachPath);
  if (path === null) return refuse(Errors.Decode);
  const ids = parseAttachDetails(path, patterns.attachPathReg, patterns.emlFormatId);
  if (!ids) return refuse(Errors.Ids);
  const folderId = url.queryParams.get(ParamsKeys.FolderId);
  const backUrl = url.queryParams.get(ParamsKeys.BackUrl);
  // Empty or absent folder and back addresses are left out, while a missing email stays as null.
  // The folder "0" is a non-empty string and is kept.
  const queryParams = {
    xEmail: url.queryParams.get(ParamsKeys.XEmail),
    ...(folderId && { folderId }),
    ...(backUrl && { backUrl }),
  };
  return { result: { host: url.host, ...ids, queryParams } };
}

export function parseCloudViewerUrl(address: string, regExps?: ViewerPatterns): Answer<ParsedLink> {
  return readLink(address, prepareRegExps(regExps));
}

function findMismatch(
  { encodedAttachId: attachId, messageId, queryParams }: ParsedLink,
  type: AttachType,
  expected: ExpectedLink,
  patterns: CompiledPatterns,
): ViewerError | undefined {
  // A parameter that is empty or absent in the expected link is not compared, whatever the address
  // holds.
  const differs = (key: keyof ViewerQuery, found: string | null | undefined) => {
    const wanted = expected.correctQueryParams[key];
    return Boolean(wanted) && wanted !== found;
  };
  // Equality alone is not enough: the id must also fit the kind, so an expected id of the wrong
  // kind is refused as well.
  if (attachId !== expected.correctAttachId || !validateAttachId(type, attachId, patterns.attachesRegExps))
    return Errors.AttachId;
  if (
    messageId !== expected.correctMessageId ||
    !validateMessageId(type, messageId, patterns.messageIdsRegExps)
  )
    return Errors.MessageId;
  if (differs(ParamsKeys.XEmail, queryParams.xEmail)) return Errors.Email;
  if (differs(ParamsKeys.BackUrl, queryParams.backUrl)) return Errors.BackUrl;
  // A letter that is not sent yet lies in no folder.
  if (type !== AttachType.Temporary && differs(ParamsKeys.FolderId, queryParams.folderId))
    return Errors.FolderId;
  return undefined;
}

export function validateCloudViewerUrl(
  address: string,
  attachType: AttachType,
  expected: ExpectedLink,
  regExps?: ViewerPatterns,
): { result: boolean; error?: ViewerError } {
  const patterns = prepareRegExps(regExps);
  const link = readLink(address, patterns, expected.correctHost);
  const error = link.result ? findMismatch(link.result, attachType, expected, patterns) : link.error;
  return error ? { result: false, error } : { result: true };
}
