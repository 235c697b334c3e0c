/*
 * Draws the menu that the page's layout describes, section by section, with a shade behind it that
 * closes it. After the first item of a selectable section it adds the app's own week item,
 * provided the view has a week. A badge of "0" is left out like a missing one.
 */
import { Fragment } from 'react';
import { LayoutImage } from './layout-image';
import type { NativeApp } from './native-app';
import type { WebView } from './phone-state';
import { WeekItem } from './week-item';

interface SideMenuProps {
  app: NativeApp;
  view: WebView;
}

/** The views of the calendar and everything beside them. */
export function SideMenu({ app, view }: SideMenuProps) {
  // The layout is null until the page has described it, and a layout need not have a menu; either
  // way nothing is drawn.
  const menu = view.layout?.navigation_menu;
  if (!menu) return null;
  const close = () => app.store.change({ openPart: null });
  return (
    <>
      <button type="button" className="shade" aria-label="Закрыть меню" onClick={close} />
      <nav className="side-menu" aria-label={menu.title}>
        {menu.sections.map((section) => (
          <section key={section.title}>
            <h2>{section.title}</h2>
            {section.items.map((item, index) => (
              <Fragment key={item.title}>
                <button
                  type="button"
                  aria-current={section.selectable && section.selected === index ? 'page' : undefined}
                  data-ui-test-id={item.ui_test_id}
                  onClick={() => {
                    // Closing comes first, so that whatever the action may set in openPart is not
                    // wiped out afterwards.
                    close();
                    app.run(view.id, item.action);
                  }}
                >
                  <LayoutImage image={item.image} />
                  <span className="side-menu-title">{item.title}</span>
                  {item.badge && item.badge !== '0' && <b className="badge">{item.badge}</b>}
                </button>
                {view.hasWeek && section.selectable && index === 0 && <WeekItem app={app} view={view.id} />}
              </Fragment>
            ))}
          </section>
        ))}
      </nav>
    </>
  );
}
