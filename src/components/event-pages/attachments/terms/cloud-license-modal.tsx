/*
 * Asks the user to accept the cloud's licence and hands the acceptance to the opener's onConfirm.
 * While that promise is pending the confirm button is busy and locked, and the dialog does not
 * close itself afterwards. The cross and the cancel button close it through the modal manager
 * without calling onConfirm.
 */
import { useEffect, useRef } from 'react';
import { BASE_STATIC_IMGS2_URL, CLOUD_LICENSE_URL, IS_IFRAME_IN_SILVANO, IS_TOUCH } from '@/config/constants';
import { formatMessage, NBSP } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { Button, ButtonGroup, Footnote, Headline, IconButton, Link, Paragraph, Title } from '@/kit';
import { Icon24Cancel } from '@/kit/icons';
import { SecondaryButton } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { useIsDarkTheme } from '@/ui/theme';
import { useToastsAbove } from '@/ui/toasts';
import { attachAnalytics } from '../attach-analytics';
import styles from './cloud-license-modal.module.css';
import { messages } from './messages';

interface CloudLicenseModalProps {
  /** The opener closes the dialog, once the cloud has taken the acceptance. */
  onConfirm: () => Promise<void>;
}

/**
 * Declaration merging ties the id CLOUD_LICENSE to these props in the modal module's own type.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    CLOUD_LICENSE: CloudLicenseModalProps;
  }
}

export function CloudLicenseModal({ onConfirm }: CloudLicenseModalProps) {
  const modals = useModalManager();
  const { isDarkTheme } = useIsDarkTheme();
  // A second tap would upload the waiting files twice.
  const [isConfirming, run] = useSingleRun();
  // Marks the block of buttons that toasts are to stay above.
  const actions = useRef<HTMLDivElement>(null);
  useToastsAbove(actions);
  // The void drops the call's return value, since React would take whatever an effect returns for
  // its clean-up. The empty list sends the event once per mount.
  useEffect(() => void attachAnalytics.sendShowLicensePopup(), []);

  // With no modal manager around, the click does nothing.
  const close = () => modals?.closeActiveModal();
  // Serves twice, as the heading and as the alt text of the picture.
  const title = formatMessage(messages.title);

  // Inside that iframe the picture and the cross are left out and a cancel button takes over, so
  // there is one button to close with in either case. The agreement text and the link after it
  // read as one sentence, joined by a non-breaking space.
  return (
    <div className={styles.modal} {...getTestIdProps('cloud-license-modal')}>
      {!IS_IFRAME_IN_SILVANO && (
        <>
          <img
            src={`${BASE_STATIC_IMGS2_URL}/modal/cloud_license_${isDarkTheme ? 'dark' : 'light'}.png`}
            alt={title}
            className={styles.cover}
          />
          <IconButton
            label={formatMessage(messages.close)}
            className={styles.close}
            onClick={close}
            {...getTestIdProps('cloud-license-close-button')}
          >
            <Icon24Cancel />
          </IconButton>
        </>
      )}
      <Title level={IS_TOUCH ? '2' : '1'} Component="h2">
        {title}
      </Title>
      <Paragraph className={styles.about}>
        {[messages.upload, messages.about, messages.free]
          .map((sentence) => formatMessage(sentence))
          .join(' ')}
      </Paragraph>
      <div ref={actions} className={styles.actions}>
        <ButtonGroup mode="horizontal" stretched>
          <Button
            size="l"
            appearance="accent"
            stretched={IS_TOUCH && !IS_IFRAME_IN_SILVANO}
            loading={isConfirming}
            disabled={isConfirming}
            onClick={() => void run(onConfirm)}
            {...getTestIdProps('cloud-license-confirm-button')}
          >
            <Headline weight="2" Component="span">
              {formatMessage(messages.confirm)}
            </Headline>
          </Button>
          {IS_IFRAME_IN_SILVANO && (
            <SecondaryButton onClick={close}>{formatMessage(messages.cancel)}</SecondaryButton>
          )}
        </ButtonGroup>
        <Footnote className={styles.agreement}>
          {formatMessage(messages.agreement, { nbsp: NBSP })}
          <Link
            href={CLOUD_LICENSE_URL}
            target="_blank"
            rel="noopener noreferrer"
            {...getTestIdProps('cloud-license-link')}
          >
            {formatMessage(messages.license)}
          </Link>
        </Footnote>
      </div>
    </div>
  );
}
