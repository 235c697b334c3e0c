import { CallProvider } from '@/config';
import { CALLS_V3, CREATE_TESMAR_CALLS_LINK_VIA_INTRANET } from '@/config/constants';
import { CALL_PROVIDER_LABELS } from '@/ui/text';

export interface CallOption {
  value: CallProvider;
  label: string;
}

/** On a phone the parent brand's calls can be had from the intranet alone. */
export function getCallCreateOptions(
  listed: readonly string[] = CALLS_V3,
  hasIntranetPath = CREATE_TESMAR_CALLS_LINK_VIA_INTRANET,
): CallOption[] {
  return [CallProvider.ZUNTAL, CallProvider.TESMAR, CallProvider.TRUECONF]
    .filter((provider) => listed.includes(provider) && (provider !== CallProvider.TESMAR || hasIntranetPath))
    .map((value) => ({ value, label: CALL_PROVIDER_LABELS[value] }));
}

/** The provider that a single tap uses. One that is remembered but no longer offered could only fail. */
export function getDefaultProvider(
  options: readonly CallOption[],
  remembered: CallProvider | null,
): CallProvider | undefined {
  return options.find(({ value }) => options.length === 1 || value === remembered)?.value;
}
