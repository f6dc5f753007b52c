/// <summary>Drawing the frames of a resource set's sprites: scaled, anchored, with other pictures, as buttons.</summary>
public static class ResourceManagerExtension
{
    private const int Corner = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
    /// <summary>
    /// These are the numbers that GetKind reads after the letter "a" in the catalogue; 0 means that
    /// the picture stands still.
    /// </summary>
    private const int PopsOut = 1, Swing = 2;
    private const float PressedScale = 0.9f;

    /// <summary>
    /// Set overwrites animationTrans_ at each call, while still_ stands in for pictures without a
    /// movement and must keep its defaults, or all of those would shift.
    /// </summary>
    private static readonly AnimationTransform animationTrans_ = new(), still_ = new();

    /// <summary>How a picture that moves by itself is drawn in this frame: offset in pixels, size in percent.</summary>
    public sealed class AnimationTransform
    {
        public int x, y, scaleX = 100, scaleY = 100;
        public float angle;
    }

    /// <param name="imgId">−1 for the layers' own pictures.</param>
    /// <param name="layer">−1 for all.</param>
    public static int DrawSebImg(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame, int imgId, int layer = -1, int scale = 100,
        int anchor = Corner)
    {
        Seb seb = res.seb[sebId];
        frame = Wrap(seb, frame);
        int first = 0, last = seb.GetLayersNum() - 1;
        // A layer past the end falls back to the last one: 5 draws layer 2 of a sprite with three.
        if (layer != -1) first = last = Math.Min(layer, last);
        for (int i = first; i <= last; i++)
        {
            if (seb.GetSprite(frame, i) is not { } cell) continue;
            // A given picture replaces that of the layer before the check below, so even a layer
            // without a picture of its own is then drawn.
            int id = imgId == -1 ? cell[Seb.SP_TEX_ID] : imgId;
            if (id < 0) continue;
            bool isFlipped = cell[Seb.SP_REVERS_U] != 0;
            if (isFlipped) g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
            // Looked up by the picture that is really drawn, so a replacement brings its own
            // movement along. The object may be the shared one and has to be used up before the
            // next layer asks.
            AnimationTransform moved = res.UpdateImageAnimation(id) ?? still_;
            // Only when neither the caller nor the movement changes the size does the plain
            // drawing do; a picture popping out at 110 percent takes the scaled way even at scale
            // 100.
            if (scale == 100 && moved is { scaleX: 100, scaleY: 100 }) DrawCell(g, res.GetImage(id), cell, ref x, ref y, moved, anchor);
            else DrawScaledCell(g, res.GetImage(id), cell, ref x, ref y, moved, scale, anchor);
            if (isFlipped) g.SetFlipMode(Graphics.FLIP_NONE);
        }
        return scale;
    }

    // DrawCell and DrawScaledCell also change x and y: the sprite's next layer begins where this one was anchored.

    private static void DrawCell(Graphics g, Image? image, int[] cell, ref int x, ref int y, AnimationTransform moved, int anchor)
    {
        // The layer's own offset dx, dy is added only in the call that draws, so x and y hand on
        // just the anchor's shift to the next layer.
        int w = cell[Seb.SP_W], h = cell[Seb.SP_H], dx = cell[Seb.SP_TRANS_X], dy = cell[Seb.SP_TRANS_Y];
        x -= GetShift(w, 100, anchor);
        y -= GetShiftY(h - dy, 100, anchor);
        g.DrawImage(image, x + dx + moved.x, y + dy + moved.y, cell[Seb.SP_U], cell[Seb.SP_V], w, h);
    }

