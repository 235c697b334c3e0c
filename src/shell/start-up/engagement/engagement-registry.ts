import type { LoginSdk } from '@/client/auth';

export interface PromoManager {
  /** Looks which promotion is due, and shows it. */
  update: () => unknown;
}

interface EngagementRegistry {
  loadLoginSdk: () => Promise<{
    OAuthLoginSdk: new (settings: { host: string; pixelUrl: string }) => LoginSdk;
  }>;
  loadPromoModule: () => Promise<{ initPromoManager: () => PromoManager | Promise<PromoManager> }>;
  loadStyledTitleModule: () => Promise<{ setupStyledTitle: () => void }>;
  loadSurveyModule: () => Promise<{ update: (email: string) => unknown }>;
}

/** The modules of the sign-in, promotions, tooltips and surveys, each as its `import()`. */
export const engagementRegistry: EngagementRegistry = {
  loadLoginSdk: () => import('@/engagement/login-sdk'),
  loadPromoModule: () => import('@/engagement/promo'),
  loadStyledTitleModule: () => import('@/engagement/styled-title'),
  loadSurveyModule: () => import('@/engagement/survey/feedback-helper'),
};
