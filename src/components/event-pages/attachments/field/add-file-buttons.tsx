/*
 * Draws the two buttons that open the file picker, one for an empty list and one for adding more.
 * Both wrap AddFileButton, which owns a hidden file input and hands its child a click handler and
 * a disabled flag; chosen files go to onAdd. The button for an empty list may also ask whether the
 * cloud is active and give way to a locked one.
 */
import { type ChangeEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useIsOffline } from '@/client/network';
import { ATTACHES_DISABLE_UI_IN_OFFLINE, ATTACHMENTS_CLOUD_CHECK_ENABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { formatMessage, NEWLINE } from '@/foundation/messages';
import { Button, Footnote, Tooltip } from '@/kit';
import { Icon24Add, Icon24Lock } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { notifyStack } from '@/ui/toasts';
import { CloudStorageClient } from '../cloud/cloud-storage-client';
import { messages } from '../messages';
import styles from './field.module.css';

interface AddProps {
  onAdd: (files: File[]) => void;
}

function AddFileButton({
  onAdd,
  children,
}: AddProps & { children: (button: { onClick: () => void; disabled: boolean }) => ReactNode }) {
  const inputRef = useRef<HTMLInputElement>(null);
  // Being offline alone does not disable anything; the setting has to be on as well.
  const disabled = useIsOffline() && ATTACHES_DISABLE_UI_IN_OFFLINE;
  const handleChange = ({ target }: ChangeEvent<HTMLInputElement>) => {
    // Copied into an array before the value is cleared, since clearing also empties the input's
    // own list.
    const files = Array.from(target.files ?? []);
    // Else the same file could not be chosen twice in a row.
    target.value = '';
    // An empty choice is not reported, so onAdd can count on at least one file.
    if (files.length > 0) onAdd(files);
  };
  return (
    <>
      {children({ onClick: () => inputRef.current?.click(), disabled })}
      <input
        ref={inputRef}
        type="file"
        hidden
        multiple
        onChange={handleChange}
        {...getTestIdProps('file-input')}
      />
    </>
  );
}

/** A finger cannot hover, so a tap shows the reason too. */
function DisabledAttachButton() {
  // The button is marked with aria-disabled only: with the native disabled attribute it would get
  // no clicks or focus, and the reason could not be shown.
  return (
    <Tooltip
      text={
        <Footnote className={styles.lines}>
          {formatMessage(messages.cloudInactive, { lsep: NEWLINE })}
        </Footnote>
      }
      placement="top-end"
      maxWidth={300}
      usePortal={false}
      disableArrow
      disableCloseAfterClick
    >
      <button
        type="button"
        aria-disabled
        className={styles.attach}
        {...getTestIdProps('add-attach-btn:disabled')}
      >
        {formatMessage(messages.attach)}
        <Icon24Lock width={16} height={16} />
      </button>
    </Tooltip>
  );
}

function explainOffline(): void {
  notifyStack.showCustom({ text: formatMessage(messages.addOffline), closable: true });
}

/** For an empty list. */
export function AttachButton(props: AddProps) {
  // Starts as active, so the usual button shows while the answer is on its way. A failed check
  // changes nothing and leaves it usable.
  const [isCloudActive, setIsCloudActive] = useState(true);
  useEffect(() => {
    if (!ATTACHMENTS_CLOUD_CHECK_ENABLED) return;
    CloudStorageClient.get()
      .getCloudActive()
      .then(({ active }) => setIsCloudActive(active), noop);
  }, []);

  if (!isCloudActive) return <DisabledAttachButton />;
  return (
    <AddFileButton {...props}>
      {({ onClick, disabled }) => (
        <button
          type="button"
          className={styles.attach}
          onClick={disabled ? explainOffline : onClick}
          {...getTestIdProps('add-attach-btn')}
        >
          {formatMessage(messages.attach)}
        </button>
      )}
    </AddFileButton>
  );
}

export function AddMoreButton(props: AddProps) {
  // Here the disabled flag goes to the Button itself, whereas AttachButton stays clickable and
  // explains the offline state.
  return (
    <AddFileButton {...props}>
      {(button) => (
        <Button
          {...button}
          mode="link"
          size="m"
          before={<Icon24Add width={20} height={20} />}
          className={styles.link}
          {...getTestIdProps('add-more-attach-btn')}
        >
          {formatMessage(messages.addMore)}
        </Button>
      )}
    </AddFileButton>
  );
}
