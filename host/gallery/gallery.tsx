import { useLayoutEffect, useState } from 'react';
import {
  AdaptivityProvider,
  AppRoot,
  ConfigProvider,
  getAppearanceStyle,
  type KitAppearance,
  Switch,
  Title,
} from '@/kit';
import { AlternativeTimeSection } from './sections/alternative-time-section';
import { ButtonsSection } from './sections/buttons-section';
import { CalendarDialogsSection } from './sections/calendar-dialogs-section';
import { CalendarSection } from './sections/calendar-section';
import { ChoicesSection } from './sections/choices-section';
import { ColoursSection } from './sections/colours-section';
import { EditorSection } from './sections/editor-section';
import { FieldsSection } from './sections/fields-section';
import { IconsSection } from './sections/icons-section';
import { PlannerSection } from './sections/planner-section';
import { PopupsSection } from './sections/popups-section';
import { RecurrenceSection } from './sections/recurrence-section';
import { SurfacesSection } from './sections/surfaces-section';
import { TypographySection } from './sections/typography-section';
import './gallery.css';

const SECTIONS = [
  { id: 'buttons', Section: ButtonsSection },
  { id: 'choices', Section: ChoicesSection },
  { id: 'fields', Section: FieldsSection },
  { id: 'editor', Section: EditorSection },
  { id: 'popups', Section: PopupsSection },
  { id: 'recurrence', Section: RecurrenceSection },
  { id: 'alternative-time', Section: AlternativeTimeSection },
  { id: 'calendar-dialogs', Section: CalendarDialogsSection },
  { id: 'calendar', Section: CalendarSection },
  { id: 'planner', Section: PlannerSection },
  { id: 'surfaces', Section: SurfacesSection },
  { id: 'typography', Section: TypographySection },
  { id: 'colours', Section: ColoursSection },
  { id: 'icons', Section: IconsSection },
];

/**
 * Every control in every state, in surroundings like those of the calendar's own pages.
 * "?section=fields" shows one section alone, "?appearance=dark" begins in the dark.
 */
export function Gallery() {
  const parameters = new URLSearchParams(location.search);
  const onlySection = parameters.get('section');
  const [appearance, setAppearance] = useState<KitAppearance>(
    isDarkWanted(parameters.get('appearance')) ? 'dark' : 'light',
  );
  useAppearanceStyle(appearance);

  return (
    <ConfigProvider platform="android" locale="ru" appearance={appearance}>
      <AdaptivityProvider sizeX="regular" sizeY="regular" hasPointer={false}>
        <AppRoot mode="partial" className="gallery">
          <header className="gallery__header">
            <Title Component="h1" level="2">
              Контролы
            </Title>
            <Switch
              aria-label="Тёмное оформление"
              checked={appearance === 'dark'}
              onChange={(event) => setAppearance(event.target.checked ? 'dark' : 'light')}
            />
          </header>
          <main>
            {SECTIONS.filter(({ id }) => !onlySection || id === onlySection).map(({ id, Section }) => (
              <Section key={id} />
            ))}
          </main>
        </AppRoot>
      </AdaptivityProvider>
    </ConfigProvider>
  );
}

function isDarkWanted(appearance: string | null): boolean {
  return appearance ? appearance === 'dark' : matchMedia('(prefers-color-scheme: dark)').matches;
}

/** The way in which the calendar dresses its page. */
function useAppearanceStyle(appearance: KitAppearance): void {
  useLayoutEffect(() => {
    const style = document.createElement('style');
    style.textContent = getAppearanceStyle(appearance);
    document.body.append(style);
    return () => style.remove();
  }, [appearance]);
}
