import { useHoldUnsaved } from '@/navigation';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';

/** What is being sent goes on without its page, but not without its web view, which "back" may close. */
export function useHoldWhileSending(isSending: boolean): void {
  useHoldUnsaved(isSending && isFirstHistoryEntryStandAlone());
}
