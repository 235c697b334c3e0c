/*
 * Tests the survey service through a stubbed global `fetch`, so that address building, envelope
 * handling and aborting run together with it. The cases cover a successful group query, failures
 * with and without a performance keeper, and two overlapping saves. Each test installs its own
 * server, and the globals are restored after each one.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { SurveyService } from './survey-service';

function serve(answer: (settings: RequestInit) => Promise<Response>) {
  const server = vi.fn((_url: string, settings: RequestInit) => answer(settings));
  vi.stubGlobal('fetch', server);
  return server;
}

afterEach(() => void vi.unstubAllGlobals());

it.each([
  ['', 'survey/last_answers'],
  ['https://surveys.example/api/', 'https://surveys.example/api/survey/last_answers'],
])('asks "%s" for the last answers of a group', async (base, address) => {
  const body = { last_answers_by_survey_ids: [{ id: 111, answer: 1700000000 }] };
  const server = serve(async () => Response.json({ status: 200, body }));
  // The mixed ids go out as the single JSON text [111,208], the plus sign is escaped as %2B, and
  // the undefined client id leaves no trace in the address.
  const query = { survey_ids: [111, '208'], email: 'a+b@korvalo.example', client_id: undefined };
  expect(await new SurveyService(base).fetchLastVotedDateForGroup(query)).toEqual({ 111: 1700000000000 });
  expect(server.mock.lastCall?.[0]).toBe(
    `${address}?survey_ids=%5B111%2C208%5D&email=a%2Bb%40korvalo.example`,
  );
});

const invalidProject = JSON.stringify({ status: 400, body: { project: { error: 'invalid' } } });

// The same body gives two results: under status 200 the envelope is read and names the invalid
// project, while under status 400 the request fails before the envelope is looked at.
it.each([
  ['a refusing envelope', invalidProject, 200, 'invalid-project'],
  ['a refusing status', invalidProject, 400, 'unknown-error'],
  ['a document in place of an answer', '<!doctype html>', 200, 'unknown-error'],
])('%s is a failure, with or without a keeper', async (_name, text, status, saveResult) => {
  serve(async () => new Response(text, { status }));
  const api = vi.fn();
  for (const keeper of [undefined, { api }]) {
    vi.stubGlobal('coreKeeper', keeper);
    const service = new SurveyService();
    expect(await service.fetchLastVotedDateForGroup({ survey_ids: [111] })).toBeNull();
    expect(await service.fetchLastVotedDate({ survey_id: 111 })).toBeNaN();
    expect(await service.fetchQuestions({ survey_id: 111 })).toEqual([]);
    expect(await service.saveAnswers({ survey_id: 111 })).toBe(saveResult);
  }
  // Four calls, one per operation, come from the second round alone, as the first has no keeper.
  expect(api).toHaveBeenCalledTimes(4);
});

it('a second save aborts the first, whose caller gets its result', async () => {
  // The first request never answers by itself; it only rejects once its signal is aborted. Without
  // the abort, `Promise.all` would hang.
  const server = serve(async () => Response.json({ status: 200, body: {} })).mockImplementationOnce(
    (_url, { signal }) => new Promise((_resolve, reject) => signal?.addEventListener('abort', reject)),
  );
  const service = new SurveyService();
  // The text '42' and the number 42 must count as the same survey, or the second save would not
  // abort the first.
  const saves = [
    service.saveAnswers({ survey_id: '42', stars: 1 }),
    service.saveAnswers({ survey_id: 42, stars: 5 }),
  ];
  expect(await Promise.all(saves)).toEqual(['successfully-saved', 'successfully-saved']);
  expect(server.mock.calls[0]?.[1].body).toBe('{"survey_id":42,"stars":1}');
});
