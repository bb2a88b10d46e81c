import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { CarouselIconButton, Preloader } from 'shared/uiKit';

type FileButtonProps = Omit<ComponentProps<typeof CarouselIconButton>, 'style'> & { isAwaited: boolean };

/** Does something with the copy on the device, and shows whether it waits for that. */
export const FileButton = ({ isAwaited, ...button }: FileButtonProps) => (
  <View>
    <CarouselIconButton {...button} style={isAwaited && styles.waiting} />
    {isAwaited && <Preloader absoluteFill transparent size="small" color="WHITE" />}
  </View>
);

const styles = StyleSheet.create({ waiting: { opacity: 0 } });
