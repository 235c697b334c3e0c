/*
 * Draws a button that leads from the form to the page of mail events. A click is reported first,
 * then the navigation is handed to `useSteering`'s function as a callback instead of being run
 * directly.
 */
import { memo } from 'react';
import { useNavigate } from 'react-router';
import { formatMessage } from '@/foundation/messages';
import { Headline } from '@/kit';
import { Icon24ChevronRight } from '@/kit/icons';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { useSteering } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './extra-rows.module.css';
import parcel from './parcel.svg?no-inline';

export const RedirectToMLPageButton = memo(function RedirectToMLPageButton() {
  const navigate = useNavigate();
  const steer = useSteering();
  function openMailEvents(): void {
    getVexor().send('onOpenMlEventsView', { dwh: { source: 'event' } });
    steer(() => void navigate(routes.mlEvents.getLocation()));
  }

  // `type="button"` keeps a click from submitting the form around it. The empty `alt` marks the
  // picture as decoration, so the headline alone names the button; it is a `span` because a button
  // may hold only inline content.
  return (
    <button type="button" className={styles.deliveries} onClick={openMailEvents}>
      <img src={parcel} alt="" width={40} height={40} />
      <Headline
        Component="span"
        level="1"
        weight="3"
        className={styles.headline}
        {...getTestIdProps('redirect-form-button')}
      >
        {formatMessage(messages.allDeliveries)}
      </Headline>
      <Icon24ChevronRight className={styles.arrow} />
    </button>
  );
});
