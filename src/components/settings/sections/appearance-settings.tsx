/*
 * Draws the themes as two groups of tiles, the colorized ones first, and applies the one that is
 * clicked. The lists and the current theme come from useThemeLists; no selection is kept here, so
 * a tile is marked by comparing its id with the current one. A click reports the old and new ids
 * to telemetry and then hands the theme to applyTheme, with the flag that saves it for the user.
 */
import { isString } from '@/foundation/guards';
import { formatMessage } from '@/foundation/messages';
import { classNames, Headline } from '@/kit';
import { Icon24CheckCircleOn } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { SETTINGS_TEST_IDS } from '@/ui/state';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { type CalendarTheme, useThemeLists } from '@/ui/theme';
import { applyTheme } from './apply-theme';
import { messages } from './messages';
import styles from './sections.module.css';
import { SettingsContentItem } from './settings-items';

/** Its tile needs an outline: it is as white as the page. */
const WHITE_THEME_ID = 't6000';

export function AppearanceSettings() {
  const { currentTheme, colorizedThemes, mainThemes } = useThemeLists();

  // A plain function called during render, not a component: a component declared here would be a
  // new type on each render, and React would mount all the tiles again.
  const drawTiles = (themes: readonly CalendarTheme[], testId: string) => (
    <div className={styles.themes} {...getTestIdProps(testId)}>
      {themes.map((theme) => (
        <ThemeItem key={theme.id} theme={theme} currentId={currentTheme?.id} />
      ))}
    </div>
  );

  return (
    <SettingsContentItem
      title={formatMessage(messages.themes)}
      testId={SETTINGS_TEST_IDS.APPERANCE_SETTINGS_CONTENT}
    >
      {drawTiles(colorizedThemes, SETTINGS_TEST_IDS.APPERANCE_SETTINGS_CONTENT_COLORIZED)}
      {drawTiles(mainThemes, SETTINGS_TEST_IDS.APPERANCE_SETTINGS_CONTENT_MAIN)}
    </SettingsContentItem>
  );
}

function ThemeItem({ theme, currentId }: { theme: CalendarTheme; currentId: string | undefined }) {
  const { id, colorized, preview, title } = theme;
  const isSelected = id === currentId;

  const choose = () => {
    getVexor().sendToVexor('themes_select', { dwh: { to: id, from: currentId } });
    // Not awaited: the tick moves when useThemeLists gives another current theme, not at the click
    // itself.
    void applyTheme({ themeModel: theme, isEdit: true });
  };

  // A string in colorized is used as the tile's colour, and anything else falls back to the
  // preview image. JSON.stringify puts the image address in quotes, so a bracket or blank in it
  // does not end the url() early.
  return (
    <button
      type="button"
      className={classNames(styles.theme, id === WHITE_THEME_ID && styles.outlined)}
      style={
        isString(colorized)
          ? { backgroundColor: colorized }
          : { backgroundImage: `url(${JSON.stringify(preview)})` }
      }
      aria-label={title ?? id}
      aria-pressed={isSelected}
      onClick={choose}
      {...getTestIdProps(SETTINGS_TEST_IDS.APPERANCE_SETTINGS_THEME_ITEM)}
      {...getTestDataProps({ 'data-theme-id': id, 'data-theme-selected': isSelected })}
    >
      {isSelected && <Icon24CheckCircleOn className={styles.themeTick} />}
      {title && (
        <Headline level="2" Component="span" className={styles.themeTitle}>
          {title}
        </Headline>
      )}
    </button>
  );
}
