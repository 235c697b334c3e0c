/*
 * Stores survey answers in a file of the session and tells the calendar when a user last answered.
 * The survey page posts an answer, the two reading routes look up its time, and a control route
 * lists all that is kept. A user is known by the same rule when writing and when reading, or the
 * lookups would not find what was posted.
 */
import type { Context } from 'hono';
import { MS_IN_SECOND } from '@/foundation/dates';
import { isArray, isNumber, isPlainObject } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import type { HostService } from '../server/host-context';
import { keepRecords } from './kept-records';
import { questions, renderSurveyPage } from './survey-page';

interface Answer {
  surveyId: number;
  /** The e-mail, or else the device's id. */
  user: string;
  /** Unix time in seconds. */
  answeredAt: number;
  answers: unknown[];
}

const keptAnswers = keepRecords<Answer>('survey-answers.json');

/**
 * The status goes into the JSON while the HTTP status stays 200: a refusal arrives as a successful
 * response that says 400 inside. The survey page reads the inner one.
 */
const reply = (request: Context, body: unknown, status = 200) => request.json({ status, body });
const refuse = (request: Context, field: string) => reply(request, { [field]: { error: 'invalid' } }, 400);
/**
 * An empty e-mail counts as none, and the device's id is taken instead.
 */
const getUser = (fields: Record<string, unknown>) => String(fields.email || fields.client_id || '');

/** The survey that the calendar shows in a frame, and the answers that it has been given. */
export const surveyService: HostService = {
  name: 'surveys',
  register(app, { sessionOf }) {
    function findLastAnswer(request: Context, surveyId: unknown): number | undefined {
      const user = getUser(request.req.query());
      const given = keptAnswers.read(sessionOf(request));
      // Answers are appended as they come, so the last match is the newest. The id is compared
      // strictly: a survey stored as 7 is not found by "7".
      return given.filter((answer) => answer.surveyId === surveyId && answer.user === user).pop()?.answeredAt;
    }

    app.get('/host/survey/survey/last_answers', (request) => {
      // The ids come as JSON text in the query, such as [7,8], which keeps them numbers for the
      // strict comparison.
      const ids = safeJsonParse(request.req.query('survey_ids') ?? '', undefined);
      if (!isArray(ids)) return refuse(request, 'survey_ids');
      const lastAnswers = ids.map((id) => ({ id, answer: findLastAnswer(request, id) }));
      // Surveys that this user has not answered are left out of the list, not sent with an empty
      // time.
      return reply(request, { last_answers_by_survey_ids: lastAnswers.filter(({ answer }) => answer) });
    });

    // The query gives text, so the id is made a number first. With no earlier answer the time is
    // 0, and any non-empty without_config drops the questions from the JSON.
    app.get('/host/survey/survey/info', (request) =>
      reply(request, {
        previous_answer: findLastAnswer(request, Number(request.req.query('survey_id'))) ?? 0,
        questions: request.req.query('without_config') ? undefined : Object.values(questions),
      }),
    );

    app.post('/host/survey/survey/answer', async (request) => {
      const fields: unknown = await request.req.json().catch(() => undefined);
      // The checks run in order and the reply names only the first field that fails. A body that
      // is not JSON is reported as a bad survey_id.
      if (!isPlainObject(fields) || !isNumber(fields.survey_id)) return refuse(request, 'survey_id');
      if (!fields.project) return refuse(request, 'project');
      if (!isArray(fields.answers)) return refuse(request, 'answers');
      const session = sessionOf(request);
      const answeredAt = Math.floor(Date.now() / MS_IN_SECOND);
      const answer = {
        surveyId: fields.survey_id,
        user: getUser(fields),
        answeredAt,
        answers: fields.answers,
      };
      keptAnswers.write(session, [...keptAnswers.read(session), answer]);
      return reply(request, {});
    });

    app.get('/host/control/survey-answers', (request) => request.json(keptAnswers.read(sessionOf(request))));

    app.get('/feedback/nps', (request) =>
      request.html(
        renderSurveyPage({
          isDark: request.req.query('darkTheme') === '1',
          isSilent: Boolean(sessionOf(request).faults.take({}, ['survey-silent'])),
        }),
      ),
    );
  },
};
