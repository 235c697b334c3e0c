/*
 * Fetches answer dates and questions and sends answers, turning a failed request into a plain
 * return value. Each operation prepares its fields and passes them to the inherited `get` or
 * `post`, which resolves with the envelope's body or rejects. Bodies are read inside the same
 * `try`, so a missing list ends in the same `catch` as a failed request. Dates arrive in seconds
 * and leave in milliseconds.
 */
import { MS_IN_SECOND } from '@/foundation/dates';
import { isArray, isNumber, isObject, matchesShape } from '@/foundation/guards';
import { feedbackLogger } from '../feedback-logger';
import type { LastAnswers } from '../rules/last-answers';
import type { QueryParams } from './add-query';
import { SurveyApiClient } from './survey-api-client';

export const SaveAnswersResult = {
  SuccessfullySaved: 'successfully-saved',
  InvalidProject: 'invalid-project',
  UnknownError: 'unknown-error',
} as const;
export type SaveAnswersResult = (typeof SaveAnswersResult)[keyof typeof SaveAnswersResult];

type OfSurvey = { survey_id: number | string };

interface GroupQuery {
  survey_ids: readonly (number | string)[];
  email?: string;
  client_id?: string;
}

const logger = feedbackLogger.get('SurveyService');

function readList(body: unknown, name: string): Record<string, unknown>[] {
  const list = isObject(body) ? body[name] : undefined;
  // A missing list is an error, not an empty one. For the group query this matters: null holds a
  // survey back in `SurveyQuarantine`, while an empty table means that nobody has answered.
  if (!isArray(list)) throw new Error(`The answer lacks its list "${name}"`);
  return list.filter(isObject);
}

/**
 * Only a rejected envelope can match. A refusing HTTP status rejects with a bare number or an
 * `Error`, which has no such body.
 */
function isInvalidProject(failure: unknown): boolean {
  return matchesShape(failure, {
    status: (status) => status === 400,
    body: { project: { error: (error) => error === 'invalid' } },
  });
}

/** None of its operations fails: each has a result that stands for failure. */
export class SurveyService extends SurveyApiClient {
  async fetchLastVotedDateForGroup({ survey_ids, ...user }: GroupQuery): Promise<LastAnswers | null> {
    const params = { survey_ids: JSON.stringify(survey_ids.map(Number)), ...user };
    logger.info(`call last_answers api with params: ${JSON.stringify(params)}`);
    try {
      const body = await this.get({ path: 'survey/last_answers', params });
      // An answer of 1700000000 becomes 1700000000000. Entries without a numeric answer are left
      // out, and `isAnswerPauseOver` then counts them as 0.
      return Object.fromEntries(
        readList(body, 'last_answers_by_survey_ids').flatMap(({ id, answer }) =>
          isNumber(answer) ? [[String(id), answer * MS_IN_SECOND]] : [],
        ),
      );
    } catch (error) {
      logger.error('fail to fetch last_answers api', error);
      return null;
    }
  }

  async fetchLastVotedDate(query: OfSurvey & QueryParams): Promise<number> {
    const params = { ...query, without_config: '1', survey_id: String(query.survey_id) };
    logger.info(`call fetchLastVotedDate (/info) api with params: ${JSON.stringify(params)}`);
    try {
      const body = await this.get({ path: 'survey/info', params });
      // A body without `previous_answer` gives NaN, just as a failure does, but a null there gives
      // 0.
      return isObject(body) ? Number(body.previous_answer) * MS_IN_SECOND : Number.NaN;
    } catch (error) {
      logger.error('fail to fetch fetchLastVotedDate (/info) api', error);
      return Number.NaN;
    }
  }

  async fetchQuestions(query: OfSurvey & QueryParams): Promise<Record<string, unknown>[]> {
    // The undefined `without_config` comes after the spread to cancel one passed by the caller,
    // since `addQuery` drops undefined values.
    const params = {
      ...query,
      lang: query.lang ?? 'ru',
      survey_id: String(query.survey_id),
      without_config: undefined,
    };
    logger.info(`call fetchQuestions (/info) api with params: ${JSON.stringify(params)}`);
    try {
      // Star questions get an empty `options` list if they have none.
      return readList(await this.get({ path: 'survey/info', params }), 'questions').map((question) =>
        question.type === 'stars' ? { ...question, options: question.options ?? [] } : question,
      );
    } catch (error) {
      logger.error('fail to fetch fetchQuestions (/info) api', error);
      return [];
    }
  }

  /** A second save for the same survey takes the place of the first, whose caller gets the second's result. */
  async saveAnswers(answers: OfSurvey & Record<string, unknown>): Promise<SaveAnswersResult> {
    const numericId = Number(answers.survey_id);
    // Numeric ids are brought to one form because the abort key is their JSON text, in which "42"
    // and 42 differ. An id that is not a number stays as it is.
    const data = { ...answers, survey_id: Number.isNaN(numericId) ? answers.survey_id : numericId };
    try {
      logger.info(`call save answer api with data: ${JSON.stringify(data)}`);
      // With `abortKey` the request is recognised by its survey id instead of its body, so saves
      // with different answers still replace each other.
      await this.post({ path: 'survey/answer', data, abortKey: 'survey_id', cancellable: true });
      return SaveAnswersResult.SuccessfullySaved;
    } catch (error) {
      logger.error('fail to fetch save answer api', error);
      return isInvalidProject(error) ? SaveAnswersResult.InvalidProject : SaveAnswersResult.UnknownError;
    }
  }
}
