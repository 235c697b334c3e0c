import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useLatestRef } from '@/foundation/state/react';
import type { SeriesRecord } from '../intranet/series-record';

export type CloseReason =
  'saved' | 'meeting_cancelled' | 'series_cancelled' | 'closed' | 'mail_auth_cancelled';

export interface BookingChangeCallbacks {
  onInvitedUsersChange: (emails?: readonly string[]) => void;
  onTitleChange: (title?: string) => void;
  onVideoConferenceLinkChange: (link?: string) => void;
  onCommentChange: (comment?: string) => void;
  onSeriesChange: (series?: SeriesRecord | null) => void;
  onCalendarIdChange: (uid: string) => void;
  onStartChange: (start: Date) => void;
  onEndChange: (end: Date) => void;
}

export interface BookingFormProps extends Partial<BookingChangeCallbacks> {
  /** The booking and the configuration are the intranet's business. */
  [setting: string]: unknown;
  fallback: ReactNode;
  onClose: (reason: CloseReason) => void;
  onError: (error: unknown, componentStack?: string) => void;
  onNotification: (notification: { message: string; level: string }) => void;
  onOtherOfficesClick?: () => void;
}

declare global {
  /** Put on the page by a deployment that has the intranet's form. Gives back how to take it down. */
  var mountBookingForm: ((container: HTMLElement, props: BookingFormProps) => () => void) | undefined;
}

/** The place for the intranet's own booking form, which is no part of the calendar. */
export function BookingForm(props: BookingFormProps) {
  const container = useRef<HTMLDivElement>(null);
  const latest = useLatestRef(props);
  const [isWorking, setIsWorking] = useState(Boolean(globalThis.mountBookingForm));

  useEffect(() => {
    if (!container.current) return undefined;
    try {
      return globalThis.mountBookingForm?.(container.current, latest.current);
    } catch (error) {
      latest.current.onError(error);
      setIsWorking(false);
      return undefined;
    }
  }, [latest]);

  return isWorking ? <div ref={container} /> : props.fallback;
}
