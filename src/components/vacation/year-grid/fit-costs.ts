const GAP_PX = 4;

/** Where letters are large, or a salary is high, the costs of all days get smaller until none reaches its neighbour. */
export function fitCosts(month: Element): void {
  const shares = [...month.querySelectorAll('[data-cost]')].map(
    (cost) => ((cost.parentElement?.clientWidth ?? 0) - GAP_PX) / cost.clientWidth,
  );
  month.parentElement?.style.setProperty('--cost-scale', String(Math.min(1, ...shares)));
}
