/*
 * Holds ready-made messages for both directions between page and phone, as data for buttons. A
 * message is a name with a function that makes its arguments when it is sent, so samples that need
 * the time or the page's origin read them at the click. Small builders shape the samples: some
 * pack their content into one JSON string, another passes fixed values through. The menus are
 * constants that several toolbars share.
 */
import cake from 'lucide-static/icons/cake.svg?raw';
import day from 'lucide-static/icons/calendar-1.svg?raw';
import calendar from 'lucide-static/icons/calendar-days.svg?raw';
import year from 'lucide-static/icons/calendar-range.svg?raw';
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw';
import inbox from 'lucide-static/icons/inbox.svg?raw';
import info from 'lucide-static/icons/info.svg?raw';
import agenda from 'lucide-static/icons/layout-list.svg?raw';
import settings from 'lucide-static/icons/settings.svg?raw';

export interface Sample {
  title: string;
  name: string;
  /**
   * Called for each sending. Phone samples hand over only the first element, so whatever they say
   * has to fit in one argument.
   */
  args: () => unknown[];
}

/**
 * An SVG shown as an image does not inherit the text colour around it, so currentColor is swapped
 * for a fixed grey. The swap comes before the encoding, which turns the # of the colour into %23;
 * a bare # would start a fragment and cut the picture off. replace with a string changes the first
 * occurrence only, so an icon has to name currentColor once.
 */
const image = (svg: string) =>
  `data:image/svg+xml,${encodeURIComponent(svg.replace('currentColor', '#7a7f8a'))}`;
/**
 * The value is the text of a call: method(4) gives 'remoteLayoutHandler4()'.
 */
const method = (number: number) => ({ type: 'method', value: `remoteLayoutHandler${number}()` });
/**
 * The place goes in front of the id, so the same entry stays distinct in two menus: 'day' becomes
 * navigation_menu_day in one and top_bar_day in the other.
 */
const item = (place: string, title: string, svg: string, handler: number, id: string) => ({
  title,
  image: image(svg),
  action: method(handler),
  ui_test_id: `${place}_${id}`,
});

const navigationMenu = {
  title: 'Вид',
  sections: [
    {
      items: [
        item('navigation_menu', 'День', day, 4, 'day'),
        item('navigation_menu', 'Год', year, 15, 'year'),
        item('navigation_menu', 'Расписание', agenda, 3, 'agenda'),
      ],
      selected: 0,
      selectable: true,
      title: 'Вид календаря',
    },
    {
      selectable: false,
      title: 'Уведомления и настройки',
      items: [
        { ...item('navigation_menu', 'Приглашения', inbox, 5, 'inbox'), badge: '3' },
        item('navigation_menu', 'Календари', calendar, 7, 'calendars'),
        item('navigation_menu', 'Настройки', settings, 8, 'settings'),
        item('navigation_menu', 'Поздравить с днем рождения', cake, 11, 'birthday'),
      ],
    },
  ],
};

/**
 * selected is an index into items, so 0 marks the first one, День; reordering the items moves the
 * mark.
 */
const viewMenu = {
  type: 'menu',
  selected: 0,
  items: [
    item('top_bar', 'День', day, 2, 'day'),
    item('top_bar', 'Расписание', agenda, 1, 'agenda'),
    item('top_bar', 'Год', year, 16, 'year'),
  ],
  ui_test_id: 'top_bar_menu',
};

/**
 * A function, so that the date is taken at sending and not when the module loads. It is in whole
 * seconds: 1700000000600 ms becomes 1700000001. The onDateChanged sample sends milliseconds
 * instead.
 */
const datePicker = () => ({
  type: 'button',
  button_type: 'date_picker',
  date: Math.round(Date.now() / 1000),
  ui_test_id: 'top_bar_date_picker_btn',
});

const closeButton = { type: 'button', button_type: 'close', ui_test_id: 'top_bar_close_btn' };
const backButton = { type: 'button', button_type: 'back', ui_test_id: 'top_bar_back_btn' };

/**
 * Takes the top bar as a function and calls it inside args, so a date or year in it is fresh at
 * each sending. The layout travels as one JSON string, and each toolbar sample brings the same
 * navigation menu along.
 */
function toolbar(title: string, getTopBar: () => unknown): Sample {
  const args = () => [
    JSON.stringify({ version: 0.1, layout: { top_bar: getTopBar(), navigation_menu: navigationMenu } }),
  ];
  return { title, name: 'onLayoutChange', args };
}

/**
 * The fields are spread after type, so a field named type would replace 'dialog'.
 */
function dialog(title: string, fields: Record<string, unknown>): Sample {
  return { title, name: 'onShowDialog', args: () => [JSON.stringify({ type: 'dialog', ...fields })] };
}

