import { useEffect } from 'react';
import { CallProvider } from '@/config';
import { TRUECONF_PLUGIN_ENABLED } from '@/config/constants';
import { ModalId, useModalManager } from '@/ui/modals';
import { createStateCell, useStateCell } from '@/ui/state';
import { getCreateCallMethod, saveCreateCallMethod } from './call-method-storage';
import type { CreatedCall } from './request-call-link';

/** Undefined until the storage has answered. */
const rememberedProvider = createStateCell<CallProvider | null | undefined>(undefined);

export function useCallLinkCreation() {
  const modals = useModalManager();
  const selectedMethod = useStateCell(rememberedProvider);
  useEffect(() => void getCreateCallMethod().then(rememberedProvider), []);

  async function createCallLink(provider: CallProvider, eventTitle: string): Promise<CreatedCall> {
    rememberedProvider(provider);
    await saveCreateCallMethod(provider);
    if (provider === CallProvider.TRUECONF && TRUECONF_PLUGIN_ENABLED) {
      // The plug-in writes its link into the form by itself.
      modals?.showModal(ModalId.TRUECONF_PLUGIN);
      return {};
    }
    const { requestCallLink } = await import('./request-call-link');
    return requestCallLink(provider, eventTitle);
  }

  return { selectedMethod, createCallLink };
}
