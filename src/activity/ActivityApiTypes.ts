import type { BankruptPanelAck, GiftPackage } from './def/panels';

const isPanel = (data: unknown): data is Partial<BankruptPanelAck> & Pick<BankruptPanelAck, 'packages'> =>
  typeof data === 'object' && data !== null && Array.isArray((data as BankruptPanelAck).packages);

/** How the panel of the gifts for a bankrupt player is read. */
const isBankruptPanelAck = (data: unknown): data is BankruptPanelAck => isPanel(data) && typeof data.active === 'boolean';

/** Null for what is no panel. A panel with packs counts as active unless it says otherwise. */
export const normalizeBankruptPanelAck = (payload: unknown): BankruptPanelAck | null =>
  isPanel(payload) ? { ...payload, active: payload.active ?? payload.packages.length > 0 } : null;

const isBankruptGiftActive = (panel: BankruptPanelAck): boolean => panel.active;

export const isBankruptPackagePurchased = (pack: GiftPackage): boolean => Boolean(pack.purchased);

export const hasUnpurchasedBankruptPackage = (panel: BankruptPanelAck): boolean =>
  panel.packages.some(pack => !isBankruptPackagePurchased(pack));

export const canDisplayBankruptGiftPanel = (data: unknown): data is BankruptPanelAck =>
  isBankruptPanelAck(data) && isBankruptGiftActive(data) && data.packages.length > 0;
