import { useEffect, useState } from 'react';
import type { SsrProps } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { AppIndex } from './app-index';
import { applyOstrelSegmentsToVexor } from './apply-ostrel-segments-to-vexor';
import { initBraldenSuperapp } from './init-bralden-superapp';
import { preloadTheme } from './preload-theme';
import styles from './web-index-page.module.css';

const messages = {
  loading: { id: 'page.loading', defaultMessage: 'Календарь загружается' },
};

interface WebIndexPageProps extends Pick<SsrProps, 'isBraldenSuperapp' | 'themeInfo'> {
  activeEmail?: string;
}

/** The calendar's page in a document of the page server. */
export function WebIndexPage({ isBraldenSuperapp, activeEmail, themeInfo }: WebIndexPageProps) {
  const [isShown, setIsShown] = useState(!isBraldenSuperapp);
  useEffect(() => {
    if (!isBraldenSuperapp) return;
    void initBraldenSuperapp(activeEmail)
      .then(applyOstrelSegmentsToVexor)
      .finally(() => setIsShown(true));
  }, [isBraldenSuperapp, activeEmail]);
  preloadTheme(themeInfo);

  // The same on the server and in the page, whether the flags are in or not: React takes it over.
  const placeholder = (
    <div role="progressbar" className={styles.loading} aria-label={formatMessage(messages.loading)} />
  );
  return <AppIndex hasFlags={isShown} placeholder={placeholder} />;
}
