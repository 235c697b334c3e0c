/* What changes should do to a calendar, said without any of the product's code: a series is a list of days. */

export type Range = 'ONE' | 'FOLLOWING' | 'ALL';

export interface Occurrence {
  uid: string;
  day: number;
  isSeries: boolean;
  isInvitation: boolean;
  title: string;
  status: string;
}

export type Change = { id: number } & (
  | { kind: 'create'; target: Occurrence; days: number }
  | { kind: 'rename'; target: Occurrence; range: Range; title: string; newUid: string }
  | { kind: 'answer'; target: Occurrence; range: Range; status: string }
  | { kind: 'delete'; target: Occurrence; range: Range }
);

function isInRange({ uid, day }: Occurrence, target: Occurrence, range: Range): boolean {
  if (uid !== target.uid) return false;
  return range === 'ALL' || day === target.day || (range === 'FOLLOWING' && day > target.day);
}

export class CalendarModel {
  occurrences: Occurrence[] = [];
  /** Series in which the server has let somebody change a day that was gone. What comes of that is its own affair. */
  readonly contested = new Set<string>();
  /** Of each series that was split off, the one that had its days before. */
  private readonly origins = new Map<string, string>();

  /** Whether the server has any reason to refuse it. */
  isPossible({ kind, target }: Change): boolean {
    if (kind === 'create') return true;
    return (
      !this.contested.has(target.uid) && this.occurrences.some((other) => isInRange(other, target, 'ONE'))
    );
  }

  apply(made: Change): void {
    const change = this.follow(made);
    if (change.kind === 'create') {
      const { target, days } = change;
      this.occurrences.push(
        ...Array.from({ length: days }, (_, day) => ({ ...target, day: target.day + day })),
      );
      return;
    }
    if (!this.isPossible(change)) {
      this.contested.add(change.target.uid);
      if (change.kind === 'rename') this.contested.add(change.newUid);
    }
    if (change.kind === 'rename' && change.range === 'FOLLOWING')
      this.origins.set(change.newUid, change.target.uid);
    this.occurrences = this.occurrences.flatMap((occurrence) => {
      if (!isInRange(occurrence, change.target, change.range)) return occurrence;
      if (change.kind === 'delete') return [];
      if (change.kind === 'answer') return { ...occurrence, status: change.status };
      return {
        ...occurrence,
        title: change.title,
        uid: change.range === 'FOLLOWING' ? change.newUid : occurrence.uid,
      };
    });
  }

  /** The new name of a single day reaches it also where others have split it off meanwhile. */
  private follow(change: Change): Change {
    if (change.kind !== 'rename' || change.range !== 'ONE') return change;
    const { uid, day } = change.target;
    const target = this.occurrences.find((other) => other.day === day && this.isPart(other.uid, uid));
    return target ? { ...change, target } : change;
  }

  private isPart(uid: string, whole: string): boolean {
    const origin = this.origins.get(uid);
    return uid === whole || (origin !== undefined && this.isPart(origin, whole));
  }
}
