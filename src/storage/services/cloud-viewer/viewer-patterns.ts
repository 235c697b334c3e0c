/*
 * Decides by regular expressions what kind of attachment an id belongs to and whether attachment
 * and message ids suit a given kind. Callers may replace single patterns; prepareRegExps fills in
 * the defaults and compiles the whole set, which the validators then take as an argument. The kind
 * is found by running the same validator over the kinds in a fixed order.
 */
import { AttachType } from './viewer-vocabulary';

/**
 * The path must follow the host directly, and a host with a port does not fit.
 */
const URLPartsReg = /^https:\/?\/?[^:/\s]+\/attaches\/[\w\-.]+[^#?\s]+.*?$/;
const AttachPathReg = /^(\w+);(.*)/;
/**
 * Open at the end, so the longer id of an attached letter, such as twenty digits and ";0", fits
 * too.
 */
const CommonMessageIdReg = /^\d{20}/;
const TemporaryMessageIdReg = /^\w{32}$/;
const CloudAttachIdReg = /^\/public\/.*$/;
const TemporaryAttachIdReg = /^\w{16}/;
const AttachIdReg = /^\w+;\w+/;
const CloudStockAttachIdReg = /^\w+:\w+/;
/** A letter attached to a letter: the path to it, then the four numbers of its own attachment. */
const EmlFormatId = /^([0-9;]+);([0-9]+;[0-9]+;[0-9]+;[0-9]+)/;

type Pattern = string | RegExp;
type AttachPatternName =
  'cloudAttachIdReg' | 'temporaryAttachIdReg' | 'attachIdReg' | 'cloudStockAttachIdReg';

/** Whatever is left out keeps its default. */
export interface ViewerPatterns {
  attachesRegExps?: Partial<Record<AttachPatternName, Pattern>>;
  messageIdsRegExps?: { commonMessageIdReg?: Pattern; temporaryMessageIdReg?: Pattern };
  urlPartsReg?: Pattern;
  attachPathReg?: Pattern;
  emlFormatId?: Pattern;
}

export function prepareRegExps({
  attachesRegExps: ids = {},
  messageIdsRegExps: letters = {},
  ...address
}: ViewerPatterns = {}) {
  // Each call builds new RegExp objects, so a caller's own pattern is not the one that runs. A
  // string that is no valid pattern throws here, even if that pattern is not needed later.
  return {
    attachesRegExps: {
      cloudAttachIdReg: new RegExp(ids.cloudAttachIdReg ?? CloudAttachIdReg),
      temporaryAttachIdReg: new RegExp(ids.temporaryAttachIdReg ?? TemporaryAttachIdReg),
      attachIdReg: new RegExp(ids.attachIdReg ?? AttachIdReg),
      cloudStockAttachIdReg: new RegExp(ids.cloudStockAttachIdReg ?? CloudStockAttachIdReg),
    },
    messageIdsRegExps: {
      commonMessageIdReg: new RegExp(letters.commonMessageIdReg ?? CommonMessageIdReg),
      temporaryMessageIdReg: new RegExp(letters.temporaryMessageIdReg ?? TemporaryMessageIdReg),
    },
    urlPartsReg: new RegExp(address.urlPartsReg ?? URLPartsReg),
    attachPathReg: new RegExp(address.attachPathReg ?? AttachPathReg),
    emlFormatId: new RegExp(address.emlFormatId ?? EmlFormatId),
  };
}

export type CompiledPatterns = ReturnType<typeof prepareRegExps>;

/** In the order in which they are tried: an id may fit several. */
const patternNames = new Map<AttachType, AttachPatternName>([
  [AttachType.Cloud, 'cloudAttachIdReg'],
  [AttachType.CloudStock, 'cloudStockAttachIdReg'],
  [AttachType.Attach, 'attachIdReg'],
  [AttachType.Temporary, 'temporaryAttachIdReg'],
]);

export function validateAttachId(
  type: AttachType,
  id: string,
  patterns: CompiledPatterns['attachesRegExps'],
): boolean {
  const name = patternNames.get(type);
  return name !== undefined && patterns[name].test(id);
}

export function validateMessageId(
  type: AttachType,
  id: string,
  patterns: CompiledPatterns['messageIdsRegExps'],
): boolean {
  // A temporary letter has its own id form of exactly 32 word characters; the other known kinds
  // share the common one.
  if (type === AttachType.Temporary) return patterns.temporaryMessageIdReg.test(id);
  return patternNames.has(type) && patterns.commonMessageIdReg.test(id);
}

export function getAttachTypeByAttachId(id: string | undefined, regExps?: ViewerPatterns): AttachType | null {
  if (!id) return null;
  const { attachesRegExps } = prepareRegExps(regExps);
  // "1234567890123456;1" fits both Attach and Temporary, and is Attach because that is tried
  // first.
  return [...patternNames.keys()].find((type) => validateAttachId(type, id, attachesRegExps)) ?? null;
}

export function isTempAttach(messageId: string, pattern: Pattern = TemporaryMessageIdReg): boolean {
  return new RegExp(pattern).test(messageId);
}
