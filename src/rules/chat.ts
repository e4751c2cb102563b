import type { MakerSupportMessage } from '../records/maker-message';
import type { ProposedTime, SupportMessage } from '../records/support-message';
import { brief } from './glance';
import { personName } from './person';
import { show } from './time';
import { textIn, timeIn } from './untrusted';

/** A message as a chat shows it, whoever keeps the thread. */
export interface ChatLine {
  id: string | null;
  /** Whoever looks at the chat has written it himself. */
  own: boolean;
  name: string;
  sentAt: Date | null;
  /** Null for what no chat can show. */
  type: SupportMessage['messageType'] | 'media' | null;
  /** What was written, or the address of a file. */
  text: string;
  /** Of a file that is opened in a window of its own. */
  media?: 'image' | 'video' | 'audio';
  proposal: { start: Date | null; length: number | null; location: string } | null;
}

function proposalIn(content: unknown): ChatLine['proposal'] {
  if (typeof content !== 'object' || !content) return null;
  const { content: start, length, location } = content as { [Field in keyof ProposedTime]: unknown };
  return {
    start: typeof start === 'string' ? timeIn(new Date(start)) : null,
    length: typeof length === 'number' ? length : null,
    location: brief(textIn(location) ?? '', 300),
  };
}

/** Customers write the records of their threads themselves. */
export function chatLine(message: SupportMessage, viewer: string | null): ChatLine {
  const { id, uid, sentAt, messageType, messageContent } = message;
  const text = textIn(messageContent);
  const proposal = proposalIn(messageContent);
  const isShown = messageType === 'appointment' ? !!proposal : ['text', 'image'].includes(messageType) && text !== null;
  return {
    id,
    own: uid === viewer,
    name: personName(message),
    sentAt: timeIn(sentAt),
    type: isShown ? messageType : null,
    text: text ?? '',
    proposal,
  };
}

/** The maker's own tools write into the thread as well. */
export function makerLine({ id, userUid, name, sentAt, type, content }: MakerSupportMessage, viewer: string | null): ChatLine {
  const media = ['image', 'video', 'audio'].includes(type) ? (type as ChatLine['media']) : undefined;
  return {
    id,
    own: userUid === viewer,
    name: textIn(name) ?? '',
    sentAt: timeIn(sentAt),
    type: media ? 'media' : 'text',
    text: textIn(content) ?? '',
    media,
    proposal: null,
  };
}

/** What the inbox says of a message, by the clocks of a zone. */
export function messageSummary(message: SupportMessage, zone: string | null): string {
  const { type, text, proposal } = chatLine(message, null);
  if (type === 'appointment')
    return `Appointment: ${[show(proposal?.start ?? null, 'booking', zone), proposal?.location].filter(Boolean).join(', ')}`;
  return type === 'text' ? brief(text, 300) : type === 'image' ? 'Image' : '';
}
