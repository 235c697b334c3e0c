/*
 * Passes log lines to a tracer along two paths: an error line becomes a call of tracer.error, any
 * other wanted line a text for tracer.log. For errors, the scope given at construction supplies
 * defaults, which members of the line's own detail replace or extend.
 */
import { getMember, hasKey, isArray, isError, isPlainObject, isString } from '@/foundation/guards';
import { trimString } from '@/foundation/text';
import { type LayerSetting, LayerSettingReader } from './layer-setting';
import { type AppLogLevel, type LayerRecord, LEVEL_TAGS, type LogLayer } from './log-layer';
import { isIgnoreRule, type TracerErrorOptions, type TracerReporter } from './tracer-reporter';

const DEFAULT_ISSUE_KEY = 'app-logger';

/** How a logger's errors reach the tracer; a line's own detail may say otherwise. */
export interface TracerScope extends TracerErrorOptions {
  issueKey?: string;
  skipTracer?: boolean;
}

type Tracer = Pick<TracerReporter, 'error' | 'log'>;

export interface TracerLogLayerInit {
  tracer: LayerSetting<Tracer>;
  logLevel: LayerSetting<readonly string[]>;
  /** How much of a line's detail is sent. */
  maxLength: LayerSetting<number>;
  scope?: TracerScope;
}

/** The crash tracer: errors become reports of their own, other lines go along with later reports. */
export class TracerLogLayer implements LogLayer {
  private readonly tracer: LayerSettingReader<Tracer>;
  private readonly logLevel: LayerSettingReader<readonly string[]>;
  private readonly maxLength: LayerSettingReader<number>;
  private readonly scope: TracerScope;

  constructor({ tracer, logLevel, maxLength, scope = {} }: TracerLogLayerInit) {
    this.tracer = new LayerSettingReader(tracer);
    this.logLevel = new LayerSettingReader(logLevel);
    this.maxLength = new LayerSettingReader(maxLength);
    this.scope = scope;
  }

  takes(level: AppLogLevel): boolean {
    // Unknown levels count as wanted here; apply checks again once they have arrived.
    return this.logLevel.peek()?.includes(level) ?? true;
  }

  async apply(record: LayerRecord): Promise<void> {
    const { level, plexo } = record;
    if (!(await this.logLevel.get()).includes(level)) return;
    const tracer = await this.tracer.get();
    if (level === 'error') {
      this.reportError(tracer, record);
      return;
    }
    const line = `${LEVEL_TAGS[level]}: ${plexo.msg}`;
    const maxLength = await this.maxLength.get();
    // Missing details stay missing, and the line then ends with its message.
    const details = plexo.details && trimString(plexo.details, maxLength, { tail: () => '~' });
    tracer.log(details ? `${line}. ${details}` : line);
  }

  private reportError(tracer: Tracer, { detail, plexo }: LayerRecord): void {
    const { scope } = this;
    // Having the member is enough to decide: a detail with skipTracer false is reported even if
    // the scope says to skip.
    const skipTracer = hasKey(detail, 'skipTracer') ? detail.skipTracer : scope.skipTracer;
    if (skipTracer) return;
    const issueKey = getMember(detail, 'issueKey');
    // Merged over the scope's keys: { a: 1, b: 1 } with { b: 2 } gives { a: 1, b: 2 }. Anything
    // but a plain object is passed over.
    const keys = getMember(detail, 'keys');
    // These rules are added to those of the scope, and items that are no rule are dropped.
    const ignore = getMember(detail, 'ignore');
    // A line without a detail has only its message to report.
    const error = !isError(detail) && hasKey(detail, 'error') ? detail.error : (detail ?? plexo.msg);
    // A detail that is itself an error is reported whole, even if it has an error member. Any
    // string as the detail's issueKey wins; otherwise the scope's is used, or the default if that
    // is absent or empty.
    tracer.error(error, isString(issueKey) ? issueKey : scope.issueKey || DEFAULT_ISSUE_KEY, {
      keys: isPlainObject(keys) ? { ...scope.keys, ...keys } : scope.keys,
      ignore: isArray(ignore) ? [...(scope.ignore ?? []), ...ignore.filter(isIgnoreRule)] : scope.ignore,
    });
  }
}
