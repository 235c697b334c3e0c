/*
 * Turns the moves of a gesture into a position for a strip of equal columns. A gesture starts with
 * `initMoving`, goes through `setSwipeOffset` for each move, with `dragColumn` after it while
 * `checkIfCanMove` allows, and ends in `swipeToNearColumn`, which picks the column from distance
 * and speed. A drag leaves the column index and the offset alone, so distances count from where
 * the gesture began. `translateX` holds the last value written, and the visible columns are worked
 * out from it without measuring.
 */
import { clamp, mean } from 'es-toolkit';

const SWIPE_THRESHOLD_PX = 3;
const MAX_VELOCITY_SAMPLES = 3;
/** Pixels per millisecond. */
const MIN_VELOCITY = 0.1;
/** A finger that has stood still for so long has no speed left. */
const REST_MS = 100;

interface WeekSwipeOptions {
  columnsCount: number;
  columnWidth: number;
  /** What the ruler leaves for the columns. */
  containerWidth: number;
  container: HTMLElement;
  animationDuration: number;
  /** The gap between the ruler and the first column. */
  initialPosition?: number;
}

/** Moves the strip of days under a finger and snaps it to a column. It only writes a style variable. */
export class WeekSwipeManager {
  /**
   * May be a fraction: 296 / 124 is about 2.39, so of 29 columns number 26 is the last that can
   * stand at the left edge with the window still full.
   */
  readonly columnsOnWindow: number;
  readonly maxStartColumnIndex: number;
  private readonly options: Required<WeekSwipeOptions>;
  /** The column at the left edge. */
  private columnIndex = 0;
  /** Only at the end of the strip, where the last column meets the right edge instead. */
  private transformOffset = 0;
  private translateX = 0;
  private startPosition = { x: 0, y: 0 };
  private prevPosition = { x: 0, y: 0 };
  private offsetVector = { x: 0, y: 0 };
  private horizontalDirection = 0;
  private timeStart = 0;
  private velocities: number[] = [];

  constructor({ initialPosition = 4, ...options }: WeekSwipeOptions) {
    this.options = { ...options, initialPosition };
    this.columnsOnWindow = options.containerWidth / options.columnWidth;
    this.maxStartColumnIndex = Math.floor(options.columnsCount - this.columnsOnWindow);
  }

  isReachedStart(): boolean {
    return this.columnIndex === 0 && this.offsetVector.x > 0;
  }

  isReachedEnd(): boolean {
    return this.columnIndex >= this.maxStartColumnIndex && this.offsetVector.x < 0;
  }

  setTransformOffset(value: number, force = false): void {
    if (force) this.transformOffset = value;
  }

  getTransformOffset(): number {
    return this.transformOffset;
  }

  setTransformVariable(offset = this.transformOffset): void {
    this.writeTranslateX(offset, 0);
  }

  /** The style sheet makes a transition of it, which runs off the main thread. */
  animateTransformVariable(offset = this.transformOffset): void {
    this.writeTranslateX(offset, this.options.animationDuration);
  }

  getTranslateX(): number {
    return this.translateX;
  }

  setColumnIndex(index: number, maximum = this.maxStartColumnIndex): void {
    this.columnIndex = Math.max(0, Math.min(index, maximum));
  }

  getColumnIndex(): number {
    return this.columnIndex;
  }

  /** The first and the last column of which something shows. */
  getVisibleColumns(): { first: number; last: number } {
    // One pixel at either edge does not count, so rounding brings in no neighbour. With column 14
    // at rest `left` is 1736, which gives 14 to 16. During a transition the answer is already that
    // of its end.
    const { columnWidth, containerWidth, initialPosition } = this.options;
    const left = initialPosition - this.translateX;
    return {
      first: Math.floor((left + 1) / columnWidth),
      last: Math.floor((left + containerWidth - 1) / columnWidth),
    };
  }

  isWholeInSight(index: number): boolean {
    const { columnWidth, containerWidth, initialPosition } = this.options;
    const left = index * columnWidth + this.translateX - initialPosition;
    return left > -1 && left + columnWidth < containerWidth + 1;
  }

  setTimeStart(time = performance.now()): void {
    this.timeStart = time;
  }

  setHorizontalDirection(value: number): void {
    this.horizontalDirection = value;
  }

