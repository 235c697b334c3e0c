import type { Parvo } from '../../framework/init-parvo';
import {
  BadRequestError,
  checkRequestAddress,
  createServerSidePropsContext,
  env,
  type ParvoIncomingMessage,
  type ParvoServerResponse,
} from '../context';
import type { BundlesInfo, ProjectConfig } from '../render';
import { getParvoDebugResponse, getParvoDevVarsResponse } from './debug-responses';
import { endWithJson } from './end-with-json';
import { renderNotFound } from './error-pages';
import { reloadFeatures } from './reload-features';
import { renderPage } from './render-page';
import { isNextAPIPage, isNextPage, type ServerModule } from './server-module';

export type Middleware = (
  req: ParvoIncomingMessage,
  resp: ParvoServerResponse,
  next?: (reason: string) => void,
  capturedEntries?: unknown[],
) => void;

/** Answers one request from its first line to its last: the flags and the context are those of the whole runtime. */
export function createMiddleware(
  { routes, findRoute }: Parvo<ServerModule>,
  projectConfig: ProjectConfig,
  bundles: BundlesInfo | undefined,
): Middleware {
  const answer: Middleware = (req, resp, next, capturedEntries = []) => {
    checkRequestAddress(req);
    reloadFeatures(projectConfig);
    const match = findRoute(req.url);
    const debugResponse = getParvoDebugResponse(req.url);
    if (debugResponse) return endWithJson(resp, debugResponse.result, 2);
    if (!match && next) return next(`No route matched for ${req.url}`);
    if (!match) return endWithFailure(resp, 404, 'Not Found (parvo)', renderNotFound(req, routes));

    const { ctrl } = match.route;
    req.params = match.params;
    if (isNextAPIPage(ctrl)) return ctrl.default(req, resp);
    if (!isNextPage(ctrl)) {
      const text = '<h2>Unknown error</h2>\n<pre>route.ctrl is undefined</pre>';
      return endWithFailure(resp, 500, 'Not Founnd (parvo)', text);
    }

    const context = createServerSidePropsContext(req, match.params);
    const result = ctrl.getServerSideProps?.(context) ?? { props: {} };
    const debugInfo = env.enableDebugLogging ? capturedEntries : null;
    const html = renderPage(ctrl, context, result, { bundles, projectConfig, debugInfo });
    const devVars = getParvoDevVarsResponse(req.url);
    if (devVars) return endWithJson(resp, devVars);
    resp.write(html);
    resp.end();
  };
  return (req, resp, ...rest) => {
    try {
      answer(req, resp, ...rest);
    } catch (error) {
      if (!(error instanceof BadRequestError)) throw error;
      endWithFailure(resp, 400, 'Bad Request', '<h2>PARVO NEXT: 400</h2>\n');
    }
  };
}

function endWithFailure(
  resp: ParvoServerResponse,
  statusCode: number,
  statusMessage: string,
  text: string,
): void {
  Object.assign(resp, { statusCode, statusMessage });
  resp.write(text);
  resp.end();
}
