/*
 * Draws the icons of a card and picks which of them an event gets. buildGridEventIcons looks at
 * the event's fields in a fixed order and returns a list of GridEventIcon elements, empty if
 * nothing applies; each element looks its drawing up by type.
 */
import type { ReactElement } from 'react';
import { isFullEventObject } from '@/components/event-services';
import { AttendeeStatus } from '@/config';
import { MISSED_MEETING_NOTICEABLE_DISABLE } from '@/config/constants';
import { x4 } from '@/kit';
import { Icon24Attach, Icon24Camera, Icon24Door } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import type { GridEventData } from '../grid-event-data';
import { DAY_VIEW_TEST_IDS } from '../grid-test-ids';
import base from './card-base.module.css';
import styles from './grid-event.module.css';

/**
 * The keys are also the allowed values of `type`, so a new drawing here widens the prop.
 */
const DRAWINGS = { camera: Icon24Camera, attach: Icon24Attach, confroom: Icon24Door };

interface GridEventIconProps {
  type: keyof typeof DRAWINGS;
  size?: number;
  className?: string;
  testId?: string;
}

export function GridEventIcon({ type, size = x4, className, testId }: GridEventIconProps) {
  const Drawing = DRAWINGS[type];
  return <Drawing width={size} height={size} className={className} {...getTestIdProps(testId)} />;
}

/** In the order of their claim to the room beside the time. */
export function buildGridEventIcons(event: GridEventData): ReactElement[] {
  const isQuiet = event.status === AttendeeStatus.NEEDS_ACTION && MISSED_MEETING_NOTICEABLE_DISABLE;
  const className = isQuiet ? styles.quietIcon : base.eventText;
  const icons: ReactElement[] = [];
  // The type serves as the React key, so each may be added only once per event.
  const add = (type: GridEventIconProps['type'], testId?: string) =>
    icons.push(<GridEventIcon key={type} type={type} className={className} testId={testId} />);

  if (event.call) add('camera', DAY_VIEW_TEST_IDS.callIcon);
  // An empty list of attachments adds nothing, nor does an event that isFullEventObject turns
  // down.
  if (event.attaches?.length && isFullEventObject(event)) add('attach', 'gridEvent-attachIcon');
  if (event.isConfroom) add('confroom');
  return icons;
}
