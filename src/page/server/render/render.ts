/*
 * Turns a page's answer into one HTML string: a redirect document, a bare 404 heading or the
 * filled template, checked in that order. The document's parameters are worked out once, before
 * the choice, and both templates receive them.
 */
import { getConfigurableValue } from '@/config';
import { isString } from '@/foundation/guards';
import { defaultPageTemplate, redirectPageTemplate, stringifyJsonForScriptContent } from '../../templates';
import { getDocumentParams, type RenderInput } from './document-params';
import type { Redirect } from './page-result';
import { defaultProjectConfig } from './project-config';

/** The whole document for what a page has answered and drawn. */
export function render(input: RenderInput): string {
  const { projectConfig: config = defaultProjectConfig, logs } = input;
  const { props, redirect, notFound } = input.props;
  const params = getDocumentParams(input, config);

  if (redirect) {
    const target: Redirect = isString(redirect) ? { destination: redirect } : redirect;
    return redirectPageTemplate({
      ...params,
      redirectTo: target.destination,
      redirectPermanent: target.permanent ?? false,
      redirectMetaMetric: target.metric ?? '',
      redirectVexorProject: target.vexorProject || params.redirectVexorProject,
    });
  }
  // A redirect has returned by now, so it wins even over notFound. An answer without props counts
  // as not found.
  if (!props || notFound) return '<h1>404</h1>';

  const template = props.pageOptions?.pageTemplate ?? config.pageTemplate ?? defaultPageTemplate;
  // Later spreads win: the project's extra parameters can replace shared ones, and the page's can
  // replace both.
  return template({
    ...params,
    documentSSRData: stringifyJsonForScriptContent({ props, logs }),
    ...getConfigurableValue(config.pageTemplateExtraParams ?? {}, undefined),
    ...props.pageOptions?.pageTemplateExtraParams,
  });
}
