import { booleanAttribute, Component, inject, input, output } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import { answerText, configValue, type Direction, isOn, leadingNumber, optionsOf, sliderOf, stepped } from '../../../rules/answers';
import { dateText } from '../../../rules/date-answer';
import type { Position } from '../../../rules/locations';
import { typedNumber } from '../../../rules/typed-number';
import { devicePosition } from '../../services/device/position';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { datePicker, locationPicker } from './helpers';

const NO_POSITION = 'Failed to fetch gps location. Ensure you have granted this app permission.';

/** What a question is answered with. The answer goes straight into the question. */
@Component({
  selector: 'app-answer-field',
  standalone: false,
  host: { '[class.slide]': 'slide()' },
  templateUrl: './answer-field.component.html',
  styleUrl: './answer-field.component.scss',
})
export class AnswerFieldComponent {
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);
  readonly item = input.required<FormItem>();
  readonly slide = input(false, { transform: booleanAttribute });
  /** A number that was counted up or down may save or send its form. */
  readonly reached = output<'save' | 'submit'>();

  /** A number as it is being typed: 12.0 may become 12.05. */
  typed: { text: string; value: FormItem['value'] } | null = null;
  /** Choices come up where the thumb is; a mouse finds them beside the field. */
  readonly sheet = navigator.maxTouchPoints > 0;

  readonly text = answerText;
  readonly isOn = isOn;
  readonly leadingNumber = leadingNumber;
  readonly optionsOf = optionsOf;
  readonly sliderOf = sliderOf;
  readonly dateText = dateText;

  setting(key: string): string {
    return String(configValue(this.item(), key) ?? '');
  }

  /** What is no number changes nothing, and gives way to the last one when the field is left. */
  typeNumber(text: string): void {
    const item = this.item();
    const number = typedNumber(text);
    if (!text) item.value = null;
    else if (!Number.isNaN(number)) item.value = number;
    this.typed = { text, value: item.value };
  }

  step(direction: Direction): void {
    const { value, then } = stepped(this.item(), direction);
    this.item().value = value;
    if (then) this.reached.emit(then);
  }

  async pickDate(): Promise<void> {
    const picked = await this.overlays.openPopover(datePicker, { item: this.item() });
    if (picked) this.item().value = picked.data;
  }

  async getImage(): Promise<void> {
    const url = await this.pickers.myImage();
    if (url) this.item().value = url;
  }

  async inputLocation(): Promise<void> {
    const way = await this.ui.ask('Location', null, ['Cancel', 'GPS', 'Choose'], 'Choose location?');
    if (way === 'Choose') await this.pickLocation({ lat: 0, lng: 0 });
    if (way !== 'GPS') return;
    const here = await this.ui.busy(devicePosition()).catch((error: unknown) => console.error(error));
    if (here) await this.pickLocation({ ...here, zoom: 10 });
    else await this.ui.presentToastWithOptions(NO_POSITION, true, 'Ok');
  }

  private async pickLocation(at: Position & { zoom?: number }): Promise<void> {
    const picked = await this.overlays.openModal(locationPicker, at);
    if (picked) this.item().value = `${picked.data.lat},${picked.data.lng}`;
  }
}
