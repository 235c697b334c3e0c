declare const $HIT: { baseUrl: string; project: string; metric: string; email?: string };

const { baseUrl, project, metric, email } = $HIT;

new Image().src = [
  `${baseUrl}/update?p=${project}&v=1&t=meta-redirect-${metric}`,
  email && `email=${encodeURIComponent(email)}`,
  document.referrer && `r=${encodeURIComponent(document.referrer)}`,
  `rnd=${Math.random()}`,
]
  .filter(Boolean)
  .join('&');

export {};
