/*
 * Lays out the sections of controls on one page, in the order of a fixed table, under a header
 * with a switch for the dark appearance. The providers around them set platform, language and
 * sizes to constants, so these do not depend on the device. The query string can narrow the table
 * to one section. The appearance comes from the theme module, reaches the controls through the
 * provider and is changed by the switch.
 */
import { AdaptivityProvider, AppRoot, ConfigProvider, Switch, Title } from '@/kit';
import { setAppearance, useAppearance } from '@/ui/theme';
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
import { SignInSection } from './sections/sign-in-section';
import { StyledTitleSection } from './sections/styled-title-section';
import { SurfacesSection } from './sections/surfaces-section';
import { ThemesSection } from './sections/themes-section';
import { TypographySection } from './sections/typography-section';
import './gallery.css';

/**
 * The order here is the order on the page. An id serves both as the value of "section" in the
 * address and as the React key, so it has to be unique.
 */
const SECTIONS = [
  { id: 'buttons', Section: ButtonsSection },
  { id: 'choices', Section: ChoicesSection },
  { id: 'fields', Section: FieldsSection },
  { id: 'editor', Section: EditorSection },
  { id: 'popups', Section: PopupsSection },
  { id: 'styled-title', Section: StyledTitleSection },
  { id: 'recurrence', Section: RecurrenceSection },
  { id: 'alternative-time', Section: AlternativeTimeSection },
  { id: 'calendar-dialogs', Section: CalendarDialogsSection },
  { id: 'themes', Section: ThemesSection },
  { id: 'calendar', Section: CalendarSection },
  { id: 'planner', Section: PlannerSection },
  { id: 'sign-in', Section: SignInSection },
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
  // A missing parameter gives null and "?section=" gives an empty string; both show the whole
  // table. An id that is not in the table leaves the main part empty.
  const onlySection = new URLSearchParams(location.search).get('section');
  // The switch has no state of its own: it shows this value and hands changes to setAppearance.
  // That way the switch and the provider cannot disagree.
  const appearance = useAppearance();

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
              onChange={(event) => void setAppearance(event.target.checked ? 'dark' : 'light')}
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
