import { type OperationDefinitionNode, parse } from 'graphql';
import type { Context } from 'hono';
import { isServicePath } from '../service-paths';

/** What a request to a service asks for. */
export interface ServiceCall {
  /** The GraphQL operation, else the path. */
  name: string;
  variables: unknown;
  headers: Record<string, string>;
  /** The fields of a GraphQL operation by their names in the answer. */
  fields: string[];
  /** Every name by which a fault switch may mean this call. */
  names: string[];
  /** The document and its files: they load even when every service is down. */
  isPageFile: boolean;
}

const secretHeaders = new Set(['authorization', 'cookie', 'x-csrf-token']);

export async function readCall(request: Context): Promise<ServiceCall> {
  const { path } = request.req;
  const isPageFile = request.req.method === 'GET' && !isServicePath(path, new URL(request.req.url).search);
  const headers = Object.fromEntries(
    Object.entries(request.req.header()).filter(([name]) => !secretHeaders.has(name)),
  );
  const body = isPageFile ? undefined : await readBody(request);
  const fields = getAnswerFields(body?.query);
  const name = typeof body?.operationName === 'string' ? body.operationName : path;
  return {
    name,
    variables: body?.variables ?? body,
    headers,
    fields,
    names: [name, path, ...fields, ...(isPageFile ? [] : ['services'])],
    isPageFile,
  };
}

async function readBody(request: Context): Promise<Record<string, unknown> | undefined> {
  const query = request.req.query();
  const type = request.req.header('content-type') ?? '';
  if (request.req.method === 'GET' || request.req.method === 'HEAD') return hideTokens(query);
  // Files are not for the journal.
  if (request.req.method === 'PUT' && request.req.path.startsWith('/host/cloud/')) return hideTokens(query);
  if (type && !/json|urlencoded|text\/plain/.test(type)) return hideTokens(query);
  const text = await request.req.text();
  try {
    const body: unknown = JSON.parse(text);
    return typeof body === 'object' && body !== null ? hideTokens({ ...query, ...body }) : query;
  } catch {
    return hideTokens({ ...query, ...Object.fromEntries(new URLSearchParams(text)) });
  }
}

function hideTokens(fields: Record<string, unknown>): Record<string, unknown> {
  const { access_token: _token, ampToken: _ampToken, ...rest } = fields;
  return rest;
}

function getAnswerFields(query: unknown): string[] {
  if (typeof query !== 'string') return [];
  try {
    const operation = parse(query, { noLocation: true }).definitions.find(
      (definition): definition is OperationDefinitionNode => definition.kind === 'OperationDefinition',
    );
    return (operation?.selectionSet.selections ?? []).flatMap((selection) =>
      selection.kind === 'Field' ? [selection.alias?.value ?? selection.name.value] : [],
    );
  } catch {
    return [];
  }
}
