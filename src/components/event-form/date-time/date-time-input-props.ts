import type { DateTimeRangeControls } from '@/components/form-model';
import type { DateTimeRadars } from '@/components/form-services';

/** What both layouts of the row take. */
export interface DateTimeInputProps {
  controls: DateTimeRangeControls;
  radars: DateTimeRadars;
  readOnly: boolean;
  autoFocus: boolean;
  isTask: boolean;
  /** Hears whether the form may scroll: not while a list is open. */
  handleScrollChange?: (isScrollEnabled: boolean) => void;
}
