/*
 * Offers two switches that share a saved calendar by link, each driven by a hook of its own. The
 * hook supplies the link, whether the switch may be used and the handler; the link doubles as the
 * state, so switch and copy bar cannot disagree. Neither switch touches the values or setters of
 * the form around it.
 */
import { FormField, LinkPreview } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Icon24Link } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { type SharedCalendar, useCalendarSharingLink } from '../sharing-link/use-calendar-sharing-link';
import { usePublicCalendarSharing } from '../sharing-link/use-public-calendar-sharing';
import styles from './calendar-form.module.css';
import { SwitchBlock } from './form-block';
import { CALENDAR_FORM_MESSAGES as messages } from './messages';
import { CALENDAR_FORM_TEST_IDS as TEST_IDS } from './test-ids';

interface CopyBarProps {
  url: string;
  testId: string;
  copyButtonTestId: string;
  /**
   * Sent as it stands, without the prefix and calendar type that the form's radars add.
   */
  copyRadar: string;
}

/**
 * Draws nothing while there is no link, so both switches can include it unconditionally. The link
 * is shown disabled: it is there for copying, and each copy is reported.
 */
function CopyBar({ url, testId, copyButtonTestId, copyRadar }: CopyBarProps) {
  if (!url) return null;
  return (
    <FormField icon={<Icon24Link className={styles.hasLink} />}>
      <LinkPreview
        url={url}
        disabled
        testId={testId}
        copyButtonTestId={copyButtonTestId}
        onCopyClick={() => getVexor().send(copyRadar)}
      />
    </FormField>
  );
}

/**
 * Takes the calendar's fields as its props and passes them all to the hook, so a field added to
 * SharedCalendar reaches it without a change here.
 */
export function SharingCheckbox(calendar: SharedCalendar) {
  const { sharedCalendarUrl, clickableShare, onChangeShare } = useCalendarSharingLink({
    ...calendar,
    shareOnRadar: 'edit_calendar_sharing_link_on',
    shareOffRadar: 'edit_calendar_sharing_link_off',
  });

  // The switch has no state of its own to flip at a click; it turns on once the hook gives a link.
  return (
    <SwitchBlock
      title={formatMessage(messages.sharingLabel)}
      description={formatMessage(messages.sharingDescription)}
      checked={sharedCalendarUrl !== ''}
      disabled={!clickableShare}
      onChange={onChangeShare}
      titleTestId={TEST_IDS.SHARING_CHECKBOX_TITLE}
      descriptionTestId={TEST_IDS.SHARING_CHECKBOX_DESCRIPTION}
      switchTestId="clnd-sharing"
    >
      <CopyBar
        url={sharedCalendarUrl}
        testId="link-share"
        copyButtonTestId="copy-share-url-button"
        copyRadar="edit_calendar_sharing_link_copy"
      />
    </SwitchBlock>
  );
}

/**
 * Needs the uid alone, and works independently of the switch above: either link can exist without
 * the other as far as these components go.
 */
export function SharingWithNoAuthCheckbox({ uid }: Pick<SharedCalendar, 'uid'>) {
  const { url, clickableShare, onChangeShare } = usePublicCalendarSharing({
    uid,
    shareOnRadar: 'ed_clnd_shr_lnk_wth_no_auth_on',
    shareOffRadar: 'ed_clnd_shr_lnk_wth_no_auth_off',
  });

  return (
    <SwitchBlock
      title={formatMessage(messages.sharingWithNoAuthLabel)}
      description={formatMessage(messages.sharingWithNoAuthDescription)}
      checked={url !== ''}
      disabled={!clickableShare}
      onChange={onChangeShare}
      switchTestId="clnd-sharing-with-no-auth"
    >
      <CopyBar
        url={url}
        testId="public-calendar-link-share"
        copyButtonTestId="copy-share-public-calendar-url-button"
        copyRadar="edt_clnd_shrng_no_auth_lnk_cp"
      />
    </SwitchBlock>
  );
}
