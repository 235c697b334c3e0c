/*
 * Checks the retries of a task against a fake clock and a mocked mail API, and then the hook that
 * reads a campaign from the address, through a rendered screen with its route and flags.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { MAIL_API_ERROR_KINDS, MailApiService } from '@/client/rest';
import { CoreError, errorResult, okResult } from '@/foundation/errors';
import { renderScreen } from '@/shell/testing/render-screen';
import { getVexor } from '@/telemetry/radar';
import { completeGptTaskWithRetry } from './complete-gpt-task-with-retry';
import { GamificationTaskId } from './gamification-task-id';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('completing a task', () => {
  const failed = 'spec_project_task_error';
  const gaveUp = 'complete_gpt_task_error';

  // Each row gives the answers in turn, the times of the attempts and the events sent. The waits
  // double from 1000 to 2000 to 4000 ms, so the attempts fall at 0, 1000, 3000 and 7000, and the
  // fourth failure finds no retries left.
  it.each([
    [
      'gives up after four failures',
      [500, 503, 0, 408],
      [0, 1000, 3000, 7000],
      [failed, failed, failed, failed, gaveUp],
    ],
    ['succeeds at the second attempt', [500, 200], [0, 1000], [failed, 'spec_project_task_complete']],
    ['does not repeat what was refused', [403], [0], [failed, gaveUp]],
    ['only logs a failure that is no answer', [null], [0], []],
  ])('%s', async (_name, statuses, times, statistics) => {
    vi.useFakeTimers({ now: 0 });
    const attempts: number[] = [];
    const send = vi.spyOn(getVexor(), 'send').mockReturnValue();
    // Read after the attempt has been recorded, so the first attempt gets index 0.
    const getStatus = () => statuses[attempts.length - 1];
    vi.spyOn(MailApiService.get(), 'completeGamificationPromoTask').mockImplementation(async () => {
      attempts.push(Date.now());
      if (getStatus() === 200) return okResult({});
      return errorResult(new CoreError('failed', { kind: MAIL_API_ERROR_KINDS.RPC_ERROR }));
    });
    // Compared with null, because status 0 still counts as an answer and is retried.
    const findResponse = () => (getStatus() === null ? undefined : { status: getStatus(), body: '' });
    vi.spyOn(MailApiService, 'findErrorResponse').mockImplementation(
      vi.fn().mockImplementation(findResponse),
    );

    // Both must run together: the function sleeps between attempts, and its sleep ends only when
    // the fake timers are run.
    await Promise.all([completeGptTaskWithRetry(GamificationTaskId.ADD_CALENDAR), vi.runAllTimersAsync()]);
    expect(attempts).toEqual(times);
    expect(send.mock.calls.map(([name]) => name)).toEqual(statistics);
  });
});

// The hook is asked about `zire`, so `gpt` is reported but does not match. JSON leaves out
// undefined fields, hence no `specProject` for an empty name or with campaigns off.
it.each([
  [true, 'zire', { isSpecProject: true, specProject: 'zire', specProjectSettings: { link: '/zire' } }],
  [true, 'gpt', { isSpecProject: false, specProject: 'gpt' }],
  [true, '', { isSpecProject: false }],
  [false, 'zire', { isSpecProject: false }],
])('with campaigns on: %s, a link of "%s" reads as %o', async (isOn, name, expected) => {
  const { container } = await renderScreen(
    async () => {
      // Loaded inside the callback and not with the imports above, since the hook relies on
      // constants of the configuration.
      const { useSpecProject } = await import('./use-spec-project');
      const Reader = () => JSON.stringify(useSpecProject('zire'));
      return <Reader />;
    },
    {
      route: `/?specProject=${name}`,
      flags: { spec_project: isOn, spec_project_info: { zire: { link: '/zire' } } },
    },
  );
  expect(JSON.parse(container.textContent)).toEqual(expected);
});
