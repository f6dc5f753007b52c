namespace form;

/// <summary>
/// The people dance on the square, because the whole island is awake or a town has reached the highest rank. If the player closes the game during the feast for
/// the island, that feast comes again.
/// </summary>
/// <param name="town">The town that has the highest rank; null for the feast when the whole island is awake.</param>
[Menu(SubForm.TYPE_WORLD_DOMINATION, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed partial class WorldDomination(Entity? town = null) : SubForm
{
    private const int DancersInterval = 48;
    /// <summary>How far down the dancers' feet are in the back row, and how many dots further down in the front row.</summary>
    private const int FirstRow = 203, RowStep = 42;
    /// <summary>How many updates pass before a sign tells that the scene waits for a touch.</summary>
    private const int ReadingUpdates = 100;

    private readonly Entity? town_ = town;
    private List<Entity> fromRight_ = [];
    private List<Entity> fromLeft_ = [];
    private readonly List<EventResident> dancers_ = [];

    /// <summary>Somebody who crosses the square while dancing around a partner.</summary>
    private sealed class EventResident(Entity resident, float x, float speed)
    {
        public readonly Entity Resident = resident;
        public readonly float Vx = speed;
        public float X = x, Y, OffsetX, OffsetY;
        public int Dir, Frame;

        /// <summary>Those who come from the left dance in front.</summary>
        public bool IsInFront => Vx > 0;
        public float Feet => FirstRow + (IsInFront ? RowStep : 0) + Y + OffsetY;
    }

    private int nextFromRight_, nextFromLeft_;

    /// <summary>How many dots lie between each edge of the screen and the area in which menus are laid out. The dancers cross them, too.</summary>
    private int Beside => (GetGameWidth() - AreaSize) / 2;

    private int RightEdge => 216 + Beside;
    private int LeftEdge => -36 - Beside;

    /// <summary>How many dots the square is moved down, to make room for the ribbon above it.</summary>
    private int LowerDots => (GetGameHeight() - AreaSize) / 4;

    /// <summary>The first tap shows the score, later ones ask to leave.</summary>
    private bool isScoreDue_;

    protected override void OnInit()
    {
        Entity[] people = [.. RealmSystem.GetResidents(world_, includeFriend: false).Where(resident => !IsRuler(resident))];
        (fromRight_, fromLeft_) = ([.. people[..(people.Length / 2)]], [.. people[(people.Length / 2)..]]);
        isScoreDue_ = true;
        figures_ = CountRealm();
        InitPaperStorm(null);
        // Dancers come in from both sides. They take their first steps before anybody sees them, so that the feast begins with dancers all over the square.
        for (; loopCounter_ < GetGameWidth(); loopCounter_++) MoveDancers();
        loopCounter_ = 0;
        apdat_.PlayBgm(Sounds.JingleFanfareUshiro);
    }

    protected override void OnUpdate()
    {
        MoveDancers();
        ChooseSpeaker();
        UpdatePaperStorm(true);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (isScoreDue_)
        {
            isScoreDue_ = false;
            Entity best = town_.IsAlive() ? town_ : Towns.towns.MaxBy(town => Param.GetValue(town, Param.Rank))!;
            apdat_.Push(CreateHighscore(TownSystem.CalcHighscoreValues(world_, best)));
        }
        else
            apdat_.Push(MakeDialog(LT("王国へ戻りますか?"), LT("いいえ\tはい"), method: result =>
            {
                if (result == Yes) SaveAndPop();
            }));
    }

    protected override void OnFinish()
    {
        if (town_ == null && apdat_.save_ is { ints: { } ints }) ints[AppData.SAVEI_ENDING] = 0;
    }

    private void MoveDancers()
    {
        if (loopCounter_ % DancersInterval == 0) AddDancers(fromRight_, ref nextFromRight_, RightEdge, speed: -1);
        else if (loopCounter_ % DancersInterval == DancersInterval / 2) AddDancers(fromLeft_, ref nextFromLeft_, LeftEdge - 36, 1);
        for (int i = 0; i < dancers_.Count; i++) Dance(dancers_[i], i);
        dancers_.RemoveAll(dancer => dancer.Vx < 0 ? dancer.X + dancer.Vx < LeftEdge : dancer.X + dancer.Vx > RightEdge);
    }

    private void AddDancers(List<Entity> people, ref int next, float x, float speed)
    {
        for (int i = 0; i < 2 && people.Count > 0; i++)
        {
            dancers_.Add(new EventResident(people[next % people.Count], x, speed));
            next = (next + 1) % people.Count;
        }
    }

    private void Dance(EventResident dancer, int index)
    {
        int turn = (180 * (index % 2) + 10 * loopCounter_) % 360;
        double angle = turn * Math.PI / 180;
        dancer.X += dancer.Vx;
        dancer.Y = (float)(5 * Math.Sin(5 * dancer.Frame * Math.PI / 180));
        (dancer.OffsetX, dancer.OffsetY) = ((float)(8 * Math.Cos(angle)), (float)(2 * Math.Sin(angle)));
        dancer.Dir = (turn / 90 + 3) % 4;
        dancer.Frame++;
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 240, 240);
        Lib.AddOriginY(g, LowerDots + Graph.Easing(15, 0, 5, loopCounter_, 80));
        PushFade(g, Graph.Easing(0, 255, 5, loopCounter_, 80));
        DrawAroundSquare(g, 40, AreaSize);
        apdat_.resEvent.DrawSebAcross(g, (AreaSize - StartRealm.SquareWidth) / 2, 0, ResEvent.EndingSquare);
        if (RealmSystem.GetKing(world_) is { isDestroyed: false } king)
        {
            int frames = Math.Max(apdat_.GetResourceManager(AppData.RSRES_CHARA)!.GetMaxFrame(ResChara.BusyHands), 1);
            DrawHuman(g, king, 119, 165, 0, ResChara.BusyHands, Direction.RIGHT + loopCounter_ / frames % 2, loopCounter_);
        }
        foreach ((int id, int x, int y) in (ReadOnlySpan<(int, int, int)>)[(10, 77, 190), (11, 57, 191), (15, 37, 192)]) DrawEventChara(g, x, y, id);
        foreach ((int id, int x, int y) in (ReadOnlySpan<(int, int, int)>)[(8, 163, 190), (14, 183, 191), (9, 203, 192)])
            DrawEventChara(g, x, y, id, flipHorizontal: true);
        foreach (EventResident dancer in dancers_.OrderBy(dancer => dancer.Feet))
            DrawHuman(g, dancer.Resident, (int)(dancer.X + 32 + dancer.OffsetX), (int)dancer.Feet, 0, ResChara.Dance, dancer.Dir, dancer.Frame);
        DrawPaperStorm(g, origin: false);
        DrawSpeaker(g);
        DrawRibbon(g);
        if (isScoreDue_ && loopCounter_ > ReadingUpdates) DrawNextMarker(g, 116, GetGameHeight() - (int)g.GetOriginY() - 12);
        g.PopRenderMode();
        AddScreenTouch(g);
    }
}
