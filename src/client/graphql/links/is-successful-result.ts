import type { FetchResult } from '@apollo/client/core';

/** The server says "partial" when it did what was asked but for a part of it. */
export function isSuccessfulResult({ errors }: FetchResult): boolean {
  return !errors?.length || errors.some(({ message }) => message.includes('partial'));
}