/**
 * Keeps the arguments as given: the 'Leave the screen' sample sends true, while 'Poll' has none,
 * so its first argument is undefined. Nothing is copied between sendings, so an object argument is
 * the same object each time.
 */
function plain(title: string, name: string, ...args: unknown[]): Sample {
  return { title, name, args: () => args };
}

/** What the page says to the phone. */
export const pageSamples: Record<string, Sample[]> = {
  Toolbar: [
    toolbar('Views and dates', () => ({ title_item: viewMenu, action_items: [datePicker()] })),
    toolbar('Views, dates, close', () => ({
      navigation_item: closeButton,
      title_item: viewMenu,
      action_items: [datePicker()],
    })),
    toolbar('Year that opens a strip', () => ({
      title_item: {
        type: 'custom_label',
        title: String(new Date().getFullYear()),
        subtitle: '',
        image: image(chevronDown),
        action: method(16),
        ui_test_id: 'top_bar_label',
      },
    })),
    toolbar('Title, back, info', () => ({
      navigation_item: backButton,
      title_item: { type: 'label', title: 'Поздравление', ui_test_id: 'top_bar_label' },
      action_items: [
        {
          type: 'button',
          button_type: 'custom',
          title: 'Подробнее',
          image: image(info),
          action: method(14),
          ui_test_id: 'top_bar_custom_btn',
        },
      ],
    })),
  ],
  Dialogs: [
    dialog('Alert with two buttons', {
      dialog_type: 'alert',
      title: 'Удалить событие?',
      message: 'Участники получат письмо об отмене.',
      positive_button: {
        title: 'Удалить',
        behavior: 'destructive',
        action: { type: 'method', value: 'remoteAdhocHandler123()' },
      },
      negative_button: { title: 'Отмена', behavior: 'cancel' },
    }),
    dialog('Toast', { target: 'child', dialog_type: 'toast', title: 'Событие сохранено' }),
    dialog('Toast beneath', { target: 'parent', dialog_type: 'toast', title: 'Событие удалено' }),
    dialog('Side menu', { dialog_type: 'navigation_menu' }),
  ],
  'Other screens': [
    {
      title: 'Pop-up: new event',
      name: 'OpenPopup',
      // The title holds Cyrillic letters and stands in a query, hence the encoding.
      args: () => [`${window.location.origin}/create?title=${encodeURIComponent('Обед')}`],
    },
    plain('Close pop-up', 'ClosePopup'),
    plain('Letter', 'OpenPopup', 'portal://MailApp/openMessage?messageID=17&threadID=5&folderID=0'),
    plain('Web page', 'OpenPopup', 'https://example.com/'),
    plain('Widget', 'onOpenDeeplink', 'portal://Calendar/create_widget?type=agenda'),
    plain('Refresh the calendar', 'onOpenDeeplink', 'portal://Calendar/pull_to_refresh'),
  ],
  State: [
    plain('Spinner', 'ShowSpinner'),
    plain('Hide spinner', 'HideSpinner'),
    plain('Error screen', 'onErrorOccurred', 'Internet problem', 'Failed to load calendar'),
    plain('Haptic', 'onHapticFeedback', '{"android":{"effect":16},"ios":{"type":2,"subtype":0}}'),
    { title: 'Tomorrow is shown', name: 'onDateChanged', args: () => [Date.now() + 24 * 60 * 60 * 1000] },
    plain('Leave the screen', 'onBackPressed', true),
    plain('Download', 'DownloadFile', { url: '/bundles/calendar-superapp/favicon.ico' }),
  ],
};

/** Of the sample event "Разбор договора". */
const contractFile = { type: 'cloud', publicId: 'Ab12/договор' };

/** What the phone says to the page. */
export const phoneSamples: Sample[] = [
  plain('Poll', 'Poll'),
  plain('Tab pressed', 'TabPressed'),
  plain('Back pressed', 'BackPressed'),
  plain('Toggle sidebar', 'ToggleSidebar'),
  plain('Agenda', 'OpenAgendaView'),
  { title: 'Day', name: 'OpenDayView', args: () => [Date.now()] },
  plain('Event', 'OpenEventView', { uid: 'CONTRACT', calendar: 'WORK' }),
  plain('Dark theme', 'SetTheme', 'dark'),
  plain('Background', 'SetBgColor', '#f3eee4'),
  plain('Ping', 'Ping'),
  plain('New token', 'SetOauthToken', 'main.sample'),
  plain('No token', 'SetOauthTokenFailed'),
  plain('Contract is saved', 'AttachmentsStatus', { files: [{ id: contractFile, status: 'cached' }] }),
  plain('Contract is not saved', 'AttachmentsStatus', {
    files: [{ id: contractFile, status: 'not_cached' }],
  }),
];
