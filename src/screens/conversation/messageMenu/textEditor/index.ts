export {
  MessageTextEditorContext,
  MessageTextEditorProvider,
  useEditedMessage,
  useStartEditingMessageText,
  useStopEditingMessageText,
} from './context';
export { getEditMessageMenuLabel } from './getEditMessageMenuLabel';
export { MessageTextEditor } from './MessageTextEditor';
