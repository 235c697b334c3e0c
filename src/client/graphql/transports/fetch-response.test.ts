/*
 * Checks that converted answers keep their text, status and headers, in the response itself and in
 * its copies.
 */
import { AxiosHeaders, type AxiosResponse } from 'axios';
import { expect, it } from 'vitest';
import { toFetchResponse } from './fetch-response';

const config = { headers: new AxiosHeaders() };
/**
 * The spaces matter: JSON.stringify would drop them, so the first case passes only with the
 * browser's own text.
 */
const text = '{ "data": { "title": "План" } }';

it.each<[string, Partial<AxiosResponse>, string]>([
  ['as the browser has it', { data: JSON.parse(text), request: { responseText: text } }, text],
  ['written anew without a browser', { data: JSON.parse(text) }, '{"data":{"title":"План"}}'],
  ['that is no JSON', { data: '<html>', status: 502 }, '<html>'],
  ['that is empty', { data: '' }, ''],
])('gives the text %s, and any number of copies', async (_name, answer, expected) => {
  const headers = { 'x-request-id': 'r1' };
  const response = toFetchResponse({ data: '', status: 200, statusText: '', headers, config, ...answer });
  expect(await response.clone().text()).toBe(expected);
  expect(await response.text()).toBe(expected);
  // The text has been read by now; the platform's own class would refuse to clone a response after
  // that.
  const { status, ok } = response.clone();
  expect([status, ok, response.headers.get('x-request-id')]).toEqual([
    answer.status ?? 200,
    !answer.status,
    'r1',
  ]);
});
