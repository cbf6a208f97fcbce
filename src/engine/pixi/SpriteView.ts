import { Container, Mesh, MeshGeometry, Sprite as PixiSprite, type Texture as PixiTexture } from 'pixi.js';
import type { Node } from '../core/Node';
import type { Sprite } from '../widgets/Sprite';
import { type Shape, spriteShape } from '../widgets/spriteShape';
import type { ComponentView } from './ComponentView';
import { textureOf } from './textures';

/** Drawn alone, a large one would need wider indices than every phone has. */
const batchedGeometry = () => Object.assign(new MeshGeometry({}), { batchMode: 'batch' as const });

/** A plain picture is a sprite of the renderer; cut and stretched ones are small meshes, which batch alike. */
export class SpriteView implements ComponentView<Sprite> {
  readonly display = new Container();
  private picture: PixiSprite | null = null;
  private mesh: Mesh<MeshGeometry> | null = null;

  update(sprite: Sprite, node: Node): void {
    const { display } = this;
    const frame = sprite.spriteFrame;
    const texture = frame && textureOf(frame, sprite.grey, sprite.round);
    const { x, y, width, height } = node.getLocalRect();
    display.visible = !!texture && width > 0 && height > 0;
    if (!texture || !display.visible) return;
    display.position.set(x, -y - height);
    display.tint = node.color.toNumber();
    const shape = spriteShape(sprite, width, height);
    if (shape) this.showShape(texture, shape);
    else this.showWhole(texture, width, height);
  }

  destroy(): void {
    this.dropMesh();
    this.display.destroy({ children: true });
  }

  private showWhole(texture: PixiTexture, width: number, height: number): void {
    this.dropMesh();
    this.picture ??= this.display.addChild(new PixiSprite());
    this.picture.texture = texture;
    this.picture.setSize(width, height);
  }

  private showShape(texture: PixiTexture, { positions, uvs, indices }: Shape): void {
    this.picture?.destroy();
    this.picture = null;
    this.mesh ??= this.display.addChild(new Mesh({ geometry: batchedGeometry(), texture }));
    this.mesh.texture = texture;
    // Another geometry in this one's place would go on looking where the first one did in the picture.
    const { geometry } = this.mesh;
    geometry.positions = new Float32Array(positions);
    geometry.uvs = new Float32Array(uvs);
    geometry.indices = new Uint32Array(indices);
  }

  private dropMesh(): void {
    const geometry = this.mesh?.geometry;
    this.mesh?.destroy();
    geometry?.destroy(true);
    this.mesh = null;
  }
}
