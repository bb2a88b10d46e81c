/*
 * Chooses the header of the conversation screen from the store: the selection header as soon as
 * one message is selected, otherwise the default one. It follows the count by itself, without new
 * navigation options.
 */
import type { ParamListBase, RouteProp } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { selectors } from 'shared/core/modules/message';
import { leaveConversation } from '../backBehaviour';
import type { ConversationParams } from '../types';
import { DefaultConversationHeader } from './DefaultConversationHeader';
import { SelectionConversationHeader } from './SelectionConversationHeader';

type ConversationHeaderProps = { route: RouteProp<ParamListBase> };

function ConversationHeader({ route }: ConversationHeaderProps) {
  const params = route.params as ConversationParams;
  const count = useSelector(selectors.selectMessageSelectionCount(params.roomId, 'conversation'));
  if (count > 0) return <SelectionConversationHeader roomId={params.roomId} />;
  return <DefaultConversationHeader routeParams={params} onBack={() => leaveConversation(params)} />;
}

/**
 * Returning an element gives ConversationHeader a component of its own, in which its useSelector
 * may run.
 */
export const conversationNavigationOptions = {
  // The stack calls this as a function, which may have drawn another header before.
  header: ({ route }: ConversationHeaderProps) => <ConversationHeader route={route} />,
};
