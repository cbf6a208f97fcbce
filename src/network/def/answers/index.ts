import { accountAnswers } from './account';
import { activityAnswers } from './activity';
import { matchAnswers } from './match';
import type { Normalised } from './schema';
import { tableAnswers } from './table';

/** The form of every answer, by its full name. */
export const ackApiMsgToSchemaMap = { ...accountAnswers, ...matchAnswers, ...tableAnswers, ...activityAnswers };

/** What listeners receive, by the answer's full name: `Answers['cproto.LoginAck']`. */
export type Answers = { [K in keyof typeof ackApiMsgToSchemaMap]: Normalised<(typeof ackApiMsgToSchemaMap)[K]> };
