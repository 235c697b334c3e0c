/*
 * Gives each part of the promo code a scoped logger and one switch for them all. Every instance
 * joins a shared set when it is built, and the static switch goes through that set.
 */
import { createLogEntry, createLogger, universalOutput } from '@/telemetry/logger';

/**
 * Must stand above the loggers made at the end, whose constructor already adds to it.
 */
const loggers = new Set<DebugLogger>();

/** Tells whoever sets up a promo why it does or does not show. Silent unless debugging is on. */
export class DebugLogger {
  private readonly scope: string;
  private readonly log = createLogger({ output: universalOutput(), silent: true }, () => ({}));

  /**
   * Reaches only loggers that exist by now; one built later follows its own DEBUG option.
   */
  static setDebug(isOn: boolean): void {
    for (const logger of loggers) logger.log.setup({ silent: !isOn });
  }

  constructor({ DEBUG_SCOPE, DEBUG = false }: { DEBUG_SCOPE: string; DEBUG?: boolean }) {
    this.scope = DEBUG_SCOPE;
    this.log.setup({ silent: !DEBUG });
    // The set holds on to each logger for as long as the page lives.
    loggers.add(this);
  }

  info(operation: string, ...values: unknown[]): void {
    this.log.add(createLogEntry('info', '👀 ', `${this.scope}:INFO`, [`[${operation}]`, ...values]));
  }

  ok(operation: string, ...values: unknown[]): void {
    this.log.add(createLogEntry('info', '👌 ', `${this.scope}:OK`, [`[${operation}]`, ...values]));
  }

  error(operation: string, ...values: unknown[]): void {
    this.log.add(createLogEntry('error', '❌ ', `${this.scope}:ERROR`, [`[${operation}]`, ...values]));
  }
}

export const managerLog = new DebugLogger({ DEBUG_SCOPE: 'PromoManager' });
export const modelLog = new DebugLogger({ DEBUG_SCOPE: 'Model' });
export const tooltipLog = new DebugLogger({ DEBUG_SCOPE: 'Tooltip' });
export const divkitLog = new DebugLogger({ DEBUG_SCOPE: 'Divkit' });
