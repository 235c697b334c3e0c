/*
 * Offers to delete the stored draft and, once that has worked, gives up the open form. It renders
 * nothing while there are no drafts in the state or the helpers supply no delete function.
 */
import { useState } from 'react';
import { selectDrafts } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { SecondaryButton } from '@/ui/elements';
import { giveUpOpenForm } from './draft-dialogs';
import { messages } from './form-messages';
import { useDraftHelpers } from './use-draft-helpers';

export function DeleteDraftButton() {
  const drafts = useGlobalStateSelector(selectDrafts);
  const { deleteDraftWithShowToast } = useDraftHelpers();
  const [isDeleting, setIsDeleting] = useState(false);
  if (!drafts || !deleteDraftWithShowToast) return null;

  const handleClick = async () => {
    setIsDeleting(true);
    // A failed delete makes the button usable again. After a successful one it stays loading while
    // the form is given up.
    if (!(await deleteDraftWithShowToast())) return setIsDeleting(false);
    giveUpOpenForm();
  };

  return (
    <SecondaryButton size="m" loading={isDeleting} onClick={() => void handleClick()}>
      {formatMessage(messages.delete)}
    </SecondaryButton>
  );
}
