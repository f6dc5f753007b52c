/*
 * Splits the layers of a frame at its invisible lines and rectangles, and gives each run of layers
 * between them a depth and a bounding rectangle. GetDepthInfo has MakeGroups build the groups at
 * the first request for a frame, keeps them in depthInfos_ and later only rescales those same
 * objects. Callers therefore share the returned array, and a request with another scale changes
 * what an earlier caller still holds.
 */
namespace lumet.tarn.ui;

// Invisible cells part the layers of a frame into groups, each drawn at a depth of its own.
public sealed partial class Seb
{
    public delegate float DepthDelegate(float x, float y);

    private static int defaultDepth_;

    private DepthInfo[]?[]? depthInfos_;

    public DepthInfo[]? GetDepthInfo(int frame, int scale) => GetDepthInfo(frame, scale, int.MaxValue);

    public DepthInfo[]? GetDepthInfo(int frame, int scale, int defaultDepth) => GetDepthInfo(frame, scale, defaultDepth, int.MaxValue);

    /// <summary>A frame's layers in groups of one depth; null without such a frame. A group whose depth is ignoreDepth gets the default depth.</summary>
    public DepthInfo[]? GetDepthInfo(int frame, int scale, int defaultDepth, int ignoreDepth)
    {
        if (defaultDepth == int.MaxValue) defaultDepth = defaultDepth_;
        // A mirrored frame shares the groups of its plain one: 10003 becomes 3. A negative number
        // stays negative and gives null.
        frame %= FLIP_FRAME;
        if (frame < 0 || frame >= maxFrame_) return null;
        depthInfos_ ??= new DepthInfo[]?[maxFrame_];
        // ignoreDepth counts only here, while the groups are built; for a frame already stored it
        // has no effect.
        if (depthInfos_[frame] is not { } groups) return depthInfos_[frame] = MakeGroups(GetSprites(frame), scale, defaultDepth, ignoreDepth);
        foreach (DepthInfo group in groups)
        {
            if (group.isDefaultDepth) group.depth = defaultDepth * scale;
            else if (group.scale != scale) group.depth = group.depth / group.scale * scale;
            // The stored depth is already multiplied, so its scale must be kept with it: 30 at
            // scale 1 becomes 60 at scale 2, and the next change divides by 2 first.
            group.scale = scale;
        }
        return groups;
    }

    private DepthInfo[] MakeGroups(int[]?[] cells, int scale, int defaultDepth, int ignoreDepth)
    {
        var groups = new List<DepthInfo>();
        DepthInfo group = Begin(0);
        for (int i = 0; i < cells.Length; i++)
        {
            int[]? sp = cells[i];
            int tex = sp?[SP_TEX_ID] ?? TEXID_NONE;
            if (tex is not (TEXID_HIDELINE or TEXID_HIDERECT))
            {
                // Moves the start past leading layers that show nothing. With cells empty,
                // picture, HIDERECT, picture, the groups start at layers 1 and 3, each with length
                // 1.
                if (i == group.start && !IsVisible(tex)) group.start++;
                continue;
            }
            End(i);
            group = Begin(i + 1);
            if (tex == TEXID_HIDELINE)
            {
                group.CreateDepthLines(sp!, scale);
                for (int k = 0; k < group.depthLines.Length; k += 2) group.depth = k == 0 ? group.depthLines[0] : Math.Min(group.depth, group.depthLines[k]);
                continue;
            }
            // A rectangle one dot high gives its position as the depth, a higher one its height: Y
            // 40 with height 1 gives 40, height 12 gives 12.
            int depth = sp![SP_H] == 1 ? sp[SP_TRANS_Y] : sp[SP_H];
            if (depth != ignoreDepth) (group.isDefaultDepth, group.depth) = (false, depth * scale);
            (group.x, group.y) = (sp[SP_TRANS_X] + sp[SP_W] / 2, sp[SP_TRANS_Y] + sp[SP_H] - 1);
        }
        End(cells.Length);
        return [.. groups];

        DepthInfo Begin(int start) => new(this) { start = start, isDefaultDepth = true, depth = defaultDepth * scale, scale = scale };

        void End(int end)
        {
            group.length = end - group.start;
            if (group.length <= 0) return;
            (int left, int top, int right, int bottom) = (int.MaxValue, int.MaxValue, int.MinValue, int.MinValue);
            for (int i = group.start; i < end; i++)
            {
                if (cells[i] is not { } sp || !IsVisible(sp[SP_TEX_ID])) continue;
                (left, top) = (Math.Min(left, sp[SP_TRANS_X]), Math.Min(top, sp[SP_TRANS_Y]));
                (right, bottom) = (Math.Max(right, sp[SP_TRANS_X] + sp[SP_W] - 1), Math.Max(bottom, sp[SP_TRANS_Y] + sp[SP_H] - 1));
            }
            // Right and bottom are the last dots inside, hence the + 1. Cells without width leave
            // right below left, and then no rectangle is set.
            if (left <= right) group.SetBoundingRect(left, top, right - left + 1, bottom - top + 1);
            groups.Add(group);
        }
    }

    private static bool IsVisible(int tex) => tex is >= 0 or TEXID_FRECT or TEXID_RECT or TEXID_LINE;

    // Offered, but not used by this game.

    /// <summary>Gives the depth at the point where a group of layers is drawn. Without it, the depth from the animation's file holds.</summary>
    public static DepthDelegate? DepthMethod { get; set; }
}
