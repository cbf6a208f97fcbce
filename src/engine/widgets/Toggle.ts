import { Component } from '../core/Component';
import type { Node } from '../core/Node';
import type { TouchEvent } from '../core/touch';
import { Button } from './Button';

/** A button that is on or off. Emits 'toggle' (toggle) on its node for the player's own taps only. */
export class Toggle extends Button {
  private _isChecked = false;
  private _checkMark: Node | null = null;

  get isChecked(): boolean {
    return this._isChecked;
  }
  /** Switching one on by code switches the others of its container off. Nobody is told. */
  set isChecked(value: boolean) {
    this.setIsCheckedWithoutNotify(value);
    if (value) this.group?.uncheckOthers(this);
  }
  /** Changes this toggle alone. */
  setIsCheckedWithoutNotify(value: boolean): void {
    this._isChecked = value;
    this.showMark();
  }

  /** Shown while checked. */
  get checkMark(): Node | null {
    return this._checkMark;
  }
  set checkMark(value: Node | null) {
    this._checkMark = value;
    this.showMark();
  }

  protected override clicked(event: TouchEvent): void {
    const { group } = this;
    const stays = this._isChecked && group && !group.allowSwitchOff;
    if (!stays) {
      this.isChecked = !this._isChecked;
      this.node.emit('toggle', this);
    }
    super.clicked(event);
  }

  private get group(): ToggleContainer | null {
    return this.node.parent?.getComponent(ToggleContainer) ?? null;
  }

  private showMark(): void {
    if (this._checkMark) this._checkMark.active = this._isChecked;
  }
}

/** On the parent of several toggles: only one of them is on. */
export class ToggleContainer extends Component {
  /** Whether a tap on the one that is on switches it off. */
  allowSwitchOff = false;

  get toggleItems(): Toggle[] {
    return this.node.children.flatMap(child => child.getComponents(Toggle));
  }

  uncheckOthers(chosen: Toggle): void {
    for (const toggle of this.toggleItems) if (toggle !== chosen && toggle.isChecked) toggle.setIsCheckedWithoutNotify(false);
  }
}
