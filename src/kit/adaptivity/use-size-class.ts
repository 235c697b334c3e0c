import { useAdaptivityValues } from './adaptivity-context';
import type { SizeType } from './size-rules';

/** Tells a control's style sheet how much room there is. The layout that the sheet is written for needs no class. */
export function useSizeClass(block: string, usual: SizeType = 'regular'): string | false {
  const { sizeY = 'none' } = useAdaptivityValues();
  return sizeY !== usual && `${block}--sizeY-${sizeY}`;
}
