/**
 * The windows that services open. Only here does a service know a page, and only once it is fetched: a page knows services, and they would
 * import each other in a circle.
 */
export const addressForm = () =>
  import('../../pages/checkout-shipping-addresses-manage/checkout-shipping-addresses-manage.page').then(
    (file) => file.CheckoutShippingAddressesManagePage,
  );
export const audienceQuestions = () =>
  import('../../pages/staff-controls-user-group-configure/staff-controls-user-group-configure.page').then(
    (file) => file.StaffControlsUserGroupConfigurePage,
  );
export const bookingPayment = () => import('../../pages/booking-payment/booking-payment.page').then((file) => file.BookingPaymentPage);
export const bookingsCalendar = () =>
  import('../../pages/bookings-calendar/bookings-calendar.page').then((file) => file.BookingsCalendarPage);
export const browserWallet = () => import('../../pages/card-manager-web/card-manager-web.page').then((file) => file.CardManagerWebPage);
export const dateCalendar = () =>
  import('../../pages/select-date-calendar/select-date-calendar.page').then((file) => file.SelectDateCalendarPage);
export const iconSelector = () =>
  import('../../pages/media-icon-selector/media-icon-selector.page').then((file) => file.MediaIconSelectorPage);
export const linkEditor = () => import('../../pages/pellion-page-crud/pellion-page-crud.page').then((file) => file.PellionPageCrudPage);
export const mediaPreview = () => import('../../pages/media-preview/media-preview.page').then((file) => file.MediaPreviewPage);
export const mediaSelector = () => import('../../pages/media-selector/media-selector.page').then((file) => file.MediaSelectorPage);
export const menuOffer = () =>
  import('../../pages/staff-controls-auto-add-menu/staff-controls-auto-add-menu.page').then((file) => file.StaffControlsAutoAddMenuPage);
export const noteChoice = () =>
  import('../../pages/timer-note-associate/timer-note-associate.page').then((file) => file.TimerNoteAssociatePage);
export const orderPayment = () =>
  import('../../pages/checkout-payment-confirm/checkout-payment-confirm.page').then((file) => file.CheckoutPaymentConfirmPage);
export const ownPictures = () => import('../../pages/media-my-selector/media-my-selector.page').then((file) => file.MediaMySelectorPage);
export const pageSelector = () =>
  import('../../pages/pellion-route-wizard/pellion-route-wizard.page').then((file) => file.PellionRouteWizardPage);
export const phoneWallet = () =>
  import('../../pages/card-manager-cordova/card-manager-cordova.page').then((file) => file.CardManagerCordovaPage);
export const quickRewards = () =>
  import('../../pages/staff-controls-reward-quick-config-manager/staff-controls-reward-quick-config-manager.component').then(
    (file) => file.StaffControlsRewardQuickConfigManagerComponent,
  );
export const sessionLog = () =>
  import('../../pages/staff-controls-logs/staff-controls-logs.page').then((file) => file.StaffControlsLogsPage);
export const soundSelector = () => import('../../pages/sound-selector/sound-selector.page').then((file) => file.SoundSelectorPage);
export const staffHelper = () =>
  import('../../pages/staff-controls-helper/staff-controls-helper.page').then((file) => file.StaffControlsHelperPage);
export const textEditor = () => import('../../pages/markdown-editor/markdown-editor.page').then((file) => file.MarkdownEditorPage);
