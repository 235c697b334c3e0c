import { MailApiService } from '@/client/rest';
import { THEMES_LIST } from '@/config/constants';
import { CalendarTheme, loadThemeCatalogue, reportThemeError, setCurrentTheme } from '@/ui/theme';

type ThemeChoice =
  { themeId: string; themeModel?: undefined } | { themeId?: undefined; themeModel: CalendarTheme };

/** The one asked for last. */
let latest: CalendarTheme | undefined;

/** With `isEdit` the choice is saved for the user. Gives nothing when the theme could not be applied. */
export async function applyTheme(
  request: ThemeChoice & { isEdit?: boolean },
): Promise<CalendarTheme | undefined> {
  const theme = request.themeModel ?? (await findTheme(request.themeId));
  latest = theme;
  const isApplied = await tryToApply(theme);
  if (latest !== theme) return undefined;
  await setCurrentTheme(isApplied ? theme : null);
  if (!isApplied) return undefined;
  if (request.isEdit) void MailApiService.get().editUserTheme({ theme: theme.id });
  return theme;
}

async function findTheme(id: string): Promise<CalendarTheme> {
  // A theme's style sheet is found without its record; a missing catalogue was reported at the start.
  const catalogue = await loadThemeCatalogue().catch(() => undefined);
  return new CalendarTheme(id, catalogue?.[id]);
}

async function tryToApply(theme: CalendarTheme): Promise<boolean> {
  if (!THEMES_LIST.includes(theme.id)) {
    reportThemeError('theme_err_unvbl', `${theme.id} unavailable`);
    return false;
  }
  try {
    await theme.apply();
    return true;
  } catch (error) {
    reportThemeError('theme_err_apply', error);
    return false;
  }
}
