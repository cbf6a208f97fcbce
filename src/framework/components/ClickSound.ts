import { Component } from '../../engine';
import { sdkconst } from '../sdkconst';

/** Lets its button be heard. */
export class ClickSound extends Component {
  file = 'click_general.mp3';

  override onLoad(): void {
    this.node.on('click', () => sdkconst.audioMgr?.playEffect(this.file), this);
  }
}
