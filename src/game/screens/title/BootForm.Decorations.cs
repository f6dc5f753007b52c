/*
 * Moves and draws the birds, leaves and people of the title. InitDecoObject empties the three
 * lists and fills them at random; UpdateDecoObject moves the items by one step, drops those that
 * have left, sorts the rest by y and sometimes adds one. DrawDecoObject draws one kind at a time,
 * so that scenery can come between them. decoWidth_ and decoHeight_ hold the game's size as of the
 * last init or update, by which items are placed, dropped and drawn.
 */
using System.Runtime.InteropServices;
using lumet.tarn.m3d4.util3d;

namespace form;

// Birds, leaves in the wind, and people who walk along the bottom of the title.
public sealed partial class BootForm
{
    private const int DECO_OBJ_TYPE_BIRD = 0, DECO_OBJ_TYPE_LEAF = 1, DECO_OBJ_TYPE_HUMAN = 2;
    /// <summary>
    /// Tested with &lt;= before an item is added, so the lists can reach one more: 10 birds, 80
    /// leaves and 15 people.
    /// </summary>
    private const int Birds = 9, Leaves = 79, People = 14;
    private const int Beyond = 30;
    /// <summary>The strip on which people walk: how far its upper and its lower end lie above the lower edge of the screen.</summary>
    private const int PathTop = 33, PathBottom = 13;
    private const int ImgPeople = 15;
    /// <summary>
    /// 128 counts of a leaf's frame make 360, a full turn in degrees.
    /// </summary>
    private const float LeafAngle = 2.8125f;

    private readonly List<DecorateObj> birds_ = [], leaf_ = [], humans_ = [];
    private int leafWind_, leafWindFrame_;
    private int decoWidth_, decoHeight_;

    /// <summary>
    /// The updates change this struct through a ref into the list's span, as a plain foreach would
    /// only hand out copies. A list mustn't grow or shrink while its span is in use, so items are
    /// removed after the loop.
    /// </summary>
    private struct DecorateObj
    {
        public int id, x, y, frame, vx, vy;
    }

    public void InitDecoObject()
    {
        birds_.Clear();
        leaf_.Clear();
        humans_.Clear();
        leafWind_ = leafWindFrame_ = 0;
        (decoWidth_, decoHeight_) = (view_.GetGameWidth(), view_.GetGameHeight());
        for (int i = Lib.Random(4); i > 0; i--) birds_.Add(GenerateObjBird());
        for (int i = Lib.Random(25) + 5; i > 0; i--) leaf_.Add(GenerateObjLeaf(true));
        // Without job data nobody walks here, and UpdateDecoObject adds nobody later either.
        if (Data.jobData is not { Length: > 0 }) return;
        for (int i = Lib.Random(5); i > 0; i--) humans_.Add(GenerateObjHuman(true));
    }

    private DecorateObj GenerateObjBird()
    {
        bool isRight = Lib.Random(2) == 1;
        int id = Lib.Random(3), x = isRight ? -(Lib.Random(60) + 15) : decoWidth_ + Lib.Random(60), speed = Lib.Random(3) + 1;
        return new DecorateObj
        {
            id = id,
            x = x,
            vx = isRight ? speed : -speed,
            y = Lib.Random(20, decoHeight_ - 170),
            vy = Lib.Random(3) - 1,
            frame = Lib.Random(10),
        };
    }

    /// <param name="init">The leaf begins anywhere in the picture, not only above it.</param>
    private DecorateObj GenerateObjLeaf(bool init) => new()
    {
        id = Lib.Random(3),
        x = Lib.Random(-decoWidth_, 2 * decoWidth_),
        y = init ? Lib.Random(0, decoHeight_) : -Lib.Random(60),
        frame = Lib.Random(10),
    };

    private DecorateObj GenerateObjHuman(bool init)
    {
        bool isRight = Lib.Random(2) == 1;
        int id = Random.Rand(0, 6), x = isRight ? -(Lib.Random(30) + 15) : decoWidth_ + Lib.Random(30) + 15, speed = Lib.Random(2) + 1;
        // At the start people may be anywhere across the width; later ones come in from the side,
        // walking inwards.
        if (init) x = Lib.Random(0, decoWidth_);
        return new DecorateObj
        {
            id = id,
            x = x,
            vx = isRight ? speed : -speed,
            y = decoHeight_ - PathTop + Lib.Random(PathTop - PathBottom),
            frame = Lib.Random(10)
        };
    }

    public void UpdateDecoObject()
    {
        (decoWidth_, decoHeight_) = (view_.GetGameWidth(), view_.GetGameHeight());
        UpdateBirds();
        UpdateLeaves();
        UpdatePeople();
        // Whoever is lower in the picture is nearer, so they're drawn later. The order of equals stays.
        Order(birds_);
        Order(leaf_);
        Order(humans_);
        if (leaf_.Count <= Leaves && Lib.Hits(25)) leaf_.Add(GenerateObjLeaf(false));
        if (birds_.Count <= Birds && Lib.Hits(5)) birds_.Add(GenerateObjBird());
        if (Data.jobData is { Length: > 0 } && humans_.Count <= People && Lib.Hits(3)) humans_.Add(GenerateObjHuman(false));
    }

    /// <summary>
    /// An insertion sort is stable, which List.Sort isn't: items at the same y would swap and
    /// flicker. The list is still nearly in order from the last update, so few swaps are needed.
    /// </summary>
    private static void Order(List<DecorateObj> list)
    {
        Span<DecorateObj> items = CollectionsMarshal.AsSpan(list);
        for (int i = 1; i < items.Length; i++)
            for (int j = i; j > 0 && items[j - 1].y > items[j].y; j--)
                (items[j - 1], items[j]) = (items[j], items[j - 1]);
    }

