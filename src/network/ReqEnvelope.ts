import { AnyTypeUrlPrefix } from './def/ApiMsgEnum';
import { Json2Base64 } from '../framework/utils/StringUtil';

export type TypedRequest = { '@type': string } & Record<string, unknown>;

/** A request's own part: "@type" first, then its fields. */
export const typedRequest = (name: string, fields: Record<string, unknown> = {}): TypedRequest => ({
  '@type': AnyTypeUrlPrefix + name,
  ...fields,
});

/** What `msg` of "cproto.TableMsgReq" holds: an action at the table as Base64 JSON. */
export const innerTableRequest = (name: string, fields: Record<string, unknown> = {}): string =>
  Json2Base64({ req: typedRequest(name, fields) });
