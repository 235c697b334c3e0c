/*
 * Draws the row for an event's call link, choosing one view from the stage, the text and the
 * focus. A link being made shows a quiet status, a failed attempt an alert with a button to try
 * again, and a finished link a preview. Otherwise there is a text box, joined by a create button
 * while the row is editable and there are providers to offer. The link and the stage belong to the
 * parent and change through its callbacks; what is kept here is whether the box has the focus and
 * whether it was ever left.
 */
import { type ClipboardEvent, type KeyboardEvent, useDeferredValue, useState } from 'react';
import { FormFieldError, Input, LinkPreview } from '@/components/controls';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { CallLinkState, type CallProvider } from '@/config';
import { CALLS_EXAMPLE_LINK_URL } from '@/config/constants';
import { isUrl } from '@/foundation/links';
import { formatMessage } from '@/foundation/messages';
import { classNames, Tooltip } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { CallCreateButton } from '../flagged-parts';
import styles from './call.module.css';
import type { CallCreateButtonProps } from './call-create-button';
import type { CallOption } from './call-providers';
import { messages } from './messages';

interface CallContentProps extends Omit<CallCreateButtonProps, 'options' | 'label'> {
  /**
   * The text box shows this only while isEditable is true; a read-only box stays empty, though a
   * finished link still appears in the preview.
   */
  url: string;
  stage: CallLinkState;
  callCreateOptions: readonly CallOption[];
  isEditable: boolean;
  canEditViaTrueconfPlugin: boolean;
  onUrlChange: (text: string) => void;
  onUrlPaste: (event: ClipboardEvent) => void;
  onKeyPress: (event: KeyboardEvent<HTMLInputElement>) => void;
  onDeleteClick: () => void;
  onEditViaTrueconfPluginClick: () => void;
  onLinkClick: () => void;
  onCopyClick: () => void;
}

export function CallContent({ url, stage, isEditable, ...props }: CallContentProps) {
  const [isFocused, setIsFocused] = useState(false);
  // Set at the first blur and not reset while the component is mounted. The tooltip needs it, so
  // nobody is corrected during their first typing, only on coming back to a rejected link.
  const [wasLeft, setWasLeft] = useState(false);
  const isRejected = stage === CallLinkState.VALIDATION_ERROR;
  const isLeftWrong = isRejected && !isFocused;
  // A moment late: the tap that leaves the box would miss its target if the rows moved under it.
  const isExplained = useDeferredValue(isLeftWrong) && isLeftWrong;

  // With the focus flag left at true, the finished link would stay in the text box, because the
  // preview requires that nobody is typing.
  const create = (provider: CallProvider) => {
    // A box that is taken away while it has the focus reports no blur.
    setIsFocused(false);
    props.onCreateClick(provider);
  };
  // Shared by the failed row and the text box, which differ only in the label, so that both go
  // through create and clear the focus flag.
  const renderCreateButton = (label: string) => (
    <CallCreateButton
      label={label}
      options={props.callCreateOptions}
      selectedMethod={props.selectedMethod}
      onCreateClick={create}
      onMenuOpen={props.onMenuOpen}
    />
  );

  // This stage and the failed one are settled before the link is looked at, so an older link still
  // in the form is not shown as if it were the new one.
  if (stage === CallLinkState.FETCH) {
    return (
      <span role="status" className={styles.quiet}>
        {formatMessage(messages.creating)}
      </span>
    );
  }
  if (stage === CallLinkState.ERROR) {
    return (
      <div className={styles.line}>
        <span role="alert" className={classNames(styles.grow, styles.quiet)}>
          {formatMessage(messages.failed)}
        </span>
        {renderCreateButton(formatMessage(messages.repeat))}
      </div>
    );
  }
  // Half a link is a link too: the box stays for as long as somebody types in it.
  if (stage === CallLinkState.COMPLETE && isUrl(url) && !isFocused) {
    // The stage alone is not enough to get here: a text that isUrl rejects falls through to the
    // box even at COMPLETE.
    return (
      <LinkPreview
        url={url}
        deletable={isEditable}
        editable={props.canEditViaTrueconfPlugin}
        copyButtonTestId={EVENT_FORM_TEST_IDS.COPY_CALL_URL}
        onLinkClick={props.onLinkClick}
        onCopyClick={props.onCopyClick}
        onDeleteClick={props.onDeleteClick}
        onEditClick={props.onEditViaTrueconfPluginClick}
      />
    );
  }

  const placeholder = formatMessage(messages.link);
  // One element serves both the tooltip and the error under the row. They are not shown together,
  // as the tooltip needs the focus and the error needs its absence.
  const hint = (
    <span className={styles.hint}>{formatMessage(messages.invalid, { link: CALLS_EXAMPLE_LINK_URL })}</span>
  );
  return (
    <>
      <Tooltip
        shown={isRejected && wasLeft && isFocused}
        placement="bottom-start"
        disableArrow
        maxWidth={300}
        text={hint}
        {...getTestIdProps(EVENT_FORM_TEST_IDS.CALL_VALIDATION_TOOLTIP)}
      >
        <div
          className={classNames(styles.line, isLeftWrong && styles.rejected)}
          {...getTestIdProps(`${stage}-call`)}
        >
          <Input
            id="event-call-url"
            name="event-call-url"
            inputMode="url"
            autoCapitalize="none"
            className={styles.grow}
            value={isEditable ? url : ''}
            readOnly={!isEditable}
            placeholder={placeholder}
            aria-label={placeholder}
            aria-invalid={isRejected || undefined}
            onChange={props.onUrlChange}
            onPaste={props.onUrlPaste}
            onKeyDown={props.onKeyPress}
            onFocus={() => setIsFocused(true)}
            onBlur={() => {
              setIsFocused(false);
              setWasLeft(true);
            }}
          />
          {isEditable &&
            props.callCreateOptions.length > 0 &&
            renderCreateButton(formatMessage(messages.create))}
        </div>
      </Tooltip>
      {isExplained && <FormFieldError containerClassName={styles.problem}>{hint}</FormFieldError>}
    </>
  );
}
