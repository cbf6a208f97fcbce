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

interface BackpackItem {
  item_id?: unknown;
  itemId?: unknown;
  amount?: unknown;
}

/** Item ids to amounts, from the list of a backpack answer or from an object of the same meaning. Entries without an amount are left out. */
export function backpackItemsToMap(items: readonly (BackpackItem | null | undefined)[] | Record<string, unknown> | null | undefined) {
  const amounts: Record<string, number> = {};
  if (!Array.isArray(items)) {
    for (const [key, amount] of Object.entries(items ?? {})) amounts[key] = Number(amount);
    return amounts;
  }
  for (const item of items as (BackpackItem | null | undefined)[]) {
    const id = Number(item?.item_id ?? item?.itemId);
    const amount = Number(item?.amount);
    if (id > 0 && amount > 0) amounts[id] = amount;
  }
  return amounts;
}
