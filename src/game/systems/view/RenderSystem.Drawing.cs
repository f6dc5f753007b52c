/*
 * Turns one entity into entries of the draw list, a layer at a time. The constructor takes down
 * what the layers share, such as the camera in whole pixels, the colour and the list type.
 * InsertLayer finds the layer's rectangle, applies the entity's image and movement to it, and
 * passes it on whole through Insert, or through InsertStrips for large chips. Depth is read only
 * on insertion, so InsertZSortObject updates it first for entities with a cell.
 */
namespace ecs;

public sealed partial class RenderSystem
{
    /// <summary>
    /// As a texture or resource id, this leaves the layer out, whereas -1 means that nothing is
    /// set.
    /// </summary>
    private const int Hidden = -2;

    /// <summary>One entity on its way into the draw list.</summary>
    private readonly struct Drawing
    {
        private readonly RenderSystem system_;
        private readonly Entity e_;
        private readonly Seb seb_;
        private readonly int frame_;
        private readonly int x_, y_;
        private readonly int cameraX_, cameraY_;
        private readonly int alpha_, color_, type_;

        public Drawing(RenderSystem system, Entity e, Pos pos, Seb seb, int frame)
        {
            (system_, e_, seb_, frame_, x_, y_) = (system, e, seb, frame, pos.x, pos.y);
            PositionComponent camera = system.world_.camera.position;
            (cameraX_, cameraY_) = ((int)camera.x, (int)camera.y);
            (alpha_, color_) = e.hasColor ? (e.color.a, Graphics.GetColorOfRGB(e.color.r, e.color.g, e.color.b)) : (255, -1);
            type_ = system.GetListType(e);
        }

        /// <summary>A list of one value holds for all layers.</summary>
        private static int Of(int[]? list, int layer) => list is not { Length: > 0 } ? -1 : list.Length == 1 ? list[0] : layer < list.Length ? list[layer] : -1;

        /// <summary>
        /// Lets an image replace single parts of the sprite's rectangle: a value of -1 keeps the
        /// sprite's own.
        /// </summary>
        private static int Or(int value, int unset) => value == -1 ? unset : value;

        public void InsertLayer(int layer)
        {
            if (seb_.GetSprite(frame_, layer) is not { } sprite) return;
            (int sx, int sy, int sw, int sh) = (sprite[Seb.SP_U], sprite[Seb.SP_V], sprite[Seb.SP_W], sprite[Seb.SP_H]);
            int texId = -1, imgRes = -1;
            if (e_.hasImage)
            {
                // With [7], each layer gets 7. With [7, 8], layer 1 gets 8 and layer 2 gets -1, as
                // does any layer when the list is null or empty.
                ImageComponent image = e_.image;
                (texId, imgRes) = (Of(image.texIds, layer), Of(image.resIds, layer));
                if (texId == Hidden || imgRes == Hidden) return;
                (sx, sy) = (Or(Of(image.texUList, layer), sx), Or(Of(image.texVList, layer), sy));
                (sw, sh) = (Or(Of(image.texWList, layer), sw), Or(Of(image.texHList, layer), sh));
            }
            (int x, int y, int dw, int dh, int angle, int alpha) = (x_, y_, sw, sh, 0, alpha_);
            if (e_.hasModifyAnimation)
            {
                ModifyAnimationComponent m = e_.modifyAnimation;
                (dw, dh, angle, alpha) = ((int)(m.scaleX * sw), (int)(m.scaleY * sh), m.angle, m.alpha + 1000);
                x += (int)m.x;
                // Adding sh - dh keeps the lower edge in place while the height changes: at sh 40
                // and scaleY 0.5, the top moves down by 20. ANCHOR_MIDDLE takes half of that back,
                // so the sprite shrinks towards its middle.
                y += (int)m.y + sh - dh;
                if ((m.anchor & Graphics.ANCHOR_CENTER) != 0) x += (sw - dw) / 2;
                if ((m.anchor & Graphics.ANCHOR_MIDDLE) != 0) y -= (sh - dh) / 2;
            }
            if (e_ is { hasMapChip: true, hasMapChipRect: true, hasCell: true } && e_.cell.parent != null
                && (e_.mapChipRect.width > 1 || e_.mapChipRect.height > 1))
                InsertStrips(sprite, layer, texId, imgRes, x, y, dh, sx, sh, alpha, angle);
            else Insert(texId, imgRes, e_.depth.depth + layer, x, y, dw, dh, sx, sy, sw, sh, layer, alpha, angle);
        }

        /// <summary>Cuts a large chip into strips of one cell, so that people between its cells are in front of some and behind others.</summary>
        private void InsertStrips(int[] sprite, int layer, int texId, int imgRes, int x, int y, int dh, int sx, int sh, int alpha, int angle)
        {
            MapComponent map = system_.map_;
            (int w, int h, int step) = (e_.mapChipRect.width, e_.mapChipRect.height, map.stepX);
            (int seenX, int seenY, int seenWidth, int seenHeight) = apdat_.frmGame.Painted;
            // In the isometric view a chip of w by h cells is w + h steps wide, hence one strip
            // for each step.
            for (int j = 0; j < w + h; j++)
            {
                int left = x + j * step;
                // Leaves out strips beyond the painted area, which is given relative to the
                // camera.
                if (!LumetMath.CheckHitRect(left + sprite[Seb.SP_TRANS_X], y + sprite[Seb.SP_TRANS_Y], step, dh, cameraX_ + seenX, cameraY_ + seenY,
                    seenWidth, seenHeight)) continue;
                // Follows calcDepth: a cell along x is worth CellDepth + step, a cell along z a
                // whole map row plus stepZ. With w 2 and h 3, strips 1 and 2 at the front corner
                // keep the full depth, strip 0 lies one x cell behind, and strips 3 and 4 lie one
                // and two rows behind.
                int behind = j < w ? (w - 1 - j) * (CellDepth + step) : (j - w) * (CellDepth * map.width + map.stepZ);
                // A mirrored sprite reads its columns from the other end: of five, strip 0 takes
                // column 4. Place and depth still go by j.
                int column = sprite[Seb.SP_REVERS_U] != 0 ? h + w - 1 - j : j;
                Insert(texId, imgRes, e_.depth.depth + layer - behind, left, y, step, dh, sx + step * column, sy: 0, sw: step, sh, layer, alpha, angle);
            }
        }

        /// <summary>
        /// The camera is subtracted only here, so callers must pass positions that don't take it
        /// into account yet.
        /// </summary>
        private void Insert(int texId, int imgRes, int depth, int x, int y, int w, int h, int sx, int sy, int sw, int sh, int layer, int alpha, int angle) =>
            apdat_.InsertZSortObject(
                texId, e_.seb.res, depth, e_.seb.id, frame_, x + GameForm.VIEW_X - cameraX_, y + GameForm.VIEW_Y - cameraY_, w, h, sx, sy, swidth: sw,
                sheight: sh, layer,
                alpha, color_, angle, imgRes, type_);
    }
}
