import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { UserMessage } from 'shared/core/domain/message';
import { imageHelper } from 'shared/core/files';
import { CornerWithIcon } from './CornerWithIcon';

type MediaMessage = Extract<UserMessage, { type: 'image' | 'video' }>;

/** A photo with what is good to know of it in its corners. */
export function MessageIcon({ message, children }: { message: MediaMessage; children: ReactNode }) {
  const { t } = useTranslation();
  const size = message.type === 'image' && message.attachment?.size;
  if (!size || imageHelper.getQualityFromDimension(size) !== 'hd') return children;
  return (
    <CornerWithIcon direction="bottomLeft" icon="hd-on-2" accessibilityLabel={t('imageHD')}>
      {children}
    </CornerWithIcon>
  );
}
