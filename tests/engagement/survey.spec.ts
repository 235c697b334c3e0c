/*
 * Checks when the calendar offers its survey, when it must not, and what it remembers of an
 * answer. The flags are set before each test, and start loads the page and waits for the decision,
 * so that an absent frame means a refusal and not a slow load. What was answered is read back from
 * the host. A second call of start on the same page serves as the reload.
 */
import type { Page } from '@playwright/test';
import { occasionalFeatures } from '../../host/server/occasional-features';
import { AgendaScreen } from '../screens/agenda-screen';
import { SurveyCard } from '../screens/survey-card';
import { expect, test } from '../support/calendar-test';
import { getStatisticNames } from '../support/journal';

const { keys } = occasionalFeatures.survey;

/** Loads the calendar, and waits until it has decided about the survey. */
async function start(page: Page): Promise<SurveyCard> {
  await page.goto('/');
  // The page sets this name once it has decided; the value does not matter.
  await page.waitForFunction(() => '__DEBUG_CSAT_UPDATED' in window);
  return new SurveyCard(page);
}

test.beforeEach(({ host }) => host.change({ features: keys }));

test('who has answered is left alone: after a reload, and on another device', async ({ page, host }) => {
  const survey = await start(page);
  await expect(survey.frame).toBeInViewport({ ratio: 1 });
  await survey.rate(4);
  await survey.comment.fill('Не хватает вида на месяц');
  // Fails one request, so the second tap on the button goes through with what was already filled
  // in.
  await host.fail({ request: '*/survey/answer', kind: 'status', value: 500, times: 1 });
  await survey.sendButton.tap();
  await expect(survey.content.getByRole('alert')).toBeVisible();
  await survey.sendButton.tap();
  await expect(survey.thanks).toBeVisible();
  await expect(survey.frame).toHaveCount(0);
  // The list must match in length too, so the failed attempt may not have left a second answer.
  expect(await (await page.request.get('/host/control/survey-answers')).json()).toMatchObject([
    { surveyId: 111, user: host.email, answers: [{ value: 4 }, { value: 'Не хватает вида на месяц' }] },
  ]);
  await expect.poll(async () => (await getStatisticNames(host)).join()).toContain('feedback-loader_show');

  await start(page);
  await expect(survey.frame).toHaveCount(0);

  // Now only the service knows of the answer.
  await page.evaluate(() => localStorage.clear());
  // With the storage emptied, the page is in the position of another device and has to learn of
  // the answer from the service.
  await start(page);
  await expect(survey.frame).toHaveCount(0);
});

test('a survey closed without an answer stays away after a reload', async ({ page }) => {
  const survey = await start(page);
  await expect(survey.frame).toBeInViewport({ ratio: 1 });
  await survey.closeButton.tap();
  await expect(survey.frame).toHaveCount(0);
  await start(page);
  await expect(survey.frame).toHaveCount(0);
});

test('a survey keeps off forms, and loses nothing by it', async ({ page }) => {
  const survey = new SurveyCard(page);
  for (const path of ['create', 'tutorial', 'calcVacation']) {
    await page.goto(`/#/${path}`);
    await page.waitForFunction(() => '__DEBUG_CSAT_UPDATED' in window);
    await expect(survey.frame).toHaveCount(0);
    // Two addresses that differ in the hash share one document, where the mark of the earlier
    // decision would still be set. Leaving the document makes the next path decide anew.
    await page.goto('about:blank');
  }

  await start(page);
  await expect(survey.frame).toBeInViewport({ ratio: 1 });
  await survey.rate(4);
  await survey.comment.fill('Не хватает');
  // The hash changes without a reload. The frame has to be hidden and not removed, as removing it
  // would lose the typed comment.
  await page.evaluate(() => void location.assign('#/create'));
  await expect(survey.frame).toBeHidden();
  await page.goBack();
  await expect(survey.comment).toHaveValue('Не хватает');
});

test('only the survey page itself can close its frame', async ({ page }) => {
  const survey = await start(page);
  await expect(survey.closeButton).toBeVisible();
  // Runs in the browser, in the page or in the frame, and this decides which window the message
  // comes from. The 200 ms give the page time to act on it before the frame is counted.
  const forge = (target: 'window' | 'parent') =>
    new Promise<void>((resolve) => {
      window[target].postMessage({ type: 'feedback-evt', action: 'close' }, '*');
      setTimeout(resolve, 200);
    });

  // The right origin, but another window.
  await page.evaluate(forge, 'window' as const);
  await expect(survey.frame).toHaveCount(1);

  // The right window, after it has wandered off to another origin.
  const frame = page.frame({ url: /\/feedback\/nps/ })!;
  // A data address has an opaque origin, while the window of the frame remains the same.
  await frame.goto('data:text/html,stranger');
  await frame.evaluate(forge, 'parent' as const);
  await expect(survey.frame).toHaveCount(1);
});

for (const [trouble, fault] of [
  ['the service fails', { request: '*/survey/last_answers', kind: 'status', value: 500 }],
  ['the survey page never reports', { kind: 'survey-silent' }],
] as const) {
  test(`nothing covers the calendar when ${trouble}`, async ({ page, host }) => {
    await host.fail(fault);
    const survey = await start(page);
    await expect(new AgendaScreen(page).rows.first()).toBeVisible();
    // Waits until requests have ended, so that a survey which comes late is not missed.
    await page.waitForLoadState('networkidle');
    await expect(survey.frame).toBeHidden();
  });
}

test('a statistic of the page triggers the survey that waits for it', async ({ page, host }) => {
  // The broken survey and the null trigger stand first in their lists, so the good entries work
  // only if bad ones are passed over. The chain is: statistic 'event-saved', event 'saved', the
  // survey with that trigger.
  await host.change({
    features: {
      csat_surveys: [{ surveyId: 'broken' }, { ...keys.csat_surveys[0], triggerEvents: [{ type: 'saved' }] }],
      csat_triggers: [null, { event: 'saved', radars: ['event-saved'] }],
    },
  });
  const survey = await start(page);
  await expect(survey.frame).toHaveCount(0);
  // Given as text, since vexor is a global of the page that TypeScript does not know here.
  await page.evaluate("vexor.send('event-saved')");
  await expect(survey.closeButton).toBeVisible();
});
