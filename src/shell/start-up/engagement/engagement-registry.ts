export interface PromoManager {
  /** Looks which promotion is due, and shows it. */
  update: () => unknown;
}

interface EngagementRegistry {
  loadPromoModule?: () => Promise<{ initPromoManager: () => PromoManager | Promise<PromoManager> }>;
  loadSurveyModule?: () => Promise<{ update: (email: string) => unknown }>;
}

/** The modules of promotions and surveys, each as its `import()`. One that is not listed is not started. */
export const engagementRegistry: EngagementRegistry = {};
