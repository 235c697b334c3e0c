import type { ExchangeRecord } from './transport';

/** A request that travels with others. */
export interface BatchMember {
  readonly url: string;
  readonly type: string;
  readonly data: unknown;
  readonly options: { headers?: Record<string, string> };
  readonly aborted: boolean;
  endInBatch: (xhr: ExchangeRecord | undefined, error: unknown, body?: unknown) => void;
}

let openBatch: BatchMember[] | null = null;

/** False when a batch is open already: there is only one at a time. */
export function openNewBatch(): boolean {
  if (openBatch) return false;
  openBatch = [];
  return true;
}

export function closeBatch(): BatchMember[] {
  const members = openBatch ?? [];
  openBatch = null;
  return members.filter(({ aborted }) => !aborted);
}

export function addToBatch(member: BatchMember): boolean {
  openBatch?.push(member);
  return openBatch !== null;
}
