/*
 * Takes a calendar link from the user, has the server check it and hands it to `onAdd` only when
 * that check succeeds. The outer component owns the state: the link, the link under check, the
 * error and whether submit was ever pressed. The view below draws these and sends back the typed
 * text and the wish to submit. Text is normalised before it is stored, so the checks, the request
 * and `onAdd` work with the same address. An answer counts only if the field still holds the link
 * it was asked about.
 */
import { type FormEvent, useEffect, useId, useRef, useState } from 'react';
import { type KnownServerError, useCheckImportCalendarUrl } from '@/client/models';
import { IMPORT_CALENDAR_HELP_URL } from '@/config/constants';
import { toError } from '@/foundation/errors';
import { isEmptyOrUrl, isUrl } from '@/foundation/links';
import { formatMessage, NBSP } from '@/foundation/messages';
import { useLatestRef } from '@/foundation/state/react';
import { classNames, Input, Link, Subhead, Title } from '@/kit';
import { IMPORT_CALENDAR, useHoldUnsaved } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { AppText } from '@/ui/elements';
import { useWhileMounted } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { CALENDAR_FORM_MESSAGES as messages } from '../form/messages';
import styles from './import.module.css';
import { ImportCalendarFooter } from './import-calendar-footer';
import { BROKEN_LINK_ERROR, importCalendarUrlErrors } from './import-errors';

interface ImportCalendarUrlFormProps {
  /** Given by a dialog; a page has the toolbar's way back. */
  onCloseClick?: () => void;
  onAdd: (url: string) => void;
}

/** Calendars are mostly handed out with a scheme of their own, which other apps open them by. */
const toWebAddress = (link: string) => link.trim().replace(/^webcals?:/i, 'https:');

/**
 * The result goes straight into `setError`: `undefined` for a link that passes also wipes an older
 * message. An empty field is no error, so clearing it takes the message away.
 */
const checkLink = (link: string) => (isEmptyOrUrl(link) ? undefined : BROKEN_LINK_ERROR);

/** The first step of an import: the server is asked whether the link leads to a calendar. */
export function ImportCalendarUrlForm({ onCloseClick, onAdd }: ImportCalendarUrlFormProps) {
  const checkImportUrl = useCheckImportCalendarUrl();
  const [link, setLink] = useState('');
  const latestLink = useLatestRef(link);
  /** A corrected link does not wait for the answer about the old one. */
  const [checkedLink, setCheckedLink] = useState<string>();
  // Derived, not stored: with A under check, typing B makes this false at once, and returning to A
  // while the answer is pending makes it true again.
  const isLoading = link !== '' && link === checkedLink;
  const [wasPressed, setWasPressed] = useState(false);
  const [error, setError] = useState<Partial<KnownServerError>>();
  // Called after an `await`, when the form may already have been closed.
  const add = useWhileMounted(onAdd);
  useHoldUnsaved(link !== '');

  function change(text: string): void {
    setLink(toWebAddress(text));
    // No complaints while the link is first being typed. After the first press each change is
    // checked again, which also drops a server error about the previous link.
    if (wasPressed) setError(checkLink(toWebAddress(text)));
  }

  async function submit(): Promise<void> {
    // Stops a second request for the same link only; an edited link may be sent while the old one
    // is still being checked.
    if (isLoading) return;
    getVexor().send('click_import_in_import_form');
    setWasPressed(true);
    // Comes before the early return, so a bad link gets its message and a good one loses the
    // message of the last attempt.
    setError(checkLink(link));
    if (!isUrl(link)) return;

    setCheckedLink(link);
    // A rejection becomes a value here: `null` means success, anything else is the failure.
    const failure = await checkImportUrl(link).then(() => null, toError);
    // `link` is the value at the time of the press, the ref holds the present one. If they differ,
    // `checkedLink` is left alone too, since it may already belong to a newer check.
    if (latestLink.current !== link) return;
    setCheckedLink(undefined);
    if (failure)
      setError({
        text: importCalendarUrlErrors.getErrorMessage(failure),
        testId: importCalendarUrlErrors.getErrorTestId(failure),
      });
    else add(link);
  }

  return (
    <ImportCalendarUrlFormView
      link={link}
      error={error}
      isLoading={isLoading}
      onChange={change}
      onSubmit={() => void submit()}
      onCloseClick={onCloseClick}
    />
  );
}

interface ViewProps extends Pick<ImportCalendarUrlFormProps, 'onCloseClick'> {
  link: string;
  error: Partial<KnownServerError> | undefined;
  isLoading: boolean;
  onChange: (text: string) => void;
  onSubmit: () => void;
}

function ImportCalendarUrlFormView({ link, error, isLoading, onChange, onSubmit, onCloseClick }: ViewProps) {
  const input = useRef<HTMLInputElement>(null);
  const errorId = useId();
  // The empty dependency list focuses the field once, on mount, and not after later renders.
  useEffect(() => input.current?.focus(), []);

  const submitByEnter = (event: FormEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    onSubmit();
  };

  const submitByButton = () => {
    onSubmit();
    // The press may have moved focus to the button; it returns to the field, where a refused link
    // can be corrected.
    input.current?.focus();
  };

  return (
    <div className={styles.form} {...getTestIdProps('import-calendar-url-form')}>
      <div className={classNames(styles.body, onCloseClick && styles.inPopup)}>
        {onCloseClick && (
          <Title level="1" Component="h2">
            {IMPORT_CALENDAR}
          </Title>
        )}
        <AppText secondary Component="p">
          {formatMessage(messages.importLinkExplanation, { nbsp: NBSP })}{' '}
          <Link
            className={styles.help}
            href={IMPORT_CALENDAR_HELP_URL}
            target="_blank"
            rel="noopener noreferrer"
            onClick={() => getVexor().send('click_import_instruction')}
          >
            {formatMessage(messages.helpImportLink)}
          </Link>
        </AppText>
        <form className={styles.field} onSubmit={submitByEnter}>
          <Input
            getRef={input}
            inputMode="url"
            autoCapitalize="none"
            spellCheck={false}
            value={link}
            placeholder={formatMessage(messages.calendarLink)}
            aria-label={formatMessage(messages.calendarLink)}
            aria-invalid={Boolean(error)}
            aria-describedby={error && errorId}
            status={error ? 'error' : 'default'}
            onChange={({ target }) => onChange(target.value)}
            onClick={() => getVexor().send('click_input_import_link')}
            {...getTestIdProps('import-calendar-url-form-input')}
          />
          {error && (
            <Subhead
              id={errorId}
              role="alert"
              Component="div"
              className={styles.error}
              {...getTestIdProps(error.testId)}
            >
              {error.text}
            </Subhead>
          )}
        </form>
      </div>
      <ImportCalendarFooter
        step="link"
        isLoading={isLoading}
        onSubmit={submitByButton}
        onCancel={onCloseClick}
      />
    </div>
  );
}
