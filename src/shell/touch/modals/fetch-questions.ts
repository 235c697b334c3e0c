import { runWhenIdle } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { isFormPage, pageChanges } from '@/navigation';

async function load(): Promise<void> {
  const [{ dialogRegistry }] = await Promise.all([
    import('./dialog-registry'),
    import('./modal-roots'),
    import('@/ui/modals/ask-to-leave'),
  ]);
  await Promise.all([
    dialogRegistry.edit_recurrence_popup.preload(),
    dialogRegistry.delete_recurrence_popup.preload(),
    dialogRegistry.react_event_recurrence_popup.preload(),
  ]);
}

/**
 * What a form may ask before it saves, answers, deletes or is left comes soon after the form: once a release has removed
 * the files, or without a network, the person could do none of these.
 */
export function fetchQuestions(): void {
  const fetchForForm = () => {
    if (isFormPage()) runWhenIdle(load).catch(noop);
  };
  pageChanges.subscribe(fetchForForm);
  fetchForForm();
}
