/*
 * Fires alerts of different kinds and lengths at a toast, in a store that holds just the alert and
 * app state. A button dispatches an action, the reducers take it in, and the text at the top shows
 * the alert type that results, or "none". Two more buttons switch the app state off and on.
 */
import { configureStore } from '@reduxjs/toolkit';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { Provider, useDispatch, useSelector } from 'react-redux';
import { alertReducers, selectAlert, showError, showInfo, showSuccess, showWarn } from 'shared/core/modules/alert';
import { appReducers, changeAppState } from 'shared/core/modules/app';
import { AppToast, Button, Text } from 'shared/uiKit';

/**
 * Made once as the module loads, so an alert outlives an unmount of the story.
 */
const store = configureStore({ reducer: { alert: alertReducers, app: appReducers } });

function Buttons() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { type } = useSelector(selectAlert);
  const short = { title: t('alert.titleConfirmation'), message: t('attachInDirectoryAlert.totalSuccess') };
  const error = { title: t('attachInDirectoryAlert.error'), message: t('signature.eraseDialog.content') };
  // Four and six times the same sentence, for a title and a message that are both far longer than
  // usual.
  const long = { title: error.message.repeat(4), message: error.message.repeat(6) };
  return (
    <View style={{ flex: 1, padding: 16, paddingTop: 240, gap: 16 }}>
      <Text id="alert">{type ?? 'none'}</Text>
      <Button id="success" text="Success" onPress={() => dispatch(showSuccess(short))} />
      <Button id="error" text="Error" onPress={() => dispatch(showError(error))} />
      <Button id="info" text="Information" onPress={() => dispatch(showInfo({ message: short.message }))} />
      <Button id="warn" text="Warning" onPress={() => dispatch(showWarn({ title: short.title }))} />
      <Button id="away" text="Put away" onPress={() => dispatch(changeAppState(false))} />
      <Button id="back" text="Back" onPress={() => dispatch(changeAppState(true))} />
      <Button id="long" text="Long" onPress={() => dispatch(showWarn(long))} />
    </View>
  );
}

/**
 * Buttons uses the hooks of react-redux, which need a Provider above them, so the store cannot be
 * provided inside it.
 */
const Toasts = () => (
  <Provider store={store}>
    <Buttons />
    <AppToast />
  </Provider>
);

export const stories = { all: Toasts };
