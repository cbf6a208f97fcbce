/** What the table tells the windows of friend rooms. */
export const NotifyEvent = {
  HIDE_FANPAI_LAYER: 'notify_hide_fanpai_layer',
  HIDE_ONLINE_STATE: 'notify_hide_online_state',
  REFRESH_FD_TRUST: 'notify_refresh_fd_trust',
} as const;

declare module './payloads' {
  interface EventPayloads {
    [NotifyEvent.HIDE_FANPAI_LAYER]: void;
    [NotifyEvent.HIDE_ONLINE_STATE]: void;
    /** the player whose trust state changed */
    [NotifyEvent.REFRESH_FD_TRUST]: string | number | undefined;
  }
}
