import type { TriggerEvent } from '../survey-config';

/** Milliseconds that the survey still waits; nothing when it has no delay, or that has passed. */
export function getRemainingDelay(activeFrom: number, delay: number, now: number): number | undefined {
  const remaining = activeFrom + delay - now;
  return delay && remaining >= 0 ? remaining : undefined;
}

/** When the trigger's delay ends; nothing for one that has expired. */
export function getTriggerDueTime(
  firedAt: number,
  { minDelay, expireTime }: TriggerEvent,
  now: number,
): number | undefined {
  const hasExpired = now > firedAt + (expireTime ?? Number.POSITIVE_INFINITY);
  return hasExpired ? undefined : firedAt + (minDelay ?? 0);
}

interface TriggerState {
  /** The end of a delay that an earlier evaluation began to wait for. */
  awaitedAt: number | undefined;
  /** Of the triggers that have fired and not expired; nothing for a survey that needs no trigger. */
  dueTimes: readonly number[] | undefined;
}

interface TriggerDecision {
  isDue: boolean;
  /** What is waited for from now on. */
  awaitedAt?: number;
}

/** A wait that has begun is seen through, even if its trigger expires meanwhile. */
export function decideOnTriggers({ awaitedAt, dueTimes }: TriggerState, now: number): TriggerDecision {
  const times = awaitedAt === undefined ? dueTimes : [awaitedAt];
  if (!times) return { isDue: true };
  if (times.length === 0) return { isDue: false };
  const dueAt = Math.min(...times);
  return now >= dueAt ? { isDue: true } : { isDue: false, awaitedAt: dueAt };
}
