/*
 * Starts the record workflows side by side: `spawn` detaches each follower, so an error that ends
 * one leaves the others running, while `takeEvery` lets several exports run at once.
 */
import { spawn, takeEvery } from 'typed-redux-saga';
import { ModularFolderActions } from '../actions';
import { keepModularFoldersAtHandSaga } from './atHand';
import { exportModularFolderToExcelSaga } from './exportToExcel';
import { subscribeToPoolModularFoldersSaga } from './pool';
import { subscribeToRoomModularFoldersSaga } from './room';
import { handOverTypedSaga } from './typedAnswers';

export function* modularFolderSagas() {
  yield* spawn(subscribeToPoolModularFoldersSaga);
  yield* spawn(subscribeToRoomModularFoldersSaga);
  yield* spawn(keepModularFoldersAtHandSaga);
  yield* spawn(handOverTypedSaga);
  yield* takeEvery(ModularFolderActions.exportToExcel, exportModularFolderToExcelSaga);
}
