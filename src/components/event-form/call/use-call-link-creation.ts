/*
 * Gives the call row the remembered provider and a function that makes a link with a chosen one.
 * That function first saves the choice, then either opens the plug-in's modal and returns an empty
 * result or loads the request code and asks for a link.
 */
import { useEffect } from 'react';
import { CallProvider } from '@/config';
import { TRUECONF_PLUGIN_ENABLED } from '@/config/constants';
import { ModalId, useModalManager } from '@/ui/modals';
import { useStateCell } from '@/ui/state';
import { callMethod, getCreateCallMethod, saveCreateCallMethod } from './call-method-storage';
import type { CreatedCall } from './request-call-link';

export function useCallLinkCreation() {
  const modals = useModalManager();
  const { value, loading } = useStateCell(callMethod.state);
  // The result is dropped, as the value is taken from the state cell; void keeps the promise from
  // being returned to React as a cleanup.
  useEffect(() => void getCreateCallMethod(), []);

  async function createCallLink(provider: CallProvider, eventTitle: string): Promise<CreatedCall> {
    await saveCreateCallMethod(provider);
    if (provider === CallProvider.TRUECONF && TRUECONF_PLUGIN_ENABLED) {
      // The plug-in writes its link into the form by itself.
      modals?.showModal(ModalId.TRUECONF_PLUGIN);
      return {};
    }
    const { requestCallLink } = await import('./request-call-link');
    return requestCallLink(provider, eventTitle);
  }

  return { selectedMethod: loading ? undefined : value, createCallLink };
}
