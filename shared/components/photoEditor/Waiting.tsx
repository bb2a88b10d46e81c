import { StyleSheet, View } from 'react-native';
import { Color, DefaultLayoutHeader, HeaderIconButton, HeaderSide, Preloader } from 'shared/uiKit';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';

type WaitingProps = {
  backgroundColor?: keyof typeof Color;
  /** The way out, for what may take as long as there is no network. */
  onQuit?: () => void;
};

/** Covers everything, also from fingers: what lies below isn't meant to be pressed now. */
export function Waiting({ backgroundColor, onQuit }: WaitingProps) {
  useAndroidBackHandler(
    onQuit &&
      (() => {
        onQuit();
        return true;
      }),
  );
  return (
    <View style={StyleSheet.absoluteFill}>
      <Preloader absoluteFill color="WHITE" backgroundColor={backgroundColor} />
      {onQuit && (
        <View style={styles.header}>
          <DefaultLayoutHeader
            noDivider
            backgroundColor={Color.TRANSPARENT}
            headerLeft={
              <HeaderSide>
                <HeaderIconButton
                  icon="x-close"
                  contentColor="WHITE"
                  accessibilityLabel="close photo editor"
                  onPress={onQuit}
                />
              </HeaderSide>
            }
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ header: { zIndex: 1 } });
