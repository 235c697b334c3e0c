import { lazyComponent } from '@/shell/lazy';
import { Section } from '../section';

const CalendarDialogs = lazyComponent(async () => (await import('./calendar-dialogs')).CalendarDialogs);

/** No screen of a phone opens these dialogs, so this is the place to try them. */
export function CalendarDialogsSection() {
  return (
    <Section id="calendar-dialogs" title="Диалоги календарей">
      <CalendarDialogs />
    </Section>
  );
}
