namespace ecs;

/// <summary>Where the signs over the map stand. They keep clear of one another, so that each can be seen and touched.</summary>
public sealed class MapSigns
{
    /// <summary>A sign's paper, without its shadow and its empty margins.</summary>
    public const int Width = 38, Height = 42;

    /// <summary>How many dots a sign may be moved away from its place. Farther away nobody would know what the sign belongs to.</summary>
    private const int Farthest = 44;

    /// <summary>How far apart, in dots, two signs of a kind must be: a nearer one would only repeat the other.</summary>
    private const int NeighbourDots = 110;

    private const int LookWidth = 70, LookHeight = 50;

    private readonly record struct Place(int Left, int Top, int Right, int Bottom, int Kind)
    {
        public bool Hits(Place other) => Left < other.Right && other.Left < Right && Top < other.Bottom && other.Top < Bottom;

        public Place Move(int x, int y) => this with { Left = Left + x, Right = Right + x, Top = Top + y, Bottom = Bottom + y };
    }

    private const int NoKind = -1;

    /// <summary>
    /// Places of signs that never move aside. As some of these signs are drawn after the others, their places are kept free in the next frame.
    /// </summary>
    private readonly List<Place> reserved_ = [];
    private readonly List<Place> taken_ = [];
    /// <summary>Places of plates with words: signs may lie over them, but no number.</summary>
    private readonly List<Place> plates_ = [];
    /// <summary>The sign of the place that the player has touched.</summary>
    private Place? chosen_;

    /// <summary>
    /// Whether a point of the view is where the player looks: near the mouse, or near the middle when no mouse is used. Signs that only tell something, such as
    /// the number over a store, are shown only there, as all of them would hide a full town.
    /// </summary>
    public static bool IsLookedAt(int x, int y)
    {
        GameForm map = AppData.GetInstance().frmGame;
        (int atX, int atY) = Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Mouse
            ? (map.MousePlace.X - map.camX_, map.MousePlace.Y - map.camY_) : (map.GetGameWidth() / 2, map.GetGameHeight() / 2);
        return Math.Abs(x - atX) < LookWidth && Math.Abs(y - atY) < LookHeight;
    }

    /// <summary>Begins a new frame.</summary>
    public void Begin()
    {
        taken_.Clear();
        taken_.AddRange(reserved_);
        reserved_.Clear();
        plates_.Clear();
        chosen_ = null;
    }

    /// <summary>Remembers the sign of the place that the player has touched, so that no other sign hides it.</summary>
    public void Choose(int x, int bottom, int width, int height) => chosen_ = Make(x, bottom, width, height, NoKind);

    /// <summary>Whether a sign would hide the one that the player has asked for.</summary>
    public bool HidesChosen(int x, int bottom) => chosen_ is { } chosen && chosen.Hits(Make(x, bottom, Width, Height, NoKind));

    /// <summary>Keeps a place free for a sign that can't move aside. The sign's middle is at x, its lower edge at bottom.</summary>
    public void Reserve(int x, int bottom, int width = Width, int height = Height) => reserved_.Add(Make(x, bottom, width, height, NoKind));

    /// <summary>Finds the nearest free place for a sign.</summary>
    /// <returns>How far it has to move; null when there's no room near it.</returns>
    public (int X, int Y)? Find(int x, int bottom, int width = Width, int height = Height, int kind = NoKind)
    {
        Place wish = Make(x, bottom, width, height, kind);
        (int X, int Y)? best = null;
        if (IsFree(wish)) best = (0, 0);
        else
            foreach (Place other in taken_)
                if (wish.Hits(other))
                    foreach ((int X, int Y) move in ((int, int)[])[(other.Left - wish.Right, 0), (other.Right - wish.Left, 0), (0, other.Top - wish.Bottom)])
                        if (Length(move) <= Farthest && (best == null || Length(move) < Length(best.Value)) && IsFree(wish.Move(move.X, move.Y)))
                            best = move;
        if (best is { } found) taken_.Add(wish.Move(found.X, found.Y));
        return best;
    }

    /// <summary>Takes a place for a small sign that goes along with somebody. False where another one stands: that one matters more.</summary>
    public bool Take(int x, int bottom, int width, int height)
    {
        if (!IsFree(x, bottom, width, height)) return false;
        taken_.Add(Make(x, bottom, width, height, NoKind));
        return true;
    }

    /// <summary>Whether a sign of this kind stands near already.</summary>
    public bool IsRepeated(int x, int bottom, int kind)
    {
        Place wish = Make(x, bottom, Width, Height, kind);
        return taken_.Exists(other => other.Kind == kind && Math.Abs(other.Left - wish.Left) + 2 * Math.Abs(other.Bottom - wish.Bottom) < NeighbourDots);
    }

    /// <summary>Whether a sign hides this point, so that nothing can be written there.</summary>
    public bool Covers(int x, int y) => !IsFree(Make(x, y, 2, 2, NoKind));

    /// <summary>Keeps the numbers of the stores away from a plate with words, given by its middle and its lower edge.</summary>
    public void AddPlate(int x, int bottom, int width, int height) => plates_.Add(Make(x, bottom, width, height, NoKind));

    /// <summary>Whether a sign or a plate with words covers this place, so that no number can be written here.</summary>
    public bool HidesNumber(int x, int top, int width, int height) =>
        !IsFree(x, top + height, width, height) || plates_.Exists(Make(x, top + height, width, height, NoKind).Hits);

    /// <summary>Whether something of this size, given by its middle and its lower edge, would lie in no sign.</summary>
    public bool IsFree(int x, int bottom, int width, int height) => IsFree(Make(x, bottom, width, height, NoKind));

    private bool IsFree(Place place) => !taken_.Exists(place.Hits);

    private static int Length((int X, int Y) move) => Math.Abs(move.X) + Math.Abs(move.Y);

    /// <summary>Turns dots of the view into dots of the map, which stay the same when the view moves.</summary>
    private static Place Make(int x, int bottom, int width, int height, int kind)
    {
        GameForm map = AppData.GetInstance().frmGame;
        (int left, int foot) = (x + map.camX_ - width / 2, bottom + map.camY_);
        return new Place(left, foot - height, left + width, foot, kind);
    }
}
