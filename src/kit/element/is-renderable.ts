import type { ReactNode } from 'react';

/** Zero is content; nothing, `false` and the empty text are not. */
export function isRenderable(value: ReactNode): boolean {
  return value !== undefined && value !== null && value !== false && value !== '';
}
