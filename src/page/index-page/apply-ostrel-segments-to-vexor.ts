/*
 * Hands the short segments and the version of the injected configuration to the statistics client,
 * if that can take them. It reads a page global, so it has to run after that is set.
 */
import { OstrelSection } from '@/config';
import { hasKey, isFunction, isPlainObject } from '@/foundation/guards';
import { getGlobalVexorSync, getPageGlobal } from '@/foundation/page';

/** Tells the statistics which segments of the remote configuration this page runs with. */
export function applyOstrelSegmentsToVexor(): void {
  const ostrel = getPageGlobal('__INJECTED_OSTREL__');
  if (!isPlainObject(ostrel)) return;
  const { SEGMENTS, SHORT_SEGMENTS, VERSION } = OstrelSection;
  // One of the three names is enough; a value that is absent goes out as `undefined`.
  const isPresent = Object.keys(ostrel).some(
    (name) => name === SEGMENTS || name === SHORT_SEGMENTS || name === VERSION,
  );
  const vexor = getGlobalVexorSync();
  if (isPresent && hasKey(vexor, 'unsafeSetConfig') && isFunction(vexor.unsafeSetConfig)) {
    vexor.unsafeSetConfig({ o_ss: ostrel[SHORT_SEGMENTS], o_v: ostrel[VERSION] });
  }
}
