/*
 * Renders the network bar as a floating pill that takes its state from the shared hook with
 * auto-idle on, so a restored notice goes by itself. The pointer over the headline is passed on as
 * a class of the body, not as React state, so it causes no render.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { listen } from '@/foundation/functions';
import { classNames } from '@/kit';
import { AppSubhead } from '@/ui/elements';
import styles from './offline-identifier.module.css';
import { OfflineIdentifierText } from './offline-identifier-text';
import { useOfflineIdentifierState } from './use-offline-identifier-state';

const hiddenClass = 'floating-offline-identifier-hidden';

function SubheadText({ children }: PropsWithChildren) {
  return (
    <AppSubhead weight="1" Component="span">
      {children}
    </AppSubhead>
  );
}

/** A pill over the page's headline, which gets out of the way of the pointer. */
export function TopFloatingDesktop() {
  const [state] = useOfflineIdentifierState({ autoIdle: true });
  useEffect(() => {
    const headline = document.getElementById('headline');
    // The second argument of toggle sets the class outright, so two enters in a row leave it on.
    return listen(headline, ['mouseenter', 'mouseleave'], ({ type }) =>
      document.body.classList.toggle(hiddenClass, type === 'mouseenter'),
    );
  }, []);
  return (
    <div className={classNames(styles.bar, styles.floating, styles.autoIdle, styles[state])}>
      <OfflineIdentifierText state={state} TextPartComponent={SubheadText} />
    </div>
  );
}
