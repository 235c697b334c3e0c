import { type AppConfig, features, getConfigurableValue, getProjectConfig } from '@/config';
import {
  AUX_SLOT_ID,
  COUNTERS_SLOT,
  env,
  getParvoContext,
  getSlot,
  getUnsafe,
  livrac,
  ostrel,
  type ParvoIncomingMessage,
  type ParvoServerResponse,
  parvoFeatures,
  removeURLParameter,
  type ServerSidePropsContext,
  setVars,
  slot,
  user,
  utils,
} from '../context';
import { getAppConfig, type PageResult, type ProjectConfig } from '../render';
import { endWithJson } from './end-with-json';
import type { ApiHandler } from './server-module';

interface WrapperOptions {
  auth?: 'required';
  /** "skip" leaves it to the getter, like the next. */
  checkAuth?: 'skip';
  slotConf?: 'skip';
  /** No new sign-in for the address in "x-email". */
  disableServerSideRedirects?: boolean;
}

interface Steps {
  checkAuth: () => { redirect: string } | null;
  configureSlots: () => void;
}

function getFrameworkContext() {
  return {
    env,
    user,
    slot,
    livrac,
    ostrel,
    features: parvoFeatures,
    globalFeatures: features,
    raw: getParvoContext(),
  };
}

type FrameworkContext = ReturnType<typeof getFrameworkContext>;

export interface PageContext extends ServerSidePropsContext {
  parvo: FrameworkContext & { appConfig: AppConfig };
}

interface ApiContext extends Steps {
  ctx: FrameworkContext;
  utils: typeof utils;
  req: ParvoIncomingMessage;
  resp: ParvoServerResponse;
}

type PageGetter = (context: PageContext, hostUtils: typeof utils, steps: Steps) => PageResult;
type ApiGetter = (context: ApiContext) => void;
type WrapperArguments<Getter> = [getter: Getter] | [options: WrapperOptions, getter: Getter];

function withOptions<Getter>(args: WrapperArguments<Getter>): [WrapperOptions, Getter] {
  return args.length === 1 ? [{}, args[0]] : args;
}

/** The server step of a page, with the request's context at hand and its user checked. */
export function withParvo(...args: WrapperArguments<PageGetter>) {
  const [options, getter] = withOptions(args);
  return (context: ServerSidePropsContext): PageResult => {
    const projectConfig = getProjectConfig<ProjectConfig>() ?? undefined;
    const parvo = {
      ...getFrameworkContext(),
      appConfig: getAppConfig({ locale: context.locale, projectConfig }),
    };
    const steps = getSteps(context.req, options);
    return runSteps(steps, options) ?? getter({ ...context, parvo }, utils, steps);
  };
}

/** The same for an endpoint, which writes its answer itself. */
export function withParvoAPI(...args: WrapperArguments<ApiGetter>): ApiHandler {
  const [options, getter] = withOptions(args);
  return (req, resp) => {
    const steps = getSteps(req, options);
    const refusal = runSteps(steps, options);
    if (!refusal) return getter({ ctx: getFrameworkContext(), utils, req, resp, ...steps });
    resp.statusCode = 401;
    resp.statusMessage = 'Unauthorized';
    // In the text too, since that is all that the engine passes on.
    endWithJson(resp, { status: resp.statusCode, ...refusal });
  };
}

interface DecoratedCall extends Pick<ApiContext, 'req' | 'utils'> {
  parvo: FrameworkContext;
  resp?: ParvoServerResponse;
}

/**
 * A decorator that has `callback` run before a getter of a page or of an endpoint.
 * @public
 */
export function createParvoTemplateDecorator(callback: (call: DecoratedCall) => void) {
  return <Args extends Parameters<PageGetter> | Parameters<ApiGetter>, Result>(
    getter: (...args: Args) => Result,
  ) =>
    (...args: Args): Result => {
      const context: PageContext | ApiContext = args[0];
      const own = 'parvo' in context ? { parvo: context.parvo } : { parvo: context.ctx, resp: context.resp };
      callback({ ...own, req: context.req, utils });
      return getter(...args);
    };
}

function getSteps(req: ParvoIncomingMessage, options: WrapperOptions): Steps {
  return { checkAuth: () => checkAuthRedirect(req, options), configureSlots };
}

function runSteps(steps: Steps, options: WrapperOptions): { redirect: string } | null {
  const refusal = options.checkAuth === 'skip' ? null : steps.checkAuth();
  if (!refusal && options.slotConf !== 'skip') steps.configureSlots();
  return refusal;
}

function checkAuthRedirect(
  { url }: ParvoIncomingMessage,
  options: WrapperOptions,
): { redirect: string } | null {
  if (options.auth === 'required' && !user.isAuth)
    return { redirect: utils.getAccountLoginUrl({ backUrl: url }) };
  const reloginEmail = getUnsafe('GET_x-email') || getUnsafe('POST_x-email');
  if (options.disableServerSideRedirects || !reloginEmail || reloginEmail === user.activeEmail) return null;
  return { redirect: utils.getAuthLoginUrl({ reloginEmail, backUrl: removeURLParameter(url, 'x-email') }) };
}

function configureSlots(): void {
  // The engine counts the visit when these are read.
  getSlot(COUNTERS_SLOT);
  getSlot(AUX_SLOT_ID);
  for (const [name, value] of Object.entries(getProjectConfig<ProjectConfig>()?.rb ?? {})) {
    if (value) setVars({ [name]: getConfigurableValue(value, undefined) || '' });
  }
}
