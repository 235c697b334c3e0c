import { useEffect, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { AttendeeStatus } from '@/config';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { REACT_STATUS_URL_PARAM } from '@/navigation';
import { useSkipFirstEffect } from '@/ui/screen';
import type { AnswerStatus } from './answer-status';

interface AnswerFromLink {
  isReady: boolean;
  /** Of an answer on its way. What the user chooses after opening the link counts for more than the link. */
  pendingStatus: AttendeeStatus | null;
  currentStatus: AttendeeStatus | null | undefined;
  answers: Record<AnswerStatus, () => Promise<void>>;
}

function useAskedAnswer() {
  const [searchParams, setSearchParams] = useSearchParams();
  const parameter = searchParams.get(REACT_STATUS_URL_PARAM)?.toUpperCase();
  const asked = Object.values(AttendeeStatus).find((status) => status === parameter);
  const forget = () => {
    const rest = new URLSearchParams(searchParams);
    rest.delete(REACT_STATUS_URL_PARAM);
    setSearchParams(rest, { replace: true });
  };
  return { searchParams, asked, forget };
}

/**
 * The answer of a link that stands there already has been given before: it must not come back over another one that is given
 * later, be it on another device. Only the server knows, and what a screen shows may be from the device's old copy.
 */
export function useSettleAnswerFromLink(askServer: () => Promise<AttendeeStatus | null | undefined>): void {
  const { asked, forget } = useAskedAnswer();
  const ask = useLatestCallback(askServer);
  const settle = useLatestCallback((known: AttendeeStatus | null | undefined) => {
    if (asked && asked === known) forget();
  });
  useEffect(() => {
    if (asked) ask().then(settle, noop);
  }, [asked, ask, settle]);
}

/** Gives the answer that the page's address asks for, once: a reload or the way back must not give it again. */
export function useAnswerFromLink({ isReady, pendingStatus, currentStatus, answers }: AnswerFromLink): void {
  const { searchParams, asked, forget } = useAskedAnswer();
  // The router drops the parameter some renders later.
  const answeredParams = useRef<URLSearchParams>(undefined);

  /** Tells whether the parameter was still to be answered. */
  const takeParameter = useLatestCallback(() => {
    if (!asked || answeredParams.current === searchParams) return false;
    answeredParams.current = searchParams;
    forget();
    return true;
  });
  const answer = useLatestCallback((status: AttendeeStatus) => {
    if (takeParameter() && status !== AttendeeStatus.NEEDS_ACTION) void answers[status]();
  });

  useSkipFirstEffect(() => {
    if (pendingStatus) takeParameter();
  }, [pendingStatus]);
  useEffect(() => {
    if (isReady && asked && asked !== currentStatus) answer(asked);
  }, [isReady, asked, currentStatus, answer]);
}
