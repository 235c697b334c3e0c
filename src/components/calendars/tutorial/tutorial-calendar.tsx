/*
 * Draws one public calendar as a toggle button with an icon, a title and a tick. The tile keeps no
 * choice itself: isSelect comes from the parent, and a tap sends an event and calls back with the
 * uid. The icon is fetched separately and put into the DOM by hand, so the tile works before it
 * arrives or without it.
 */
import { useEffect, useRef } from 'react';
import { getEventBackground, getEventTextColor } from '@/components/event-colors';
import { TUTORIAL_TEST_IDS } from '@/components/form-model';
import { breakLongWords, Headline } from '@/kit';
import { Icon20CheckCircleOn } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import type { PublicCalendar } from '../catalog/catalog-node';
import { fetchCalendarIcon } from './fetch-calendar-icon';
import styles from './tutorial.module.css';

interface TutorialCalendarProps extends PublicCalendar {
  isSelect: boolean;
  isPromo: boolean;
  selectCalendar: (uid: string) => void;
  unselectCalendar: (uid: string) => void;
}

function CalendarIcon({ image }: Pick<PublicCalendar, 'image'>) {
  const box = useRef<HTMLSpanElement>(null);

  useEffect(() => {
    if (!image) return;
    const request = new AbortController();
    // A null result leaves the box as it is. replaceChildren drops the former drawing, so a new
    // one does not pile up beside it.
    void fetchCalendarIcon(image, request.signal).then((svg) => svg && box.current?.replaceChildren(svg));
    // Runs when the image changes or the tile goes away; the fetch turns the abort into null, so
    // nothing is drawn.
    return () => request.abort();
  }, [image]);

  return <span ref={box} className={styles.icon} aria-hidden />;
}

export function TutorialCalendar({
  uid,
  color,
  title,
  image,
  isSelect,
  isPromo,
  selectCalendar,
  unselectCalendar,
}: TutorialCalendarProps) {
  const appearance = useAppearance();
  const colors = {
    background: getEventBackground({ calendarColor: color, appearance, isPassed: true }),
    color: getEventTextColor(color, appearance),
  };

  const toggle = () => {
    // Names the place and the new state: in the dialog, ticking calendar abc sends p_s_abc and
    // unticking it sends p_uns_abc.
    getVexor().send(`${isPromo ? 'p_' : ''}${isSelect ? 'uns' : 's'}_${uid}`);
    (isSelect ? unselectCalendar : selectCalendar)(uid);
  };

  return (
    <button
      type="button"
      className={styles.tile}
      style={isSelect ? colors : undefined}
      aria-pressed={isSelect}
      onClick={toggle}
      {...getTestIdProps(TUTORIAL_TEST_IDS.calendar(uid))}
      {...getTestDataProps({ 'data-test-value': isSelect })}
    >
      <CalendarIcon image={image} />
      <Headline level="2" weight="2" Component="span">
        {breakLongWords(title)}
      </Headline>
      {isSelect && <Icon20CheckCircleOn className={styles.tick} />}
    </button>
  );
}
