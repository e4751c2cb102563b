type Load = () => Promise<{ defineCustomElement(): void }>;

/** Elements that the app itself seldom uses, so that they are not there from the start. Stored markup may hold them all the same. */
const RARE: Record<string, Load> = {
  'ion-accordion': () => import('@ionic/core/components/ion-accordion.js'),
  'ion-accordion-group': () => import('@ionic/core/components/ion-accordion-group.js'),
  'ion-breadcrumb': () => import('@ionic/core/components/ion-breadcrumb.js'),
  'ion-breadcrumbs': () => import('@ionic/core/components/ion-breadcrumbs.js'),
  'ion-datetime': () => import('@ionic/core/components/ion-datetime.js'),
  'ion-img': () => import('@ionic/core/components/ion-img.js'),
  'ion-input': () => import('@ionic/core/components/ion-input.js'),
  'ion-textarea': () => import('@ionic/core/components/ion-textarea.js'),
  'ion-select': () => import('@ionic/core/components/ion-select.js'),
  'ion-select-option': () => import('@ionic/core/components/ion-select-option.js'),
  'ion-toggle': () => import('@ionic/core/components/ion-toggle.js'),
  'ion-checkbox': () => import('@ionic/core/components/ion-checkbox.js'),
  'ion-searchbar': () => import('@ionic/core/components/ion-searchbar.js'),
  'ion-reorder': () => import('@ionic/core/components/ion-reorder.js'),
  'ion-reorder-group': () => import('@ionic/core/components/ion-reorder-group.js'),
  'ion-infinite-scroll': () => import('@ionic/core/components/ion-infinite-scroll.js'),
  'ion-infinite-scroll-content': () => import('@ionic/core/components/ion-infinite-scroll-content.js'),
  'ion-item-divider': () => import('@ionic/core/components/ion-item-divider.js'),
  'ion-range': () => import('@ionic/core/components/ion-range.js'),
  'ion-skeleton-text': () => import('@ionic/core/components/ion-skeleton-text.js'),
  'swiper-container': () => import('swiper/element').then(({ register }) => ({ defineCustomElement: register })),
};

export function defineRareElements(markup: HTMLElement): void {
  for (const [name, load] of Object.entries(RARE))
    if (!customElements.get(name) && markup.querySelector(name)) void load().then(({ defineCustomElement }) => defineCustomElement());
}
