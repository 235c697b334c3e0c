/*
 * Shows whether a calendar has a sharing link, with a switch to change that and a bar to copy the
 * link. The calendar is looked up by uid in the list, its token goes into
 * `useCalendarSharingLink`, and the URL and handlers that come back drive the markup. The card
 * keeps no state of its own about the link.
 */
import { useId } from 'react';
import { useCalendars } from '@/client/models';
import { useCalendarSharingLink } from '@/components/calendars';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames, Input, Switch, Title } from '@/kit';
import { AppHeadline, AppSubhead } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './dropdown-share.module.css';

/**
 * Merges the card's props into the map declared by the modals module, which ties the
 * `DROPDOWN_SHARE` key to a `uid`. It exists in types only.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    DROPDOWN_SHARE: { uid: string };
  }
}

/** The card that turns a calendar's link on and off, and copies it. */
export function DropdownShare({ uid, onClose }: { uid: string; onClose: () => void }) {
  // Asked for anew: over a link that was made elsewhere since, another one would put an end to it.
  const calendar = useCalendars().calendars.find((listed) => listed.uid === uid);
  // The token is an empty string both for a calendar without a link and for one that is not in the
  // list.
  const { sharedCalendarUrl, clickableShare, onChangeShare, copyUrl } = useCalendarSharingLink({
    uid,
    sharingToken: calendar?.sharingToken?.token ?? '',
    onClose,
    copyRadar: 'copy_sharing_link',
    shareOnRadar: 'click_change_sharing_access_on',
    shareOffRadar: 'click_change_sharing_access_off',
  });
  // One flag sets the switch, the test id and the folding of the copy bar, so they cannot
  // disagree. Without a link the bar stays in the markup and gets the `folded` class.
  const hasLink = sharedCalendarUrl !== '';
  // The switch has no text of its own and takes its accessible name from the headline with this
  // id.
  const labelId = useId();

  return (
    <div className={styles.dropdown} {...getTestIdProps('dropdown-share')}>
      <Title level="1" weight="1" Component="h2" className={styles.title}>
        {formatMessage(messages.shareTitle)}
      </Title>
      <div className={styles.access}>
        <div className={styles.texts}>
          <AppHeadline primary weight="2" Component="div" id={labelId}>
            {formatMessage(messages.shareByLink)}
          </AppHeadline>
          <AppSubhead secondary>{formatMessage(messages.shareHint)}</AppSubhead>
        </div>
        <div {...getTestIdProps(`clnd-sharing:${hasLink}`)}>
          <Switch
            aria-labelledby={labelId}
            checked={hasLink}
            disabled={!clickableShare}
            onChange={onChangeShare}
          />
        </div>
      </div>
      <div className={classNames(styles.copyBar, !hasLink && styles.folded)}>
        <Input readOnly aria-label={formatMessage(messages.shareLink)} value={sharedCalendarUrl} />
        <Button size="l" stretched onClick={copyUrl} {...getTestIdProps('copy-share-url-button')}>
          {formatMessage(messages.copy)}
        </Button>
      </div>
    </div>
  );
}
