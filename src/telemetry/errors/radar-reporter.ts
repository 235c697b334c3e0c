import { isString } from '@/foundation/guards';
import { cleanValue, defaultLogCleaners } from '@/foundation/log-cleaners';
import type { VexorClient, VexorParams } from '@/foundation/page';
import { safeJsonStringify } from '@/foundation/plain-data';
import { createVexorQueue, getVexorConfig } from '../radar/radar-accessor';
import type { ErrorInfo, ErrorReporter, ErrorRule } from './error-info';
import { Tag } from './tag';

/** The radar refuses statistics with longer names in them. */
const longestName = 32;
/** Of one field of a report, and of one in a report that the radar would refuse for its length. */
const longestField = 20_000;
const shortField = 2000;
const longestReport = 50_000;

/** Stands for the project until the radar is there to tell it. */
const openProject = '{project}';

const logEndings: Partial<Record<string, string>> = {
  [Tag.API]: 'api',
  [Tag.Self]: 'self',
  [Tag.Known]: 'known',
  [Tag.Ignore]: 'ignore',
};

export interface RadarReporterOptions {
  /** Without it the page's own is used, as soon as there is one. */
  vexor?: VexorClient;
  /** The data warehouse gets the meta data of the app's own errors, too. */
  sendMetaToDwh?: boolean;
  version: string;
}

function getProject(vexor: VexorClient): string {
  return getVexorConfig(vexor).defaultParams?.p || 'unknown';
}

function shorten(name: string, value: unknown, longest: number): unknown {
  if (isString(value) && name !== 'detail') return value.slice(0, longest);
  const json = safeJsonStringify(value, 'no JSON');
  if (!json || json.length <= longest) return json === 'no JSON' ? json : value;
  return { who: 'json-too-long', where: 'daro-reza/logger', data: json.slice(0, longest) };
}

/** The error as others may read it: reporting code attaches whole requests, with their headers and answers. */
function describe(info: ErrorInfo, longest = longestField): Record<string, unknown> {
  const fields = Object.entries(info).map(([name, value]) => [
    name,
    shorten(name, cleanValue(value, defaultLogCleaners, [name]), longest),
  ]);
  const described = Object.fromEntries(fields);
  const sent = encodeURIComponent(JSON.stringify(JSON.stringify(described)));
  return sent.length > longestReport && longest > shortField ? describe(info, shortField) : described;
}

function getLogName({ log, tag = '', category }: ErrorRule, project: string): string {
  if (isString(log)) return log;
  const ending = logEndings[tag];
  return `pk-err-${ending ? `${project}-${ending}` : category}`;
}

function getCounters({ tag, category }: ErrorRule, { name }: ErrorInfo): Record<string, number> {
  let counter = `t-${tag}-c-${category}`;
  if (tag !== Tag.Known) {
    // A "TypeError" counts as "type".
    const shortName = name.replace(/(.)Error/, '$1').toLowerCase();
    const isLong = `${counter}-n-${shortName}`.length > longestName;
    counter += `-n-${isLong ? shortName.slice(0, 6) : shortName}`;
  }
  return { [counter.slice(0, longestName)]: 1, [`tag-${tag}`]: 1 };
}

/** Counts every error on the statistics radar and attaches a log record. */
export function createRadarReporter({ vexor, sendMetaToDwh, version }: RadarReporterOptions): ErrorReporter {
  let project = vexor ? getProject(vexor) : openProject;

  const fillIn = ({ rlog, rlog_message }: VexorParams): Partial<VexorParams> => ({
    rlog: rlog?.replace(openProject, project).slice(0, longestName),
    rlog_message: { ...Object(rlog_message), project },
  });
  const radar =
    vexor ??
    createVexorQueue((found, held) => {
      project = [getProject(found), getVexorConfig(found).radarPrefix].filter(Boolean).join('_');
      for (const [, params] of held) if (params?.rlog) Object.assign(params, fillIn(params));
      return found;
    });

  return (info, rule) => {
    const { tag, category, log, silent } = rule;
    const params: VexorParams = { i: silent ? {} : getCounters(rule, info), skipdwh: tag !== Tag.Self };
    const err = describe(info);
    if (log !== false) {
      params.rlog = getLogName(rule, project).slice(0, longestName);
      params.rlog_message = { v: version, err, tag, category, project, rule: rule.test };
    }
    if (tag === Tag.Self && sendMetaToDwh) {
      params.dwh = {
        rlog: params.rlog,
        tag,
        category,
        silent,
        log,
        rule: String(rule.test),
        meta: err.meta,
      };
    }
    radar.send('pk-err', params);
  };
}
