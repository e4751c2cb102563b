import type { FormItem } from '../../../records/form-item';
import { logged } from '../../services/logged';

/** Windows that help with an answer, fetched when they are needed. */
export const explanationPage = () =>
  import('../../pages/form-item-explanation/form-item-explanation.page').then((file) => file.FormItemExplanationPage);
export const datePicker = () =>
  import('../../pages/form-item-date-picker/form-item-date-picker.page').then((file) => file.FormItemDatePickerPage);
export const locationPicker = () =>
  import('../../pages/form-item-location-picker/form-item-location-picker.page').then((file) => file.FormItemLocationPickerPage);

/** The connection may be gone before somebody comes to the question: then they have to be there already. */
export function fetchHelpers(items: readonly FormItem[]): void {
  if (items.some(({ explanation, reviewToRespondMarkdown }) => explanation || reviewToRespondMarkdown)) void logged(explanationPage());
  if (items.some(({ type }) => type === 'date')) void logged(datePicker());
  if (items.some(({ type }) => type === 'location')) void logged(locationPicker());
}
