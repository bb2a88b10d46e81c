import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { selectPoolLocations, selectPools } from 'shared/core/modules/pool';
import { selectIsExternalInAllPools } from 'shared/core/modules/user';
import { Icon, LegacyActionSheet, Pressable, Spacing, Text } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

type PoolChoiceProps = { poolId: string | undefined; onChange: (poolId: string) => void };

/**
 * Names the workspace whose rooms are listed, and leads to the others. Who has only one of their own needs no name for
 * it; guests have to know whose it is.
 */
export function PoolChoice({ poolId = '', onChange }: PoolChoiceProps) {
  const { t } = useTranslation();
  const pools = useSelector(selectPools);
  const locations = useSelector(selectPoolLocations) ?? [];
  const [isOpen, open, close] = useBooleanState();
  const known = locations.flatMap((location) => pools[location.poolId] ?? []);
  // Enlarged, the title beside it needs the room more.
  const maxWidth = useFontScale() > 1 ? 70 : 120;
  const isGuest = useSelector(selectIsExternalInAllPools);
  if (known.length < 2 && !isGuest) return null;
  return (
    <>
      <Pressable accessibilityLabel={t('pools')} style={dimmedWhilePressed(styles.button)} hitSlop={12} onPress={open}>
        <Text size="MEDIUM" weight="medium" numberOfLines={1} style={{ maxWidth }}>
          {pools[poolId]?.name}
        </Text>
        <Icon name="chevron-selector-vertical" size="SMALL" />
      </Pressable>
      <LegacyActionSheet
        open={isOpen}
        onClose={close}
        title={t('pools')}
        options={known.map(({ id, name }) => ({ label: name, onPress: () => onChange(id) }))}
      />
    </>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
});
