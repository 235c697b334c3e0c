/*
 * Polls for the page's reports every two seconds and lists them as rows that unfold. The raw
 * reports and the filter are the only state; the visible rows are derived from both. Each row goes
 * through one function that turns the three kinds of report into the same title, summary and full
 * text.
 */
import { useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { noop } from '@/foundation/functions';
import type { StatisticEntry } from '../../server/journal';
import { type Report, readReports } from './control';
import { FilterField } from './filter-field';

const shownReports = 300;
/** Fields that describe the page and its user, the same in every statistic: they would hide what it is about. */
const repeated = new Set(['p', 'email', 'r', 'pgid', 'o_ss', 'o_v', 'skipdwh', 'uid']);

/** What the page tells its makers: errors, sessions and statistics, the latest first. */
export function ReportList() {
  const [reports, setReports] = useState<Report[]>([]);
  const [filter, setFilter] = useState('');
  // The filter is matched as one piece, not word by word: "  Sign In " looks for "sign in".
  // Deferring it keeps typing smooth while a long list is searched.
  const words = useDeferredValue(filter.trim().toLowerCase());
  const refresh = useCallback(async () => setReports(await readReports()), []);
  useEffect(() => {
    void refresh();
    const timer = setInterval(() => void refresh().catch(noop), 2000);
    return () => clearInterval(timer);
  }, [refresh]);
  // The search covers the whole report as JSON, so it also finds what the summary leaves out.
  // filter makes a new array, so sort does not reorder the state, and cutting comes last so that
  // the newest matches are the ones kept.
  const shown = useMemo(
    () =>
      reports
        .filter((report) => !words || JSON.stringify(report).toLowerCase().includes(words))
        .sort((first, second) => second.at - first.at)
        .slice(0, shownReports),
    [reports, words],
  );

  return (
    <div className="section messages">
      <div className="row">
        <FilterField label="Filter reports" value={filter} onChange={setFilter} />
      </div>
      {shown.length === 0 && <p className="quiet">The page has reported nothing yet.</p>}
      <ol className="message-rows">
        {shown.map((report) => (
          <ReportRow key={report.id} report={report} />
        ))}
      </ol>
    </div>
  );
}

function ReportRow({ report }: { report: Report }) {
  const { title, summary, text } = describe(report);
  return (
    <li>
      <details>
        <summary>
          <b>{title}</b>
          <span className="content">{summary}</span>
          <time>{new Date(report.at).toTimeString().slice(0, 8)}</time>
        </summary>
        <pre>{text}</pre>
      </details>
    </li>
  );
}

function describe(report: Report): { title: string; summary: string; text: string } {
  switch (report.kind) {
    case 'crash': {
      const { type, issueKey, stack, tags, log, properties } = report;
      const facts = JSON.stringify(properties, null, 2);
      // Empty tags or an empty log join to '' and are dropped, so they leave no gap. Empty
      // properties still print as {}.
      const text = [stack, tags.join('\n'), facts, log.join('\n')].filter(Boolean).join('\n\n');
      return { title: issueKey ? `${type} ${issueKey}` : type, summary: stack.split('\n')[0] ?? '', text };
    }
    case 'session':
      return { title: 'session', summary: report.status, text: `${report.id}\n${report.versionName}` };
    case 'statistic':
      // The replacer runs at every depth, so a repeated key is left out of nested records too. The
      // full text keeps them all.
      return {
        title: report.name,
        summary:
          getErrorMessage(report.fields) ??
          JSON.stringify(report.fields, (key, value) => (repeated.has(key) ? undefined : value)),
        text: JSON.stringify(report.fields, null, 2),
      };
  }
}

/** What a reported error says stands deep in its statistic, behind counters. */
function getErrorMessage({ rlog_message: record }: StatisticEntry['fields']): string | undefined {
  // Object(undefined) and Object(null) give {}, so a missing record or err ends in undefined
  // instead of throwing, and the caller falls back to the JSON summary.
  const { message } = Object(Object(record).err);
  return typeof message === 'string' ? message : undefined;
}
