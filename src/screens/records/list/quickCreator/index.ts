export { InputAccessory, inputAccessoryBackgroundColor } from './InputAccessory';
export { ModularFolderQuickCreator } from './ModularFolderQuickCreator';
