import { findEvent } from '../event-pages/server-events';
import { expect, test } from '../support/calendar-test';
import { dialogFeatures, screenDialogStops } from './dialog-stops';
import { NETWORK, type TroubleKind } from './request-trouble';
import { innerStops, routeStops } from './route-stops';
import type { Stop } from './tour';
import { type Case, type Outcome, type Scene, TroubledVisit } from './troubled-visit';

const copy: Stop = async ({ host, goTo, root }) => {
  const { uid, calendar } = await findEvent(host, 'Обед с Олегом');
  const address = { eventToCopyUID: uid, eventToCopyCalendarUID: calendar.uid };
  await goTo(`/create?${new URLSearchParams(address)}`);
  return root.locator('#event-form');
};

const toScenes = (stops: Record<string, Stop>, features = {}): Record<string, Scene> =>
  Object.fromEntries(Object.entries(stops).map(([name, stop]) => [name, { stop, features }]));

/** A new screen needs no line here: its address stands with the stops. */
const scenes: Record<string, Scene> = {
  start: {},
  firstStart: { isNewcomer: true },
  offlineStart: { features: { 'foundation-enabled': true } },
  ...toScenes({ ...routeStops, ...innerStops, copy }),
  ...toScenes(screenDialogStops, dialogFeatures),
};
// It comes by itself, on a device in another zone.
delete scenes.UPDATE_TIMEZONE_SUGGEST;

/** Left out, unless `HELD` names one. */
const noFaults: readonly RegExp[] = [
  // The switch of the link saves by itself, and says that it has failed.
  /^(editCalendar|DROPDOWN_SHARE):UpdateCalendar:refused$/,
  /^DROPDOWN_SHARE:the network:(lost|refused)$/,
  // The toast that offers these again goes by itself before the trouble is over.
  /^(react_event|edit|delete)_recurrence_popup:\w+Event:refused$/,
  // Where only the answer is lost, the page says by itself that the event has gone.
  /^delete_recurrence_popup:DeleteEvent:lost$/,
  // This list closes itself when it can't be loaded.
  /^updates:the network:(lost|refused)$/,
  // Whoever has asked for its list again has not yet gone on.
  /^tutorial:the network:refused$/,
  // The way there leads through a list, which may close when the page's clock jumps.
  /^(TRUECONF_PLUGIN|custom_reminders_popup):/,
];

/** What the minutes of `npm test` are enough for. */
const usual = ['firstStart', 'create', 'copy', 'edit', 'invitation', 'createCalendar', 'editCalendar'];

/** "all", or one case such as "create:CreateEvent:lost"; what is left away stands for any. */
const { HELD = '' } = process.env;
const isNamed = HELD !== '' && HELD !== 'all';
const wanted = isNamed ? HELD.split(':') : [];
const isWanted = (name: string) =>
  name.split(':').every((part, index) => !wanted[index] || wanted[index]?.split(',').includes(part));

const kinds: readonly TroubleKind[] = ['held', 'lost', 'refused'];

function chooseCases(
  { requests, stored, steps }: Outcome,
  { isNewcomer, stop }: Scene,
  offset: number,
): Case[] {
  const all = requests.flatMap(({ name, isChange, isOfStart }) => {
    const one = kinds[(name.length + offset) % kinds.length] ?? 'held';
    const isSave = isChange && steps.some(({ act }) => act === 'type');
    // What every start asks for is tried there: elsewhere one trouble is enough, and none in a short run.
    const isRepeated = isOfStart && (stop || isNewcomer);
    const isWhole = isNamed || isSave || (HELD && !isRepeated);
    const chosen = isWhole ? kinds : HELD || !isRepeated ? [one] : [];
    return chosen.map((kind) => ({ request: name, kind }));
  });
  const later = stored.map((request) => ({ request, kind: 'held', isLater: true }) as const);
  const network = kinds.map((kind) => ({ request: NETWORK, kind }));
  return [...(HELD ? network : network.slice(1, 2)), ...all, ...later];
}

test.use({ keepsStoreTimeout: true, deviceScaleFactor: 1 });
test.describe.configure({ timeout: 7_200_000 });

for (const [offset, [name, scene]] of Object.entries(scenes).entries()) {
  if (HELD ? !isWanted(name) : !usual.includes(name)) continue;

  test(`${name}: no request in trouble spoils anything`, async ({ browser, baseURL }) => {
    const run = (trouble?: Case, expected?: Outcome) =>
      new TroubledVisit(browser, baseURL ?? '', scene, trouble, expected).run();
    const { outcome } = await run();
    const toTitle = ({ request, kind }: Case) => `${name}:${request}:${kind}`;
    const cases = chooseCases(outcome, scene, offset).filter((trouble) =>
      isNamed ? isWanted(toTitle(trouble)) : !noFaults.some((known) => known.test(toTitle(trouble))),
    );
    if (HELD !== 'all')
      expect(cases, `no "${HELD}" among ${outcome.requests.map((each) => each.name)}`).not.toEqual([]);

    const faults: string[] = [];
    for (const trouble of cases) {
      const { fault } = await run(trouble, outcome);
      if (HELD) console.log(`${toTitle(trouble)}: ${fault ?? 'fine'}`);
      if (fault) faults.push(`HELD='${toTitle(trouble)}' ${fault}`);
    }
    expect(faults).toEqual([]);
  });
}
