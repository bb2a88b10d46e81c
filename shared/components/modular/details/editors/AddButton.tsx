import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Button, type ButtonProps } from 'shared/uiKit';

/** Below what a column has: the way to more. As wide as the column, for gloves. */
export function AddButton(props: Pick<ButtonProps, 'id' | 'icon' | 'disabled' | 'onPress'>) {
  const { t } = useTranslation();
  return (
    <Button variant="QUATERNARY" alignContent="left" text={t('modularity.add')} style={styles.button} {...props} />
  );
}

const styles = StyleSheet.create({ button: { minHeight: 48 } });
