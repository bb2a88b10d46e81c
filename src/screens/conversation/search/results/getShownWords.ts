import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import { utils } from 'shared/core/modules/message';
import { formatAddress } from 'shared/core/runtime/helpers';

/** What the card of a message says: its words, or what stands for them. */
export function getShownWords(message: UserMessage): readonly InputPartition[] | undefined {
  if (message.type === 'geolocation') return [{ type: 'text', content: formatAddress(message.geolocation) }];
  if (message.type !== 'document') return utils.getMessageInputPartitions(message);
  const filename = message.attachment?.original.filename;
  return filename === undefined ? undefined : [{ type: 'text', content: filename }];
}