    /// <summary>
    /// Unlike DrawCell, this leaves the layer's offset in x and y as well, and takes that offset
    /// unscaled.
    /// </summary>
    private static void DrawScaledCell(Graphics g, Image? image, int[] cell, ref int x, ref int y, AnimationTransform moved, int scale, int anchor)
    {
        int w = cell[Seb.SP_W], h = cell[Seb.SP_H];
        // Width and height are in hundredths of a dot.
        int width = w * scale / 100 * moved.scaleX, height = h * scale / 100 * moved.scaleY;
        // Sizes in hundredths go with a scale of 1. A width of 32 at scale 150 and a movement of
        // 110 gives 48 * 110 = 5280: the centre shift is 5280 / 200 = 26 and the drawn width 52.
        x += cell[Seb.SP_TRANS_X] - GetShift(width, 1, anchor);
        y += cell[Seb.SP_TRANS_Y] - GetShiftY(height, 1, anchor);
        g.DrawScaledImage(image, x + moved.x, y + moved.y, width / 100, height / 100, cell[Seb.SP_U], cell[Seb.SP_V], w, sheight: h);
    }

    /// <param name="frame">−1 for the sprite's current frame.</param>
    public static void DrawSebEx(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame, int scale = 100, int anchor = Corner,
        int layer = -1) =>
        res.DrawSebImg(g, x, y, sebId, frame == -1 ? res.seb[sebId].GetCurFrame() : frame, imgId: -1, layer, scale, anchor);

    /// <summary>
    /// The last number is the scale, not the frame, which is 0 here; with one number more, the
    /// overload below takes the frame before the scale.
    /// </summary>
    public static void DrawScaledSeb(this ResourceManager res, Graphics g, int x, int y, int sebId, int scale) =>
        res.DrawScaledSeb(g, x, y, sebId, 0, layer: -1, scale, anchor: Corner);

    public static void DrawScaledSeb(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame, int scale) =>
        res.DrawScaledSeb(g, x, y, sebId, frame, layer: -1, scale, anchor: Corner);