    /// <summary>
    /// Only x counts: a bird that drifts off above or below stays in the list until it has also
    /// left at a side.
    /// </summary>
    private bool IsGone(in DecorateObj item) => item.x < -Beyond || item.x > decoWidth_ + Beyond;

    private void UpdateBirds()
    {
        foreach (ref DecorateObj bird in CollectionsMarshal.AsSpan(birds_))
        {
            bird.x += bird.vx;
            bird.y += bird.vy;
            if (IsGone(bird) || ++bird.frame % 5 != 0 || !Lib.Hits(5)) continue;
            int speed = bird.vx + Lib.Random(3) - 1;
            // The clamp keeps the sign of vx, so a bird neither stops nor turns round. In the next
            // line a bird that climbs or sinks may only go on or level off, so it flies level
            // before it changes between the two.
            bird.vx = bird.vx > 0 ? Math.Clamp(speed, 1, 2) : bird.vx < 0 ? Math.Clamp(speed, -2, -1) : speed;
            bird.vy = bird.vy == 0 ? Lib.Random(3) - 1 : bird.vy > 0 ? Lib.Random(2) : Lib.Random(2) - 1;
        }
        birds_.RemoveAll(bird => IsGone(bird));
    }

    private void UpdateLeaves()
    {
        // The limit is drawn anew in each frame, so the wind changes at irregular times, and by
        // small steps between -3 and 3.
        if (++leafWindFrame_ > Lib.Random(60) + 20)
        {
            leafWindFrame_ = 0;
            leafWind_ = Math.Clamp(leafWind_ + Lib.Random(3) - 1, -3, 3);
        }
        int strength = Math.Abs(leafWind_);
        foreach (ref DecorateObj leaf in CollectionsMarshal.AsSpan(leaf_))
        {
            float angle = leaf.frame * LeafAngle;
            // At a strength of 3, dx sways between -5 and 5 and dy between 0 and 4. In a calm dx
            // stays within 2 either way and dy is 2.
            int dx = (int)(FastMath.Cos(angle) * (strength + 2)), dy = 2;
            if (leafWind_ != 0) dy -= (int)(FastMath.Sin(angle) * Math.Max(strength - 1, 0));
            leaf.y += dy;
            if (leaf.y % 5 == 0) leaf.y += Lib.Random(2);
            leaf.x += leafWind_ + dx;
            // In wind the count advances by a random amount, at least 1, so leaves that began
            // together get out of step.
            leaf.frame += leafWind_ != 0 ? Lib.Random(strength) + 1 : 1;
            (leaf.vx, leaf.vy) = (leafWind_ + dx, dy);
        }
        // Leaves are dropped only at the lower edge. One blown past a side stays, as the wind may
        // turn and bring it back.
        leaf_.RemoveAll(leaf => leaf.y > decoHeight_);
    }

    private void UpdatePeople()
    {
        foreach (ref DecorateObj human in CollectionsMarshal.AsSpan(humans_))
        {
            human.x += human.vx;
            if (human.frame % 20 == 0) human.vy = Lib.Random(20) switch { 0 => -1, 1 => 1, _ => 0 };
            // With a height of 240 this is 207 to 227. The clamp also brings people back to the
            // strip when the height has changed.
            human.y = Math.Clamp(human.y + human.vy, decoHeight_ - PathTop, decoHeight_ - PathBottom);
            human.frame++;
        }
        humans_.RemoveAll(human => IsGone(human));
    }

    public void DrawDecoObject(Graphics g, int type)
    {
        if (resTitle_ is not { } res) return;
        foreach (DecorateObj item in type switch { DECO_OBJ_TYPE_BIRD => birds_, DECO_OBJ_TYPE_LEAF => leaf_, _ => humans_ })
        {
            if (item.x < -Beyond || item.x > decoWidth_ + Beyond || item.y < -Beyond || item.y > decoHeight_ + Beyond) continue;
            if (type == DECO_OBJ_TYPE_HUMAN)
            {
                res.DrawSebImg(
                    g, item.x, item.y, item.vx >= 1 ? ResTitle.PersonRight : ResTitle.PersonLeft, item.frame, item.id + ImgPeople,
                    anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
                continue;
            }
            bool isBird = type == DECO_OBJ_TYPE_BIRD;
            // Birds that fly to the left are mirrored, and so are leaves that rise.
            if (isBird ? item.vx < 0 : item.vy < 0) g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
            // The frame of a leaf also drives its sway, so it's divided by 16 here: the picture
            // changes only once in 16 counts.
            res.DrawSebEx(g, item.x, item.y, isBird ? ResTitle.Birds : ResTitle.Leaves, isBird ? item.frame : item.frame / 16, 100, Graphics.ANCHOR_CENTER,
                item.id);
            // The flip mode stays set in g, and would mirror whatever is drawn next.
            g.SetFlipMode(Graphics.FLIP_NONE);
        }
    }

    // Offered, but not used by this game.

    public bool CheckViewArea(int x, int y, int corrX, int corrY) =>
        x >= -corrX && x <= view_.GetGameWidth() + corrX && y >= -corrY && y <= view_.GetGameHeight() + corrY;

    /// <summary>
    /// A y of height - 1 lies within the view, so only x decides. CheckViewAreaY does the same with
    /// x.
    /// </summary>
    public bool CheckViewAreaX(int x, int corrX) => CheckViewArea(x, view_.GetGameHeight() - 1, corrX, 0);

    public bool CheckViewAreaY(int y, int corrY) => CheckViewArea(view_.GetGameWidth() - 1, y, 0, corrY);
}
