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
