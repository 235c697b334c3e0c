import type { EventFormState, SetEventFormState } from '@/components/form-model';
import { useEventFormSdkHandlers } from './use-event-form-sdk-handlers';

/** Draws nothing: it is a component so that its code loads only where the plug-in is offered. */
export function CallPluginLink({ state, setState }: { state: EventFormState; setState: SetEventFormState }) {
  useEventFormSdkHandlers(state, setState);
  return null;
}
