/*
 * Hands out named loggers that share one level, one set of stacks and one set of outputs. A line
 * that passes the level is stamped with the time, sorted into a stack by its logger's name and
 * content, then passed to the console and a callback if these are set. Until
 * `processLoggerOptions` runs, the level is OFF and lines are dropped.
 */
import { pageConsole } from '@/foundation/page';

/**
 * The order is the ranking: `write` compares positions in this list.
 */
const LEVELS = ['TRACE', 'DEBUG', 'INFO', 'TIME', 'WARN', 'ERROR', 'OFF'] as const;

type LogLevel = (typeof LEVELS)[number];
type LoggerName = 'FeedbackLoader' | 'SurveyLoader' | 'FrameLoader' | 'SurveyService' | 'EventsLogger';
/** The time, the level, the logger's name, then the parts of the message. */
type LogLine = unknown[];

export type NamedLogger = Record<'debug' | 'info' | 'warn' | 'error', (...parts: unknown[]) => void>;

interface StackBounds {
  triggers?: number;
  updates?: number;
}

export interface LoggerOptions {
  logLevel?: string;
  consoleLog?: boolean;
  disableLogToWindow?: boolean;
  onLog?: (line: LogLine, context: { name: LoggerName; level: LogLevel }) => void;
  maxStackLength?: StackBounds;
}

interface LogStacks {
  /** One group of lines for each evaluation. */
  updates: LogLine[][];
  triggers: LogLine[];
  /**
   * Has no bound, unlike the other two stacks.
   */
  constructs: LogLine[];
}

function formatTime(date: Date): string {
  const join = (fields: number[], separator: string) =>
    fields.map((field) => String(field).padStart(2, '0')).join(separator);
  // `getMonth` counts from 0, so day 5 with month 2 gives "05.03".
  const day = join([date.getDate(), date.getMonth() + 1, date.getFullYear()], '.');
  return `${day} ${join([date.getHours(), date.getMinutes(), date.getSeconds()], ':')}`;
}

/**
 * Cuts from the front and in place, since the stacks are shared by reference: 12 entries with a
 * count of 10 lose the first two.
 */
function keepLast(list: unknown[], count: number): void {
  list.splice(0, Math.max(list.length - count, 0));
}

/** Tells whoever inspects a page why a survey came or stayed away. Nothing of it leaves the page. */
class FeedbackLogger {
  private level: LogLevel = 'OFF';
  private isOnConsole = false;
  private onLog: LoggerOptions['onLog'];
  private bounds = { triggers: 200, updates: 10 };
  private readonly stacks: LogStacks = { updates: [], triggers: [], constructs: [] };

  /**
   * The level is read at each write, so a logger fetched while modules load still follows options
   * set later.
   */
  get(name: LoggerName): NamedLogger {
    return {
      debug: (...parts) => this.write(name, 'DEBUG', parts),
      info: (...parts) => this.write(name, 'INFO', parts),
      warn: (...parts) => this.write(name, 'WARN', parts),
      error: (...parts) => this.write(name, 'ERROR', parts),
    };
  }

  toConsole(): void {
    this.isOnConsole = true;
  }

  /**
   * A bound left out keeps its value. Stacks are cut at their next addition, not here.
   */
  setMaxStackLength({ triggers = this.bounds.triggers, updates = this.bounds.updates }: StackBounds): void {
    this.bounds = { triggers, updates };
  }

  /**
   * An unknown or absent level becomes INFO. With OFF the other options are not applied.
   */
  processLoggerOptions(options: LoggerOptions = {}): void {
    this.level = LEVELS.find((level) => level === options.logLevel) ?? 'INFO';
    if (this.level === 'OFF') return;
    // The live stacks, not a copy, so lines added later appear there too.
    if (!options.disableLogToWindow) Object.assign(globalThis, { FEEDBACK_LOG: this.stacks });
    if (options.consoleLog) this.toConsole();
    if (options.onLog) this.onLog = options.onLog;
    if (options.maxStackLength) this.setMaxStackLength(options.maxStackLength);
  }

  getStack(): LogStacks {
    return this.stacks;
  }

  addUpdate(): void {
    this.stacks.updates.push([]);
    // Here and not with each line: a silent log would grow by a group at every tick.
    keepLast(this.stacks.updates, this.bounds.updates);
  }

  private write(name: LoggerName, level: LogLevel, parts: unknown[]): void {
    // With the level at WARN, position 4, INFO at 2 is dropped and ERROR at 5 is kept.
    if (LEVELS.indexOf(level) < LEVELS.indexOf(this.level)) return;
    const time = formatTime(new Date());
    const message = [level, `[${name}]`, ...parts];
    const line = [time, ...message];
    this.keep(name, line);
    if (this.isOnConsole) pageConsole[level === 'ERROR' ? 'error' : 'info'](time, '-', ...message);
    this.onLog?.(line, { name, level });
  }

  private keep(name: LoggerName, line: LogLine): void {
    const { updates, triggers, constructs } = this.stacks;
    if (name === 'EventsLogger') {
      triggers.push(line);
      keepLast(triggers, this.bounds.triggers);
    } else if (String(line[line.length - 1]).includes('constructor')) {
      constructs.push(line);
    } else {
      // A line may come before the first evaluation has opened a group.
      if (updates.length === 0) this.addUpdate();
      updates[updates.length - 1]?.push(line);
    }
  }
}

export const feedbackLogger = new FeedbackLogger();
