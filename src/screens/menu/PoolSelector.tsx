import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { PoolLocation } from 'shared/core/modules/pool';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HeaderSide, SlidePanel } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { PoolsMenu } from './PoolsMenu';

type PoolSelectorProps = {
  open: boolean;
  onClose: () => void;
  currentPoolLocation: PoolLocation;
  onChangePoolLocation: (location: PoolLocation, poolName: string) => void;
};

/** Lets people choose the workspace to work in. The switch itself is the owner's. */
export const PoolSelectorImplementation = memo(function PoolSelector(props: PoolSelectorProps) {
  const { open, onClose, currentPoolLocation, onChangePoolLocation } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const changeAndClose = (location: PoolLocation, poolName: string) => {
    onChangePoolLocation(location, poolName);
    onClose();
  };
  return (
    <SlidePanel name="PoolSelector" direction="up" zIndex={2} open={open} onClose={onClose}>
      <View style={[styles.panel, { paddingBottom: bottom }]}>
        <DefaultLayoutHeader
          headerTitle={t('pools')}
          headerLeft={
            <HeaderSide>
              <HeaderIconButton icon="x-close" accessibilityLabel={t('close')} onPress={onClose} />
            </HeaderSide>
          }
        />
        <PoolsMenu currentPoolLocation={currentPoolLocation} onChangePoolLocation={changeAndClose} />
      </View>
    </SlidePanel>
  );
});

const styles = StyleSheet.create({ panel: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
