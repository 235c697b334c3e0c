/*
 * Keeps the lines about a call in a description in step with the call itself.
 */
import { escapeHtml } from '@/client/models';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { removeCallInfo, toCallInfo, writeCallInfo } from '@/config/vocabulary/call-info';

export interface CallInfo {
  id?: string | number | null;
  password?: string | number | null;
}

/** Writes, replaces or removes the lines with a call's id and access code. */
export function mergeCallInfoIntoDescription(
  description: string,
  callInfo?: CallInfo | null,
  isRich = FORMATTED_EVENT_DESCRIPTION_ENABLED,
): string {
  // An id without a code, or a code without an id, counts as no call, and so does 0: the block is
  // removed.
  if (!callInfo?.id || !callInfo.password) return removeCallInfo(description);
  // Only rich descriptions are markup; in plain text an escaped "<" would show as "&lt;".
  const toText = (value: string | number) => (isRich ? escapeHtml(String(value)) : String(value));
  return writeCallInfo(description, toCallInfo(toText(callInfo.id), toText(callInfo.password)), isRich);
}
