/*
 * Keeps the address typed for a link and, on saving, sets it on the editor's selection and reports
 * success.
 */
import type { Editor } from '@tiptap/core';
import { useCallback, useState } from 'react';
import { isUrl } from '@/foundation/links';

export function useCreateLink({ editor, onSuccess }: { editor: Editor; onSuccess: () => void }) {
  const [link, setLink] = useState('');
  const [isError, setIsError] = useState(false);

  const onChange = useCallback((text: string) => {
    setLink(text);
    setIsError(false);
  }, []);
  const reset = useCallback(() => onChange(''), [onChange]);
  const onSave = () => {
    // A rejected address leaves the editor untouched and skips `onSuccess`; the next `onChange`
    // clears the error.
    if (!isUrl(link)) return setIsError(true);
    editor.chain().focus().setLink({ href: link }).run();
    onSuccess();
  };

  return { link, isError, onChange, onSave, reset };
}
