/*
 * Creates a host on a temporary directory, seeds its calendar and returns functions to question
 * and steer it. The functions build on each other: ask calls askFully, which calls request. The
 * caller must call end to remove the directory.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createHost } from '../../server/create-host';

// biome-ignore lint/suspicious/noExplicitAny: answers have the form that the question gives them.
type Data = any;

interface Answer {
  data: Data;
  errors?: { message: string; path?: string[]; extensions: { type: string } }[];
}

interface AskOptions {
  /** The signed-in user when absent. */
  email?: string;
  /** The same for a repeated request. */
  requestId?: string;
  operationName?: string;
  token?: string;
}

/** The stand-in in this process, with a calendar server laid around Wednesday, 6 March 2024, 12:00 in Moscow. */
export async function startHost() {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-host-'));
  const app = await createHost({ dataDir: directory, pageDir: directory, webDir: directory });

  // Faults, seeding and reset go through here. The answer is parsed as JSON whatever its status.
  async function control(path: string, body: object = {}): Promise<Data> {
    const response = await app.request(`/host/control/${path}`, {
      method: 'POST',
      body: JSON.stringify(body),
    });
    return response.json();
  }

  // The token and the user fetched here become the defaults of every later request.
  const { token: firstToken, email: user } = await control('token');
  const seed = { now: Date.parse('2024-03-06T09:00:00Z'), timezone: 'Europe/Moscow' };
  await control('calendar/seed', seed);

  async function request(query: string, variables: object = {}, options: AskOptions = {}): Promise<Response> {
    const { email = user, requestId, operationName, token = firstToken } = options;
    // Handled by the app in memory, so no port is opened.
    return app.request('/host/api/calendar/graphql', {
      method: 'POST',
      headers: {
        authorization: `Bearer ${token}`,
        'content-type': 'application/json',
        'x-email': email,
        ...(requestId ? { 'x-request-id': requestId } : {}),
      },
      body: JSON.stringify({ query, variables, operationName }),
    });
  }

  // Keeps errors beside the data, for tests that expect a refusal or a partial answer.
  async function askFully(query: string, variables?: object, options?: AskOptions): Promise<Answer> {
    return (await request(query, variables, options)).json();
  }

  /** Answers the data, or throws the first error. */
  async function ask(query: string, variables?: object, options?: AskOptions): Promise<Data> {
    const { data, errors } = await askFully(query, variables, options);
    // Partial data is lost here, because any error leads to the exception.
    if (errors?.[0]) throw new Error(errors[0].message);
    return data;
  }

  async function end(): Promise<void> {
    // The reset comes first, while the directory still exists.
    await control('reset');
    rmSync(directory, { recursive: true });
  }

  return { app, control, request, ask, askFully, end, user };
}

export type TestHost = Awaited<ReturnType<typeof startHost>>;