    /// <summary>
    /// Ignores the movement of pictures. A layer past the end draws nothing here, whereas
    /// DrawSebImg falls back to the last one, and only the centre and middle anchors shift the
    /// sprite.
    /// </summary>
    public static void DrawScaledSeb(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame, int layer, int scale, int imgId = -1,
        int anchor = Corner)
    {
        Seb seb = res.seb[sebId];
        frame = Wrap(seb, frame);
        for (int i = 0; i < seb.GetLayersNum(); i++)
        {
            // The layer's own picture decides whether it's drawn: where that is below 0, imgId
            // doesn't help, unlike in DrawSebImg.
            if ((layer != -1 && i != layer) || seb.GetSprite(frame, i) is not { } cell || cell[Seb.SP_TEX_ID] < 0) continue;
            int w = cell[Seb.SP_W], h = cell[Seb.SP_H], width = w * scale / 100, height = h * scale / 100;
            // The offsets below are divided by w and h, so an empty cell must be left out first.
            if (w == 0 || h == 0) continue;
            // The shift stays in x and y for the layers that follow, so each centred layer moves
            // the next one too.
            if ((anchor & Graphics.ANCHOR_CENTER) != 0) x -= width / 2;
            if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) y -= height / 2;
            bool isFlipped = cell[Seb.SP_REVERS_U] != 0;
            if (isFlipped) g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
            // Offsets follow the size after rounding, not the scale itself: w = 15 at scale 50
            // gives width 7 and 700 / 15 = 46 percent, so an offset of 10 becomes 4.
            g.DrawScaledImage(
                res.GetImage(imgId == -1 ? cell[Seb.SP_TEX_ID] : imgId), x + cell[Seb.SP_TRANS_X] * (width * 100 / w) / 100,
                y + cell[Seb.SP_TRANS_Y] * (height * 100 / h) / 100, width, height, cell[Seb.SP_U], cell[Seb.SP_V], w, sheight: h);
            if (isFlipped) g.SetFlipMode(Graphics.FLIP_NONE);
        }
    }

    /// <summary>
    /// Frame 7 of a sprite with 5 becomes 2. A sprite without frames keeps the number, as the
    /// remainder by 0 would throw. Negative frames stay negative, so callers must replace −1 by the
    /// current frame first.
    /// </summary>
    private static int Wrap(Seb seb, int frame) => seb.GetMaxFrame() is var count and not 0 ? frame % count : frame;

    public static void DrawNum(this ResourceManager res, Graphics g, long value, int x, int y, int seb, int anchor, int padding = 0, int scale = 100,
        int layer = 0) =>
        AppData.GetInstance().DrawNumImage(g, res, value, seb, x, y, padding, anchor, lineNo: layer, addWidth: 0, sign: true, scale);

    public static void DrawNum(this ResourceManager res, Graphics g, ReadOnlySpan<char> value, int x, int y, int seb, int anchor, int padding = 0,
        int scale = 100, int layer = 0) =>
        AppData.GetInstance().DrawNumImage(g, res, value, seb, x, y, padding, anchor, lineNo: layer, addWidth: 0, sign: true, scale);

    // Buttons

    /// <summary>Draws a sprite as a button, which looks pressed while it's touched. Answers the sprite's bounding rectangle.</summary>
    public static short[] DrawButton(
        this ResourceManager res, Graphics g, int id, int x, int y, int sebId, int frame, int value, int anchor, int scale, int alignment, int optionKey,
        bool dark, bool resize, int layer)
    {
        Seb seb = res.seb[sebId];
        // Settled once, so that the rectangle and both drawings below use the same frame.
        frame = Wrap(seb, frame == -1 ? seb.GetCurFrame() : frame);
        short[] rect = seb.GetBoundingRect(frame);
        bool isPressed = GameView.GetInstance().IsPressed(id, value, optionKey);
        bool isSmall = isPressed && resize;
        // The pivot is measured from the picture's own corner, since PushMatrix is used alone: a
        // rectangle 80 wide, aligned to the centre at scale 100, shrinks around 40. The matrix
        // must be popped under the same condition at the end.
        if (isSmall) PushScale(g, GetShift(rect[2], scale, alignment), GetShiftY(rect[3], scale, alignment));
        if (dark) g.PushRenderMode(Graphics.OP_REPL, 128, 128);
        res.DrawSebEx(g, x, y, sebId, frame, scale, anchor, layer);
        if (dark) g.PopRenderMode();
        if (isPressed)
        {
            // A pressed button is drawn a second time, added onto the first, so the glow has the
            // sprite's own shape. The dark mode has ended by then, and the two modes are popped in
            // reverse order.
            g.PushRenderMode(Graphics.OP_ADD, 128, 127);
            g.PushBlendMode(Graphics.BLEND_COLOR, 255, 255, 255, 255);
            res.DrawSebEx(g, x, y, sebId, frame, scale, anchor, layer);
            g.PopBlendMode();
            g.PopRenderMode();
        }
        if (isSmall) g.PopMatrix();
        // The size is neither scaled nor shrunk by the press; DrawTouchButton applies the scale
        // itself.
        return rect;
    }

    /// <summary>
    /// The pivot stays in place: with 40 as pivot, an edge at 0 moves to 4 and one at 80 to 76.
    /// </summary>
    private static void PushScale(Graphics g, int pivotX, int pivotY)
    {
        var matrix = new Matrix();
        matrix.PostScale(PressedScale, PressedScale, pivotX, pivotY);
        g.PushMatrix(matrix);
    }

    /// <summary>
    /// Gives how far left of x the drawing starts, rounded down: width 50 at scale 150 gives 37 for
    /// the centre and 75 for the right. Centre wins if both bits are set, and left needs no shift.
    /// </summary>
    private static int GetShift(int width, int scale, int anchor) =>
        (anchor & Graphics.ANCHOR_CENTER) != 0 ? scale * width / 200 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? scale * width / 100 : 0;

    private static int GetShiftY(int height, int scale, int anchor) =>
        (anchor & Graphics.ANCHOR_MIDDLE) != 0 ? scale * height / 200 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? scale * height / 100 : 0;

    /// <param name="dynamic">Whether the button lies on the map: then the area that can be touched follows the map's zoom.</param>
    public static void DrawTouchButton(
        this ResourceManager res, Graphics g, int id, int x, int y, int sebId, int frame, int value, int anchor, bool dynamic = false,
        TouchOption? option = null, int scale = 100, int alignment = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, bool dark = false, bool resize = true,
        int layer = -1)
    {
        // Only the first key counts for the pressed look; without an option or keys it's −1.
        int optionKey = option?.keys is [var key, ..] ? key : -1;
        short[] rect = res.DrawButton(g, id, x, y, sebId, frame, value, anchor, scale, alignment, optionKey, dark, resize, layer);
        // Uses the same anchor and scale as the drawing: 80 wide at scale 150, centred on 200,
        // starts at 200 - 60 = 140 and is 120 wide. A pressed button keeps this full area although
        // it looks smaller.
        int left = x - GetShift(rect[2], scale, anchor), top = y - GetShiftY(rect[3], scale, anchor);
        int width = scale * rect[2] / 100, height = scale * rect[3] / 100;
        if (!dynamic)
        {
            GameView.AddTouch(g, id, left, top, width, height, value, option);
            return;
        }
        // Only the corner is converted here; width and height are passed on as they are.
        GameView.AddTouchDelay(g, id, ButtonSystem.ToTouch(left), ButtonSystem.ToTouch(top), width, height, value, option);
    }

    // Pictures that move by themselves

    public static AnimationTransform? UpdateImageAnimation(this ResourceManager res, int imgId)
    {
        // Only reads the kind and the frame count and doesn't advance the count. Null means no
        // movement, also for a set without an entry.
        if (AppData.GetInstance().imageAnimationInfos is not { } infos || !infos.TryGetValue(res, out int[][]? info)) return null;
        // As unsigned numbers, negative ids are huge, so one comparison catches both ends of the
        // range.
        return (uint)imgId >= (uint)info.Length ? null : info[imgId][0] switch
        {
            Swing => SwingUpDown(info[imgId][1]),
            PopsOut => PopOut(info[imgId][1]),
            _ => null,
        };
    }

    /// <summary>The picture grows into view. The returned object is shared: the next call of this method or of <see cref="SwingUpDown"/> changes it.</summary>
    public static AnimationTransform PopOut(int frame)
    {
        // Overshoots and settles: 60 to 110, back to 95, up to 106, then to 100 percent. Frames 0
        // to 2 all give step 0, and the last step isn't limited here but grows with the count.
        int scale = frame switch
        {
            <= 6 => Graph.Easing(60, 110, 5, Math.Max(frame - 2, 0), 80),
            <= 8 => Graph.Easing(110, 95, 2, frame - 7, 80),
            <= 10 => Graph.Easing(95, 106, 2, frame - 9, 80),
            _ => Graph.Easing(106, 100, 7, frame - 11),
        };
        return Set(0, scale);
    }

    public static AnimationTransform SwingUpDown(int frame)
    {
        // Repeats every nine frames. Up to frame 5 the step is 0, as the negative remainder is cut
        // off by Math.Max; frame 10 gives step 5, and frame 12 has phase 7, which is mirrored to
        // 11 - 7 = 4.
        int phase = (frame - 5) % 9;
        return Set((int)ext.util.Easing.CubicInOut(0, 3, 5, Math.Max(phase > 5 ? 11 - phase : phase, 0)), 100);
    }

    /// <summary>
    /// Both the offset and the size are written each time, so nothing remains of the movement of
    /// the picture before.
    /// </summary>
    private static AnimationTransform Set(int y, int scale)
    {
        animationTrans_.y = y;
        animationTrans_.scaleX = animationTrans_.scaleY = scale;
        return animationTrans_;
    }

    /// <summary>For each picture of the set: how it moves, as its line in the catalogue says, and for how many frames it has moved.</summary>
    public static int[][] LoadImageAnimationInfos(this ResourceManager res)
    {
        // Every picture starts with kind 0 and count 0, so those that the catalogue leaves out
        // stand still.
        int[][] infos = ext.util.Lib.CreateArray(res.img.Length, () => new int[2]);
        string[] lines = res.GetLoadFileList(0);
        for (int i = 0; i < lines.Length; i++)
        {
            // A line may begin with its picture's number.
            int tab = lines[i].IndexOf('\t'), id = tab > 0 ? int.Parse(lines[i].AsSpan(0, tab)) : i;
            // The line "12", tab, "tree.png,a2" sets the kind of picture 12 to 2, wherever it
            // stands. Numbers past the last picture are skipped.
            if (id < infos.Length) infos[id][0] = GetKind(lines[i]);
        }
        return infos;
    }

    private static int GetKind(string line)
    {
        string[] options = line.Split(',');
        // Starts at 1 to pass over the name, and the first option with the letter wins. What
        // follows the letter must be a number, or int.Parse throws.
        for (int i = 1; i < options.Length; i++)
            if (options[i].Trim() is ['a' or 'A', ..] option) return int.Parse(option.AsSpan(1));
        return 0;
    }

    public static int GetMaxFrame(this ResourceManager res, int sebId) => res.seb[sebId].GetMaxFrame();

    /// <summary>
    /// The frame isn't wrapped here. Null comes back when the layer has no sprite or no picture.
    /// </summary>
    public static Image? GetImage(this ResourceManager res, int sebId, int frame, int layer) =>
        res.seb[sebId].GetSprite(frame, layer) is { } cell && cell[Seb.SP_TEX_ID] >= 0 ? res.GetImage(cell[Seb.SP_TEX_ID]) : null;

    /// <summary>Draws a sprite again and again, one beside the other, up to a right edge.</summary>
    public static void DrawSebRepeatHorizontal(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame, int width, int anchor, int space)
    {
        // With a width of 0 the room would never shrink and the loop below wouldn't end.
        if (res.seb[sebId].GetSprite(frame, 0) is not { } cell || cell[Seb.SP_W] <= 0) return;
        // From x = 0 to an edge at 100, a sprite 30 wide and without space is drawn four times, as
        // 10 dots of room are still left after the third; the last copy reaches past the edge.
        for (int room = width - x; room > 0; room -= cell[Seb.SP_W], x += cell[Seb.SP_W] + space) res.DrawSebAnchor(g, x, y, sebId, frame, anchor);
    }

    /// <summary>A sprite of one picture that goes on to both edges of the view, as <see cref="Lib.DrawAcross"/> says.</summary>
    public static void DrawSebAcross(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame = 0, int side = 0)
    {
        if (res.seb[sebId].GetSprite(frame, 0) is { } cell && cell[Seb.SP_TEX_ID] >= 0)
            Lib.DrawAcross(g, res.GetImage(cell[Seb.SP_TEX_ID]), x + cell[Seb.SP_TRANS_X], y + cell[Seb.SP_TRANS_Y], cell[Seb.SP_U], cell[Seb.SP_V],
                cell[Seb.SP_W], cell[Seb.SP_H], side);
    }

    // Offered, but not used by this game.

    /// <summary>Draws each layer of an animation with a picture of its own. Layers whose picture is below 0 aren't drawn.</summary>
    public static void DrawSebImg(this ResourceManager res, Graphics g, int x, int y, int sebId, int frame, int[] imgIds, int scale)
    {
        // The index is the layer's number. Each call starts again from the same x and y, so no
        // offset carries over from layer to layer.
        for (int i = 0; i < imgIds.Length; i++)
            if (imgIds[i] >= 0) res.DrawSebImg(g, x, y, sebId, frame, imgIds[i], i, scale, anchor: Corner);
    }
}
