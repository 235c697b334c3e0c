/*
 * Shows the greeting page: a form for the wish first, and the written text once there is one. The
 * outer component loads the address into the shared store and holds the inner one back until that
 * is done. The inner one reads the store, picks the config of its kind and sets up the toolbar,
 * the sidebar and the statistics. Both forms ask for a text through the same function, and the
 * answer returns through the store.
 */
import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useLocation } from 'react-router';
import { IS_TABLET_YEAR_VIEW, SPEC_PROJECT } from '@/config/constants';
import { completeGptTask, GamificationTaskId, SPEC_PROJECT_PARAM } from '@/engagement/special-projects';
import { useGlobalState } from '@/foundation/state/react';
import { Tooltip } from '@/kit';
import { getSearchParams, locationService } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import {
  CONGRATULATIONS_TOOLBAR_ASSETS,
  createMethodAction,
  type RegisteredNames,
  TitledNativeRoute,
  type ToolbarItem,
  toolbarTemplates,
  useBackPress,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import { congratulationsPageState } from '@/ui/state';
import { useIsDarkTheme } from '@/ui/theme';
import { generateCongratulation, initCongratulationsPageFromUrl } from './congratulation-actions';
import { CONGRATULATION_PAGE_CONFIGS } from './congratulation-configs';
import styles from './congratulations.module.css';
import { CongradulationCreateFormBody } from './create-form-body';
import { Avatar, BackgroundImagesMap } from './pictures';
import { ResponseFormBody } from './response-form-body';

const TOOLTIP_MAX_WIDTH_PX = 300;
const TOOLTIP_OFFSET_PX = 6;

/**
 * Without a registered handler there would be nothing for the button to call, so the list stays
 * empty.
 */
function createInfoButton(names: RegisteredNames): ToolbarItem[] {
  const { handlers, icons } = CONGRATULATIONS_TOOLBAR_ASSETS;
  const handler = names[handlers.getCongratulationsInfo];
  return handler ? [toolbarTemplates.createCustomButton(icons.info, createMethodAction(handler))] : [];
}

/** Has the server's text generator write a greeting. */
export default function CongratulationsPage() {
  const { search } = useLocation();
  // Starts as undefined rather than as a string, so an address without a query also waits for the
  // effect.
  const [openedSearch, setOpenedSearch] = useState<string>();

  // A layout effect runs before the browser paints, and the state set in it is rendered at once,
  // so the user sees no blank page in between. On a new query the cleanup of the old one runs
  // first, and the inner component is mounted anew.
  useLayoutEffect(() => {
    initCongratulationsPageFromUrl(search);
    setOpenedSearch(search);
    // An answer that is still on its way would be told on whatever page is open then.
    return () => initCongratulationsPageFromUrl('');
  }, [search]);

  // Until the effect has run, the store knows nothing of this address.
  return openedSearch === search && <Congratulations />;
}

/**
 * Relies on the store being filled from the current address, so it must not be rendered before the
 * parent's effect has run.
 */
function Congratulations() {
  const [{ kind, userName, selectedChips, length, loading, response, tooltipVisible }] =
    useGlobalState(congratulationsPageState);
  const { isDarkTheme } = useIsDarkTheme();
  const config = CONGRATULATION_PAGE_CONFIGS[kind];
  const { type, pageName: title } = config;

  // Sent when the page appears, and again only if the holiday changes; typing and new texts do not
  // repeat it.
  useEffect(() => {
    getVexor().send('Congratulations_Create_Screen_Show', {
      dwh: { source: getSearchParams().utm_source || 'unknown', type },
    });
  }, [type]);
  // The memo keeps one route object while the title stays the same; without it each render would
  // hand the toolbar a new one.
  useNativeToolbarLayout(
    useMemo(
      () => new TitledNativeRoute('congratulations', { title, actionButtons: createInfoButton }),
      [title],
    ),
  );
  useSidebarToggle();
  useBackPress(!IS_TABLET_YEAR_VIEW, () => {
    getVexor().send('Congratulations_Close', { dwh: { screen: response ? 2 : 1, type } });
    if (IS_TABLET_YEAR_VIEW) locationService.history.back();
  });

  // A text already on the screen makes this a rewrite, otherwise it is the first request. The
  // event goes out before the search starts.
  const generate = () => {
    const specProject = getSearchParams()[SPEC_PROJECT_PARAM] ?? '';
    getVexor().send(response ? 'Congratulations_Rewrite_Click' : 'Congratulations_Create_Click', {
      dwh: { type, specProject },
    });
    generateCongratulation();
    // The task is completed by the click: nothing here waits for the text or checks that it came.
    if (SPEC_PROJECT) void completeGptTask(GamificationTaskId.GENERATE_CONGRATULATION);
  };

  // The response decides which form shows. It stays in the store while another text is being
  // written, so the user keeps the old one with a loading mark instead of falling back to the
  // first form.
  return (
    <div
      className={styles.page}
      style={{ background: isDarkTheme ? config.darkThemeBackgroundColor : config.backgroundColor }}
    >
      <Tooltip
        shown={tooltipVisible}
        text={config.tooltipText}
        appearance="neutral"
        placement="bottom-end"
        maxWidth={TOOLTIP_MAX_WIDTH_PX}
        offsetByMainAxis={TOOLTIP_OFFSET_PX}
      >
        <div className={styles.anchor} />
      </Tooltip>
      <div className={styles.scroller}>
        <div className={styles.column}>
          <BackgroundImagesMap type={kind} />
          <Avatar
            id={kind}
            name={userName ?? config.holidayName}
            subName={config.holidaySubName}
            avatarSrc={config.imageSrc}
            size={config.imageSize}
          />
          {response ? (
            <ResponseFormBody
              config={config}
              selected={length}
              text={response}
              loading={loading}
              onRegenerateClick={generate}
            />
          ) : (
            <CongradulationCreateFormBody
              config={config}
              selectedChips={selectedChips}
              loading={loading}
              onSubmitClick={generate}
            />
          )}
        </div>
      </div>
    </div>
  );
}
