import { spawn, takeEvery } from 'typed-redux-saga';
import { ModularFolderActions } from '../actions';
import { exportModularFolderToExcelSaga } from './exportToExcel';
import { subscribeToPoolModularFoldersSaga } from './pool';
import { subscribeToRoomModularFoldersSaga } from './room';

export function* modularFolderSagas() {
  yield* spawn(subscribeToPoolModularFoldersSaga);
  yield* spawn(subscribeToRoomModularFoldersSaga);
  yield* takeEvery(ModularFolderActions.exportToExcel, exportModularFolderToExcelSaga);
}
