import { isPlainObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import { startCalendarServer } from './calendar/start-calendar-server';

// The build writes the list of the page's files before this code.
const bundles = getPageGlobal('PARVO_NEXT_BUNDLES_INFO');

startCalendarServer(isPlainObject(bundles) ? bundles : undefined);
