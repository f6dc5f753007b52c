namespace ecs;

/// <summary>What residents say and think, in a balloon above their heads.</summary>
[NotSerialized]
public sealed class FukidashiSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    private const int NoLimit = -1;
    /// <summary>Long enough to be read.</summary>
    private const int SpeechFrames = 45;
    /// <summary>How many frames a balloon takes to appear, and as many to vanish.</summary>
    private const int FadeFrames = 4;
    /// <summary>Nobody would read more balloons at the same time.</summary>
    private const int MostInView = 3;
    private const int FontSize = 9, BalloonBorder = 8, BalloonHeight = 16;

    private static readonly Balloon balloon_ = new("", Balloon.COLOR_BLUE);

    private readonly Subset subset_ = world.GetSubSet(ComponentType.Fukidashi);
    private readonly HashSet<Entity> existsEntities_ = [];
    private readonly List<Entity> removeEntities_ = [];
    /// <summary>Where balloons have been drawn in this frame.</summary>
    private readonly List<(int X, int Y, int Width)> drawn_ = [];
    /// <summary>
    /// The ids of the balloons drawn in the last frame, and of those in this one. Balloons that were there already are placed first: new ones only get the
    /// room that's left.
    /// </summary>
    private HashSet<long> speaking_ = [], next_ = [];

    /// <summary>Lets somebody say a sentence that fits the flag.</summary>
    public static void Say(Entity e, BalloonFlags flag) => e.world.CreateFukidashi(e, FukidashiComponent.TYPE_HUMAN, flag, SpeechFrames);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        removeEntities_.Clear();
        existsEntities_.Clear();
        foreach (Entity e in subset_)
        {
            FukidashiComponent balloon = e.fukidashi;
            if (balloon.parent.IsNullOrDestroyed())
            {
                removeEntities_.Add(e);
                continue;
            }
            balloon.frame++;
            if (balloon.frameMax != NoLimit && balloon.frame > balloon.frameMax) removeEntities_.Add(e);
            updateDispInfo(e);
        }
        // Nobody has more than one balloon: the newest one stays.
        for (int i = subset_.count - 1; i >= 0; i--)
            if (subset_.Span[i] is var e && e.fukidashi.parent is { } parent && !existsEntities_.Add(parent))
                removeEntities_.Add(e);
        foreach (Entity e in removeEntities_)
            if (!e.isDestroyed) e.Destroy();
    }

    /// <summary>Puts a balloon where its owner is.</summary>
    public static void updateDispInfo(Entity e)
    {
        FukidashiComponent balloon = e.fukidashi;
        if (balloon.parent.IsNullOrDestroyed()) return;
        PositionComponent p = balloon.parent.position;
        (e.position.x, e.position.y, e.position.z) = ((int)p.x + balloon.offX, (int)p.y + balloon.offY, (int)p.z + balloon.offZ);
        if (e.hasCell && balloon.parent.hasCell) (e.cell.xi, e.cell.yi) = (balloon.parent.cell.xi, balloon.parent.cell.yi);
    }

    public bool NeedsDrawDynamic() => enabled_;

    public DrawTurn Turn => DrawTurn.First;

    internal int CountInView => speaking_.Count;

    public void DrawDynamic(Graphics g)
    {
        if (!apdat_.IsDrawingHumanBalloon()) return;
        drawn_.Clear();
        next_.Clear();
        DrawBalloons(g, ofSpeaking: true);
        DrawBalloons(g, ofSpeaking: false);
        (speaking_, next_) = (next_, speaking_);
    }

    private void DrawBalloons(Graphics g, bool ofSpeaking)
    {
        foreach (Entity e in subset_)
        {
            FukidashiComponent balloon = e.fukidashi;
            if (balloon.type != FukidashiComponent.TYPE_HUMAN || speaking_.Contains(e.id) != ofSpeaking) continue;
            // A balloon that could only be shown late isn't shown at all: nobody shall see only the end of what was said.
            if (!ofSpeaking && (balloon.frame > FadeFrames || drawn_.Count >= MostInView)) continue;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            string text = Data.balloonData[balloon.dataId].text;
            if (!apdat_.IsInOffscreen(pos.x - 50, pos.y - 50, 100, 50) || !TakeRoom(g, pos, text)) continue;
            next_.Add(e.id);
            balloon_.Opacity = Math.Clamp(Math.Min(balloon.frame, balloon.frameMax - balloon.frame) + 1, 1, FadeFrames) * 255 / FadeFrames;
            DrawFukidashi(g, pos.x, pos.y, text, Graphics.GetColorOfRGB(50, 150, 240), FontSize);
            balloon_.Opacity = 255;
        }
    }

    /// <summary>
    /// Takes the room for a balloon; false if another balloon or a sign is there. Their texts would mix, as all texts are drawn above all pictures.
    /// </summary>
    private bool TakeRoom(Graphics g, Pos pos, string text)
    {
        g.PushFont(FontSize);
        int width = g.StringWidth(text) + BalloonBorder;
        g.PopFont();
        foreach ((int x, int y, int otherWidth) in drawn_)
            if (Math.Abs(x - pos.x) < (width + otherWidth) / 2 && Math.Abs(y - pos.y) < BalloonHeight) return false;
        if (world_.GetSystem<FacilitySystem>()?.Signs.IsFree(pos.x, pos.y, width, BalloonHeight) == false) return false;
        drawn_.Add((pos.x, pos.y, width));
        return true;
    }

    public static void DrawFukidashi(Graphics g, int x, int y, string text, int textColor, int fontSize)
    {
        balloon_.SetSpace(0, 0, 0, 0);
        (balloon_.FontSize, balloon_.Text, balloon_.TextColor) = (fontSize, text, textColor);
        balloon_.Draw(g, x, y);
    }
}
