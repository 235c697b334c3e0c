/*
 * Runs one GraphQL operation against the server's schema. The query text is parsed and validated,
 * or taken from a cache, and then executed with a root value chosen by who is asking. Queries run
 * directly, while mutations run inside world.change and an edit of the caller's events, so that
 * their effects are stored together. Errors pass through toServerError, and partial errors
 * collected during the run are added last.
 */
import {
  type DocumentNode,
  type ExecutionResult,
  execute,
  GraphQLError,
  getOperationAST,
  parse,
  validate,
} from 'graphql';
import type { ApiCall, ApiResolvers } from './api-call';
import { busyResolvers } from './busy-resolvers';
import { calendarResolvers } from './calendar-resolvers';
import { eventResolvers } from './event-resolvers';
import { resolveField } from './field-rules';
import { publicResolvers } from './public-resolvers';
import { refuse, toServerError } from './server-errors';
import { getServerSchema } from './server-schema';
import { serviceResolvers } from './service-resolvers';
import { userResolvers } from './user-resolvers';

export interface OperationRequest {
  query: string;
  operationName?: string | null;
  variables?: Record<string, unknown> | null;
}

const MAX_DOCUMENTS = 500;

const schema = getServerSchema();

/**
 * For a field named twice the later group wins.
 */
const serverResolvers: ApiResolvers = {
  ...userResolvers,
  ...calendarResolvers,
  ...eventResolvers,
  ...busyResolvers,
  ...serviceResolvers,
  ...publicResolvers,
};

/**
 * Makes a resolver that throws for every query and mutation field of the schema. Callers spread it
 * first and put the fields they do answer over it.
 */
function refuseAll(toRefusal: (field: string) => GraphQLError): ApiResolvers {
  const fields = [schema.getQueryType(), schema.getMutationType()].flatMap((type) =>
    Object.keys(type?.getFields() ?? {}),
  );
  const refuseField = (field: string) => () => {
    throw toRefusal(field);
  };
  return Object.fromEntries(fields.map((field) => [field, refuseField(field)]));
}

/** A field that nobody answers must not pass for one without a value. */
const unanswered = refuseAll((field) => refuse(`"${field}" is not answered by this server`, 'unanswered'));

/** All that a letter or a public link may ask for. */
const anonymousResolvers: ApiResolvers = {
  ...refuseAll(() => refuse('no_auth', 'unauthorized')),
  ampEvent: eventResolvers.ampEvent,
  ...publicResolvers,
};

/** Whoever has no account yet can only get one. */
const newcomerResolvers: ApiResolvers = {
  ...refuseAll(() => refuse('user not exists', 'user_not_exists')),
  createUser: userResolvers.createUser,
};

function getRootValue({ account, ampToken, isPublic, takeFault }: ApiCall): ApiResolvers {
  // Comes before the account is considered: a letter or public link never gets the caller's
  // resolvers.
  if (ampToken !== undefined || isPublic) return anonymousResolvers;
  if (takeFault('no-account')) return newcomerResolvers;
  // The order matters: the server's own resolvers replace the backend's, and both replace the
  // refusals.
  return { ...unanswered, ...account.backend.rootResolver.rootResolver, ...serverResolvers };
}

/** The same few documents come again and again. */
const documents = new Map<string, DocumentNode | GraphQLError[]>();

function readDocument(query: string): DocumentNode | GraphQLError[] {
  const known = documents.get(query);
  if (known) return known;
  // The cache is emptied as a whole when a new text finds 500 entries, which keeps its size
  // bounded without tracking use.
  if (documents.size >= MAX_DOCUMENTS) documents.clear();
  const document = checkDocument(query);
  // Lists of errors are kept too, so a faulty query is not parsed again.
  documents.set(query, document);
  return document;
}

function checkDocument(query: string): DocumentNode | GraphQLError[] {
  try {
    // Without locations the cached documents take less memory.
    const document = parse(query, { noLocation: true });
    const errors = validate(schema, document);
    return errors.length > 0 ? [...errors] : document;
  } catch (error) {
    return [error instanceof GraphQLError ? error : new GraphQLError(String(error))];
  }
}

/** Runs an operation of the calendar API for one person; changes reach all others before it is answered. */
export async function executeOperation(
  call: ApiCall,
  { query, operationName, variables }: OperationRequest,
): Promise<ExecutionResult> {
  const document = readDocument(query);
  // An array means errors, so nothing is executed and no change begins.
  if (Array.isArray(document)) return { errors: document.map(toServerError) };

  const run = async (): Promise<ExecutionResult> => {
    const { data, errors } = await execute({
      schema,
      document,
      operationName,
      variableValues: variables,
      rootValue: getRootValue(call),
      fieldResolver: resolveField,
      contextValue: call,
    });
    return errors?.length ? { data, errors: errors.map(toServerError) } : { data };
  };
  // When the operation cannot be told, as with several in the document and no name, this is no
  // mutation; execute then reports the error itself.
  const isMutation = getOperationAST(document, operationName)?.operation === 'mutation';
  // Resolvers fill partialErrors while they run, so the list is read only after this.
  const result = await (isMutation ? change(call, run) : run());
  // They tell what is missing from a change that has been made, and must not undo it.
  const partialErrors = call.partialErrors.map(toServerError);
  return partialErrors.length > 0
    ? { ...result, errors: [...(result.errors ?? []), ...partialErrors] }
    : result;
}

function change(call: ApiCall, run: () => Promise<ExecutionResult>): Promise<ExecutionResult> {
  const { world, account, requestId, joint } = call;
  // Taken once, before the change begins.
  const isHidden = call.takeFault('same-updated-at') !== null;
  const runWhole = () => {
    const result = account.backend.eventService.editTogether(run);
    // The joined accounts wait for the same result as the caller's edit. Because finally waits for
    // joint.end, the operation is answered only after their edits are stored, and a failure there
    // rejects it.
    return result.finally(() => joint.end(result));
  };
  return world.change(() => (isHidden ? world.keepTimes(runWhole) : runWhole()), requestId);
}
