using lumet.tarn.form;

namespace lumet.tarn.surface;

/// <summary>
/// Says whether a press counts, and whether it may pay (<see cref="MayPay"/>), for mouse, fingers, keys and gamepads alike. A press only counts on
/// something that has been at its place, with the same meaning, for a moment: the player must have seen it before deciding to press. So nobody answers,
/// buys or skips by accident what has only just appeared.
/// </summary>
public sealed partial class PressJudge
{
    /// <summary>So many updates pass until players react to what they see: until then they can't stop a press that they were about to make.</summary>
    public const int DecisionUpdates = 5;
    /// <summary>For so many updates something must have been seen before a press on it can spend or lose anything.</summary>
    public const int ReadingUpdates = 10;

    /// <summary>Presses at one place that follow one another within so many updates are one decision: the first.</summary>
    private const int SeriesUpdates = 7;
    /// <summary>For how many updates <see cref="HasJustRead"/> holds after a page was turned.</summary>
    private const int PaceUpdates = 22;
    /// <summary>A form that opens within so many updates after a press may be the answer to it. A later one comes unasked.</summary>
    private const int AnswerUpdates = 40;
    /// <summary>An area or a form that was gone for no more than so many updates, as after a payment, doesn't count as new when it's back.</summary>
    private const int FlickerUpdates = 3;
    private const int KeptUpdates = ReadingUpdates + FlickerUpdates + 1;
    /// <summary>A finger or mouse that moves by no more than this counts as resting.</summary>
    private const int ShakeDots = 12;
    /// <summary>If somebody on the map walks no further than this in an update, the player's hand can follow them, and a press on them counts.</summary>
    private const int WalkDots = 12;
    private const int EdgeDots = 4;

    private const int Never = int.MinValue / 2;

    private readonly record struct Place(SurfaceBase Surface, long Key, int Meaning, int X, int Y, int W, int H, bool IsGround)
    {
        public bool IsSame(in Place other) => Surface == other.Surface && Key == other.Key && Meaning == other.Meaning;

        public bool Contains(int x, int y, int edge) => x >= X - edge && y >= Y - edge && x < X + W + edge && y < Y + H + edge;
    }

    /// <summary>What could be touched in an update. The last one lies on top and takes the press.</summary>
    private sealed class Moment
    {
        public int Frame = Never, Count;
        public (FormBase? Form, int Face) Top;
        public Place[] Places = new Place[64];
    }

    private readonly Moment[] moments_ = [.. Enumerable.Range(0, KeptUpdates).Select(_ => new Moment())];
    private int latest_;
    private int pressed_ = Never, wentOn_ = Never;
    private (int X, int Y) pressedAt_;
    /// <summary>The form that was on top when the latest press began.</summary>
    private FormBase? pressedOn_;
    private FormBase? come_;
    private int cameAt_;
    private bool isUnasked_;
    /// <summary>When the focus frame of keys and gamepads last appeared somewhere by itself.</summary>
    private int frameCame_ = Never;

    /// <summary>
    /// Whether the latest press came before the player can have read what was pressed. Such a press spends nothing, nor do quick further presses at the same
    /// place.
    /// </summary>
    public bool IsHasty { get; private set; }

    /// <summary>Whether the latest press followed another so quickly, at one place, that both are one decision.</summary>
    public bool IsRepeat { get; private set; }

    /// <summary>Whether this point is away from where the latest press began: finger or mouse has moved.</summary>
    public bool IsDrag(int x, int y) => Math.Abs(x - pressedAt_.X) > ShakeDots || Math.Abs(y - pressedAt_.Y) > ShakeDots;

    private static int Now => IApplication.TotalFrames;

    private Moment Latest => moments_[latest_];

    private bool IsAsking => Latest.Top.Form is { IsAsking: true };

    /// <summary>Called once in each update, before its presses.</summary>
    /// <param name="areas">Sorted by priority, the highest last.</param>
    internal void Note(ReadOnlySpan<TouchComponent> areas)
    {
        if (moments_[latest_].Frame != Now) latest_ = (latest_ + 1) % KeptUpdates;
        Moment moment = moments_[latest_];
        FormBase? top = FormManagerBase.GetInstance()?.GetTopForm();
        (moment.Frame, moment.Top, moment.Count) = (Now, (top, top?.Face ?? 0), areas.Length);
        if (moment.Places.Length < areas.Length) moment.Places = new Place[2 * areas.Length];
        for (int i = 0; i < areas.Length; i++) moment.Places[i] = Describe(areas[i]);
        if (top is not { IsNew: true }) return;
        top.IsNew = false;
        (come_, cameAt_, isUnasked_) = (top, Now, top.IsUnasked || Now - pressed_ > AnswerUpdates);
    }

    private static Place Describe(TouchComponent area) => new(area.surface_!, area.GetKey(), area.surface_!.GetMeaning(area), area.x, area.y, area.width,
        area.height, area.surface_!.IsGround(area));

    /// <summary>Whether a press that begins on this area now counts.</summary>
    internal bool Counts(TouchComponent area, int x, int y)
    {
        Place place = Describe(area);
        bool isIn = area.surface_!.IsGameSurface();
        // A double click on a soft key leaves one menu, not also the one below it.
        bool hasStood = HasStood(place, x, y, isIn ? Pause : DecisionUpdates) && (isIn || !HasJustCome && !(IsSeries(x, y) && pressedOn_ != Latest.Top.Form));
        NoteHand(area.surface_.IsTouchedByKey, isIn, x, y);
        hasStood &= !IsByKey || Now - frameCame_ >= DecisionUpdates;
        return Judge(hasStood, hasStood && HasStood(place, x, y, ReadingUpdates), x, y, asks: isIn && IsAsking, isIn && FillsView(place));
    }

