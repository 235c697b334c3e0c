/*
 * Lets the user pick a new organizer by searching contacts or typing an address. While nothing is
 * selected a searchable select is shown; once an email is set, the chip given by the parent takes
 * its place. Typed text is written to a ref shared with the parent and searched for after a pause.
 * It becomes the selection itself if the list closes or Enter is pressed without an option being
 * picked.
 */
import { type ReactNode, type RefObject, useEffect, useId, useMemo, useRef } from 'react';
import { Avatar } from '@/components/controls';
import type { FormAttendee } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { normalizeEmail, toShownLine, uniqueByEmail } from '@/foundation/text';
import { CustomSelect, CustomSelectOption } from '@/kit';
import { avatarUrlBuilder } from '@/ui/avatars';
import { AppSubhead } from '@/ui/elements';
import { useBackToCloseList } from '@/ui/native';
import { useDebouncedCallback } from '@/ui/screen';
import { useAppearance } from '@/ui/theme';
import { AttendeeChip } from '../chip/attendee-chip';
import type { ContactsSearch } from '../contacts/use-contacts-search';
import { messages as attendeesMessages } from '../messages';
import { messages } from './messages';
import styles from './organizer.module.css';

const SEARCH_PAUSE_MS = 300;
/**
 * Used both for the drawn size and for the requested picture, so the two stay in step.
 */
const AVATAR_SIZE_PX = 32;

interface ChipProps {
  attendee: FormAttendee;
  isEditable: boolean;
  onClick: () => void;
}

/**
 * The click handler is wired to the chip's delete action, not to a click on the chip as a whole.
 */
export function ChangeEventOrganizerModalAttendeeChip({ attendee, isEditable, onClick }: ChipProps) {
  const appearance = useAppearance();
  return (
    <div>
      <AttendeeChip
        attendee={attendee}
        mode={appearance}
        showDelete={isEditable}
        isFocusable
        onDelete={onClick}
      />
    </div>
  );
}

interface AttendeeSelectProps {
  chip: ReactNode;
  contacts: ContactsSearch;
  /**
   * A ref, so the parent can read the latest text and typing does not render anything by itself.
   */
  searchString: RefObject<string>;
  /**
   * An empty string means that nobody is chosen, which is what brings the select back.
   */
  selectedEmail: string;
  setSelectedEmail: (email: string) => void;
}

export function ChangeEventOrganizerModalAttendeeSelect(props: AttendeeSelectProps) {
  const { contacts, searchString, selectedEmail, setSelectedEmail } = props;
  const inputId = useId();
  const setIsOpen = useBackToCloseList();
  const searchAfterPause = useDebouncedCallback(contacts.search, SEARCH_PAUSE_MS);
  // Contacts without a name are labelled with their email. The select's own filter lets everything
  // through, because the contacts have already been searched for.
  const options = useMemo(
    () =>
      uniqueByEmail(contacts.state.contacts).map(({ email, name }) => ({
        value: email,
        label: toShownLine(name || email),
      })),
    [contacts.state.contacts],
  );

  const timer = useRef<number>(undefined);
  // Reads the selection when the timer fires, not when it was set, so an option picked in between
  // is seen and kept. Any text that is not empty after normalizing is accepted, whether or not a
  // contact matches it.
  const takeTypedText = useLatestCallback(() => {
    const text = normalizeEmail(searchString.current);
    if (!selectedEmail && text) setSelectedEmail(text);
  });
  // The list closes before it tells which option was picked, and that one must win over the letters that found it.
  const takeTypedTextSoon = () => {
    // Enter and the closing of the list can both ask for this in a row; clearing the earlier timer
    // leaves a single run. Without a delay the timer still waits until the current event handlers
    // are done.
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(takeTypedText);
  };
  // Drops a pending timer on unmount, so that setSelectedEmail is not called for a select that is
  // gone.
  useEffect(() => () => window.clearTimeout(timer.current), []);

  return (
    <>
      <label htmlFor={inputId} className={styles.label}>
        <AppSubhead Component="span" secondary>
          {formatMessage(messages.label)}
        </AppSubhead>
      </label>
      <div className={styles.choice}>
        {selectedEmail ? (
          props.chip
        ) : (
          <CustomSelect
            id={inputId}
            searchable
            autoFocus
            options={options}
            filterFn={() => true}
            placeholder={formatMessage(messages.placeholder)}
            emptyText={formatMessage(
              contacts.state.hasFailed ? attendeesMessages.contactsNotLoaded : messages.noContacts,
            )}
            dropdownOffsetDistance={8}
            forceDropdownPortal={false}
            fetching={contacts.state.loading}
            renderDropdown={({ defaultDropdownContent }) =>
              contacts.state.loading ? null : defaultDropdownContent
            }
            renderOption={({ option, ...rest }) => (
              <CustomSelectOption
                {...rest}
                before={
                  <Avatar
                    size={AVATAR_SIZE_PX}
                    src={avatarUrlBuilder.getUrl(option.value, AVATAR_SIZE_PX)}
                    aria-hidden
                  />
                }
                description={option.value}
              />
            )}
            onInputChange={({ target }) => {
              // The ref is updated at once while the search waits 300 ms, so pressing Enter right
              // after typing still takes the full text.
              searchString.current = target.value;
              searchAfterPause(target.value);
            }}
            onOpen={() => {
              setIsOpen(true);
              // An empty query on opening fills the list before anything is typed, and it skips
              // the pause.
              contacts.search('');
            }}
            onChange={({ target }) => setSelectedEmail(target.value)}
            onClose={() => {
              setIsOpen(false);
              takeTypedTextSoon();
            }}
            onKeyDown={({ key }) => key === 'Enter' && takeTypedTextSoon()}
          />
        )}
      </div>
    </>
  );
}
