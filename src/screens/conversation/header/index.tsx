import type { ParamListBase, RouteProp } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { selectors } from 'shared/core/modules/message';
import { leaveConversation } from '../backBehaviour';
import type { ConversationParams } from '../types';
import { DefaultConversationHeader } from './DefaultConversationHeader';
import { SelectionConversationHeader } from './SelectionConversationHeader';

function ConversationHeader({ route }: { route: RouteProp<ParamListBase> }) {
  const params = route.params as ConversationParams;
  const count = useSelector(selectors.selectMessageSelectionCount(params.roomId, 'conversation'));
  if (count > 0) return <SelectionConversationHeader roomId={params.roomId} />;
  return <DefaultConversationHeader routeParams={params} onBack={() => leaveConversation(params)} />;
}

export const conversationNavigationOptions = { header: ConversationHeader };
