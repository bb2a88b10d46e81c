/*
 * Draws the button for adding a workspace and calls onPress without the press event.
 */
import { useTranslation } from 'react-i18next';
import { Button } from 'shared/uiKit';

export function CreatePoolButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  return <Button icon="plus" text={t('addPool.addPool')} onPress={() => onPress()} />;
}
