import { useEffect } from 'react';
import { AppearanceSettings } from '@/components/settings/sections/appearance-settings';
import { CalendarTheme, setThemes } from '@/ui/theme';
import { SAMPLE_THEMES } from '../sample-themes';
import { Section } from '../section';

/** It has no style sheets: a choice changes the tick, and light or dark. */
class SampleTheme extends CalendarTheme {
  override apply(): Promise<void> {
    return Promise.resolve();
  }
}

function offerThemes(): void {
  const themes = Object.entries(SAMPLE_THEMES);
  CalendarTheme.setupSettings({
    CUSTOM_THEMES_PREVIEWS_PATHS: Object.fromEntries(themes.map(([id]) => [id, `/host/img/themes/${id}`])),
  });
  void setThemes(themes.map(([id, record]) => new SampleTheme(id, record)));
}

/** The settings of a phone have no themes, so this is the place to try their tiles. */
export function ThemesSection() {
  useEffect(offerThemes, []);
  return (
    <Section id="themes" title="Темы">
      <div className="gallery__screen">
        <AppearanceSettings />
      </div>
    </Section>
  );
}
