import columns from 'lucide-static/icons/columns-3.svg?raw';
import { Icon } from './icon';
import type { NativeApp } from './native-app';

export const WEEK_TITLE = 'Неделя';

/** The app's own item in the side menu: the page offers its week only in a header that it does not draw here. */
export function WeekItem({ app, view }: { app: NativeApp; view: string }) {
  return (
    <button
      type="button"
      aria-current={app.getShownView(view)?.isWeek ? 'page' : undefined}
      onClick={() => {
        app.store.change({ openPart: null });
        app.showWeek(view);
      }}
    >
      <Icon svg={columns} size={24} />
      <span className="side-menu-title">{WEEK_TITLE}</span>
    </button>
  );
}