    /// <summary>Called when the focus frame of keys and gamepads appears somewhere by itself.</summary>
    public void NoteFrameComes() => frameCame_ = Now;

    /// <summary>Whether a key press counts for the form on top. Presses on touch areas are judged by <see cref="Counts"/>.</summary>
    internal bool CountsKey()
    {
        bool hasStood = HasBeen(IsOnTop, Pause);
        NoteHand(isByKey: true, isIn: true, pressedAt_.X, pressedAt_.Y);
        return Judge(hasStood, hasStood && HasBeen(IsOnTop, ReadingUpdates), pressedAt_.X, pressedAt_.Y, IsAsking, GoesOnAnywhere);
    }

    /// <summary>
    /// Whether the back key counts. It only leads back to what is known already, so it needn't wait long. Where any key turns the page, it's judged like
    /// the others.
    /// </summary>
    internal bool CountsBack() => GoesOnAnywhere ? CountsKey() : !HasJustCome;

    private bool IsOnTop(Moment moment) => moment.Top == Latest.Top;

    internal bool HasJustCome => come_ == Latest.Top.Form && Now - cameAt_ < Pause;

    /// <summary>
    /// For how many updates a screen must have been there before presses on it count. It's longer for a screen that comes by itself, as the player's hand may
    /// be on its way to something else.
    /// </summary>
    private int Pause => isUnasked_ && come_ == Latest.Top.Form && Now - cameAt_ <= ReadingUpdates ? ReadingUpdates : DecisionUpdates;

    private bool GoesOnAnywhere
    {
        get
        {
            for (int i = 0; i < Latest.Count; i++)
                if (FillsView(Latest.Places[i])) return true;
            return false;
        }
    }

    /// <param name="goesOn">Whether a press anywhere turns the page, so that it brings something that the player hasn't seen yet.</param>
    private bool Judge(bool hasStood, bool wasSeen, int x, int y, bool asks, bool goesOn)
    {
        IsRepeat = IsSeries(x, y);
        IsHasty = !wasSeen || IsRepeat && IsHasty;
        (pressed_, pressedAt_, pressedOn_) = (Now, (x, y), Latest.Top.Form);
        if (!hasStood || asks && IsHasty || goesOn && Now - wentOn_ < DecisionUpdates) return false;
        if (goesOn) wentOn_ = read_ = Now;
        return true;
    }

    private bool IsSeries(int x, int y) => Now - pressed_ <= SeriesUpdates && !IsDrag(x, y);

    private static bool FillsView(in Place place) => !place.IsGround && place.Surface.IsGameSurface()
        && place.X <= 0 && place.Y <= 0 && place.W >= place.Surface.GetGameWidth() && place.H >= place.Surface.GetGameHeight();

    private bool HasStood(Place place, int x, int y, int updates)
    {
        return HasBeen(IsThere, updates) || HasWalked(place, x, y, updates);

        bool IsThere(Moment moment)
        {
            if (place.Surface.IsGameSurface() && !IsOnTop(moment)) return false;
            for (int i = 0; i < moment.Count; i++)
                if (moment.Places[i].IsSame(place) && moment.Places[i].Contains(x, y, EdgeDots)) return true;
            return false;
        }
    }

    /// <summary>Whether a condition has held for so many updates. Gaps of up to <see cref="FlickerUpdates"/> updates don't count.</summary>
    private bool HasBeen(Predicate<Moment> isThere, int updates)
    {
        int seen = 0;
        bool hasBegun = false;
        foreach (Moment moment in moments_)
        {
            int age = Now - moment.Frame;
            if (age < 1 || age > updates + FlickerUpdates || !isThere(moment)) continue;
            if (age <= updates) seen++;
            hasBegun |= age >= updates;
        }
        return hasBegun && seen >= updates - FlickerUpdates;
    }

    /// <summary>
    /// Whether an area that moves with somebody on the map was there for so many updates and never jumped, so that the player could follow it. False if the
    /// player may have meant another area, which lay at the pressed point so many updates ago.
    /// </summary>
    private bool HasWalked(in Place place, int x, int y, int updates)
    {
        (int lastX, int lastY, int lastAge) = (place.X, place.Y, 0);
        for (int age = 1; age <= updates + FlickerUpdates; age++)
        {
            Moment moment = moments_[(latest_ + KeptUpdates - age) % KeptUpdates];
            if (Now - moment.Frame != age || !IsOnTop(moment) || FindNearest(moment, place, lastX, lastY) is not var (nextX, nextY)) continue;
            int room = WalkDots * (age - lastAge);
            if (age - lastAge > FlickerUpdates || Math.Abs(nextX - lastX) > room || Math.Abs(nextY - lastY) > room) return false;
            (lastX, lastY, lastAge) = (nextX, nextY, age);
            if (age >= updates) return FindUppermost(moment, place.Surface, x, y) is not { } was || was.IsSame(place);
        }
        return false;
    }

    private static (int X, int Y)? FindNearest(Moment moment, in Place place, int x, int y)
    {
        (int X, int Y)? nearest = null;
        int best = int.MaxValue;
        for (int i = 0; i < moment.Count; i++)
        {
            ref readonly Place other = ref moment.Places[i];
            int distance = Math.Abs(other.X - x) + Math.Abs(other.Y - y);
            if (other.IsSame(place) && distance < best) (best, nearest) = (distance, (other.X, other.Y));
        }
        return nearest;
    }

    private static Place? FindUppermost(Moment moment, SurfaceBase surface, int x, int y)
    {
        for (int i = moment.Count - 1; i >= 0; i--)
            if (moment.Places[i] is { IsGround: false } place && place.Surface == surface && place.Contains(x, y, 0)) return place;
        return null;
    }
}