  updateHorizontalDirectionIfChanged(dx: number): boolean {
    // A step with no sideways travel has the sign 0, so after a drag to either side it counts as a
    // change too.
    if (Math.sign(dx) === this.horizontalDirection) return false;
    this.setHorizontalDirection(Math.sign(dx));
    return true;
  }

  calculateTranslateX(offset = this.transformOffset): number {
    return -this.columnIndex * this.options.columnWidth + offset + this.options.initialPosition;
  }

  setStartPosition(x: number, y: number): void {
    this.startPosition = { x, y };
  }

  setPrevPosition(x: number, y: number): void {
    this.prevPosition = { x, y };
  }

  /** `time` is the event's own: a busy page hears of moves late, and would take them for slow. */
  setSwipeOffset(x: number, y: number, time = performance.now()): void {
    const dx = x - this.prevPosition.x;
    // The step that turns leaves no sample. Position and time are overwritten only after this, as
    // the difference needs the old ones.
    if (this.updateHorizontalDirectionIfChanged(dx)) this.velocities = [];
    else this.addVelocity(Math.abs(dx), time - this.timeStart);
    this.setPrevPosition(x, y);
    this.setTimeStart(time);
    this.offsetVector = { x: x - this.startPosition.x, y: y - this.startPosition.y };
  }

  initMoving(x: number, y: number, time = performance.now()): void {
    this.setStartPosition(x, y);
    this.setPrevPosition(x, y);
    this.setTimeStart(time);
  }

  dragColumn(): void {
    const { columnsCount, columnWidth, containerWidth } = this.options;
    const toStart = this.columnIndex * columnWidth;
    // The limits keep the strip's ends at the window's edges: from column 14 it can go 1736 to the
    // right and 3596 - 296 - 1736 = 1564 to the left.
    const toEnd = toStart + containerWidth - columnsCount * columnWidth;
    const offset = Math.round(clamp(this.transformOffset + this.offsetVector.x, toEnd, toStart));
    if (this.calculateTranslateX(offset) !== this.translateX) this.setTransformVariable(offset);
  }

  swipeToNearColumn(time = this.timeStart): void {
    const { columnsCount, columnWidth, containerWidth, animationDuration } = this.options;
    const velocity = time - this.timeStart > REST_MS ? 0 : this.getMomentVelocity();
    // The strip is taken to coast at this speed for the whole animation: -50 px at 0.5 px/ms over
    // 300 ms makes -200, which rounds to two columns of 124.
    const distance = this.offsetVector.x + animationDuration * velocity * this.horizontalDirection;

    if (this.isReachedEnd()) {
      // One past the usual maximum, then shifted back until the last column meets the right edge:
      // index 27 and offset 296 - 2 * 124 = 48 give -3296.
      const index = this.maxStartColumnIndex + 1;
      this.setColumnIndex(index, index);
      this.setTransformOffset(containerWidth - (columnsCount - index) * columnWidth, true);
    } else {
      if (!this.isReachedStart()) this.setColumnIndex(this.columnIndex - Math.round(distance / columnWidth));
      this.setTransformOffset(0, true);
    }
    this.animateTransformVariable();
    // With 0 here the next gesture's first sideways step counts as a turn and clears the old
    // speeds, which `initMoving` leaves alone.
    this.setHorizontalDirection(0);
  }

  checkIfCanMove(): boolean {
    return !this.isReachedStart() && !this.isReachedEnd();
  }

  detectSwipe(x: number): boolean {
    return Math.abs(x - this.startPosition.x) > SWIPE_THRESHOLD_PX;
  }

  addVelocity(distance: number, milliseconds: number): void {
    // Two events with the same time stamp would give an infinite speed.
    if (distance <= 0 || milliseconds <= 0) return;
    this.velocities = [...this.velocities, distance / milliseconds].slice(-MAX_VELOCITY_SAMPLES);
  }

  getMomentVelocity(): number {
    // The mean of an empty list is NaN, which the comparison below would let through.
    const velocity = this.velocities.length > 0 ? mean(this.velocities) : 0;
    return velocity < MIN_VELOCITY ? 0 : velocity;
  }

  private writeTranslateX(offset: number, durationMs: number): void {
    const { style } = this.options.container;
    this.translateX = this.calculateTranslateX(offset);
    style.setProperty('--translate-duration', `${durationMs}ms`);
    style.setProperty('--translate-x', `${this.translateX}px`);
  }
}
