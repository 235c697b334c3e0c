/*
 * Shows the video-call plug-in in a frame with a title and a close button. The frame's ref opens
 * the connection when the element is mounted and, called with null, ends it on unmount. Two
 * effects supply the answers that belong to this popup, the theme and the exit.
 */
import { useEffect } from 'react';
import { IS_TOUCH, TRUECONF_PLUGIN_URL } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { Title } from '@/kit';
import { SecondaryButton } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import { connectIframe, iframeSdk } from './iframe-sdk';
import { messages } from './messages';
import styles from './trueconf-plugin-popup.module.css';

export function TrueconfPluginPopup() {
  const modals = useModalManager();
  const appearance = useAppearance();
  const close = useLatestCallback(() => modals?.closeActiveModal());
  const title = formatMessage(messages.title);

  // Registered again when the appearance changes, so the next question gets the current theme.
  // Nothing is pushed to the plug-in; it has to ask.
  useEffect(() => iframeSdk.handlers.getTheme.set(() => ({ value: appearance })), [appearance]);
  useEffect(() => iframeSdk.handlers.exit.set(() => ({ value: close() })), [close]);

  return (
    <div className={styles.popup}>
      <Title level="1" Component="h2" className={styles.title}>
        {title}
      </Title>
      <iframe
        ref={connectIframe}
        className={styles.frame}
        title={title}
        src={TRUECONF_PLUGIN_URL || undefined}
        {...getTestIdProps('trueconf-plugin-iframe')}
      />
      <SecondaryButton stretched={IS_TOUCH} className={styles.close} onClick={close}>
        {formatMessage(messages.close)}
      </SecondaryButton>
    </div>
  );
}
