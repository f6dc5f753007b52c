using resource;
using BossConquest = model.conquest.BossConquest;

namespace ecs;

// What the sheep says, and where. Her words lie below her, as the town grows behind the hall, and keep their size at any zoom.
public sealed partial class TutorialSystem
{
    private const int MaxTextWidth = 158, MaxTextHeight = 64;
    private const int PadX = 7, PadY = 6, CloseSize = 12;
    /// <summary>What panels and buttons take of the screen.</summary>
    private const int PanelHeight = 66, ButtonsWidth = 36, ShortcutsHeight = 38;
    private const int ComfortFrames = 600, ComfortPause = 12000, Quiet = 6000;
    private const int AsideStep = 6, AsideFrames = 40, SightsMax = 50, SignMargin = 40, SheepMargin = 4, PeekX = 20, PeekFrames = 30;
    private const int SheepHeight = 30, NearWords = 22, FarWords = 30, TailReach = 8;
    private const int AdviceId = 0xFFFF;
    /// <summary>The step in which the first resident is called.</summary>
    private const int FirstCall = 1;
    /// <summary>In cells.</summary>
    private const int Companions = 12;

    private readonly record struct Speech(string Text, int Id, bool CanClose);

    /// <summary>What she says when no step waits, or when its words have had their time.</summary>
    private string? advice_;
    private MapChipData? advisedChip_;
    private ResearchData? advisedStudy_;
    /// <summary>The cell with the sign that she speaks of.</summary>
    private (int Xi, int Yi)? advisedPlace_;
    private int? advisedSign_;
    private string shownText_ = "";
    private bool isShort_;
    /// <summary>For how long new advice stays short.</summary>
    private int quietFrames_;
    /// <summary>A touch on a step's short reminder brings its full words back.</summary>
    private bool isExplainedAgain_;
    /// <summary>The step whose words the player has closed. A touch brings them back.</summary>
    private TutorialData? closedStep_;
    /// <summary>For how long she speaks of somebody who fell.</summary>
    private int comfortFrames_;
    private string hurtName_ = "";
    private bool wasAlone_;
    /// <summary>Somebody falls often, and her next wish matters more.</summary>
    private int nextComfort_;
    /// <summary>What the step asks for is placed, and waits for its builders.</summary>
    private bool isBeingBuilt_;
    /// <summary>How far her words are from where they'd be.</summary>
    private (int X, int Y) aside_;
    private int asideFrames_, asideZoom_;
    private int hiddenFrames_;
    private bool peeks_;
    /// <summary>In dots of the screen.</summary>
    private readonly List<(int X, int Y, int Width, int Height)> sights_ = [];

    /// <summary>The step of which she speaks. Where the only plot has been cleared again, that's an earlier one.</summary>
    private TutorialData? SpokenStep
    {
        get
        {
            if (isUrgent_ || IsPutOff && advice_ != null) return null;
            TutorialData? step = runningTutorial_;
            if (step?.endTermScript is not [[(int)Script.Type.HomeownerNum or (int)Script.Type.HouseBuildNum, ..], ..]) return step;
            while (step.id > 0 && !apdat_.CheckTerm(step.startTermScript, allowNoTerm: true)) step = Data.tutorialData[step.id - 1];
            return step;
        }
    }

    /// <summary>What she wants to have built.</summary>
    public MapChipData? wantedChip => SpokenStep?.endTermScript is not [[var type, var id, ..], ..] ? advisedChip_ : (Script.Type)type switch
    {
        Script.Type.TownsNum => MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL),
        Script.Type.LandsNum => FindPlot(),
        Script.Type.Build => Data.mapChipData[id],
        Script.Type.ResearchCount => HasBuilt(MapChipData.CATEGORY_LAB) ? null : MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAB),
        Script.Type.TotalVisitorNum => MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD),
        _ => null,
    };

    /// <summary>Whom she wants to have called: nobody here can do what the step asks for.</summary>
    public JobData? wantedJob =>
        runningTutorial_?.endTermScript is [[(int)Script.Type.ResearchCount, ..], ..]
            && !Array.Exists(RealmSystem.GetResidents(world_, includeFriend: false).ToArray(), CanStudy)
        ? Array.Find(Data.jobData,
        job => job is { isFound: true, recruitChancesNum: > 0 }
            && Array.Exists(job.skills, id => id >= 0 && Data.skillData[id].type == SkillData.TYPE_RESEARCH))
        : null;

    private static bool CanStudy(Entity human) => human.hasSkill && human.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH);

    /// <summary>The first that is left, as the last of a kind may be used up.</summary>
    internal static MapChipData? FindPlot()
    {
        MapChipData[] plots = Array.FindAll(
            Data.mapChipData, chip => chip is { isFound: true, type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND });
        return Array.Find(plots, plot => plot.facilityData.hasStock) ?? plots.FirstOrDefault();
    }

    private bool HasBuilt(int category)
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility))
            if (facility.hasMapChip && facility.mapChip.data.category == category) return true;
        return false;
    }

    private bool IsSpeaking => runningTutorial_ != null || comfortFrames_ > 0 || advice_ != null;

    private Speech GetSpeech()
    {
        if (comfortFrames_ > 0) return new(Language.LT(wasAlone_ ? "<0> fell.<br>Train, or go two by two."
            : "<0> fell.<br>Food and better gear help.", hurtName_), AdviceId, CanClose: false);
        if (isUrgent_ && advice_ != null) return new(isShort_ ? "..." : advice_, AdviceId, CanClose: false);
        if (isBeingBuilt_) return new(Language.LT(apdat_.IsNight() ? "That's the place! Builders<br>come when they're awake."
            : "That's the place! The<br>builders see to it."), AdviceId, CanClose: false);
        if (runningTutorial_ is { endTermScript: [[(int)Script.Type.Rank, ..], ..] } && GetGrowingHallText() is { } growing)
            return new(growing, AdviceId, CanClose: false);
        if (runningTutorial_ is { endTermScript: [[(int)Script.Type.ResearchCount, ..], ..] })
        {
            ResearchSystem studies = world_.GetSystem<ResearchSystem>();
            if (studies.GetRunningResearchCount() > 0)
                return new(Language.LT("The study is under way.<br>Look around until it's done."), AdviceId, CanClose: false);
            if (studies.researches.FirstOrDefault(study => ResearchSystem.FindLacks(study).Any()) is { } waiting)
                return new(waiting.data.name + ":<br>" + Language.LT("<0>が不足しています", ListMaterials(ResearchSystem.FindLacks(waiting))), AdviceId,
                    CanClose: false);
        }
        if (advice_ == null && SpokenStep is { } step)
            return IsClosed ? new("...", step.id, CanClose: false)
                : new(Language.LT(step.isFirstTouch || isExplainedAgain_ ? step.firstExplain : step.everyExplain) + GetProgress(step) + GetWayToButtons(),
                step.id, CanClose: !step.isFirstTouch);
        return new(isShort_ ? "..." : advice_ ?? "", AdviceId, CanClose: !isShort_);
    }

    /// <summary>On the map.</summary>
    internal (int X, int Y) Foot => (Coordinate.TopViewToIsometricX(hitujiX, hitujiZ), Coordinate.TopViewToIsometricY(hitujiX, hitujiZ));

    /// <summary>A touch on her is one on her words. From afar she's small, and a touch beside her will do.</summary>
    internal bool HearsTouch(Vector2D<int> touch)
    {
        if (!IsSpeaking || !(looksOverWords_ ? IsOnPeeking(touch) : IsOnHer(touch))) return false;
        TouchWords(GetSpeech().Id);
        return true;
    }

    private bool IsOnPeeking(Vector2D<int> touch)
    {
        (int x, int y) = apdat_.frmGame.ToView(touch.x, touch.y);
        return LumetMath.CheckHitPointRect(x, y, peek_.X - 12, peek_.Y - 28, 24, 30);
    }

    private bool IsOnHer(Vector2D<int> touch)
    {
        (int x, int y) = Foot;
        int margin = Math.Max(100 * SheepMargin / apdat_.frmGame.scale_ - SheepMargin, 0);
        if (!LumetMath.CheckHitPointRect(touch.x, touch.y, x - 12 - margin, y - 28 - margin, 24 + 2 * margin, 32 + 2 * margin)) return false;
        // Whoever stands beside her is meant only where they are nearer.
        return world_.GetSystem<CursorRenderSystem>().Touched is not { } person || AppData.ToScreenPos(person, offsetsByCamera: false) is var feet
            && GetDistance(feet.x, feet.y) > GetDistance(x, y);

        int GetDistance(int footX, int footY) => (footX - touch.x) * (footX - touch.x) + (footY - 15 - touch.y) * (footY - 15 - touch.y);
    }

    private void TouchWords(int id)
    {
        if (id == AdviceId) TouchAdvice();
        else if (IsClosed) (closedStep_, isExplainedAgain_) = (null, true);
        else TouchStep(Data.tutorialData[id]);
    }

    private void TouchAdvice()
    {
        if (comfortFrames_ > 0) comfortFrames_ = 0;
        else if (isShort_) (isShort_, quietFrames_) = (false, 0);
        else if (ShowAdvisedPlace() || OpenAdvisedMenu()) return;
        else if (suggested_ != null) PassOver();
        else isShort_ = true;
    }

    /// <summary>Who closes her words doesn't want the next ones at once. They come as three dots.</summary>
    private void BeQuiet()
    {
        if (GetSpeech().Id == AdviceId) isShort_ = true;
        else closedStep_ = runningTutorial_;
        quietFrames_ = Quiet;
    }

    private bool IsClosed => closedStep_ != null && closedStep_ == runningTutorial_;

    /// <summary>Whoever leaves a step closed for long wants to hear of something else.</summary>
    private bool IsPutOff => IsClosed && quietFrames_ == 0;

    /// <summary>Without a mouse the first button is a riddle, and so is the first sign. On a gamepad the heads and the draws have no button
    /// of their own, either.</summary>
    private bool TellsWay => GameView.IsPlayedWithKeys && SpokenStep is { } step
        && (step.id == FirstCall || IsPad && IsDraw(step)
            || WantedMenu != null && (step.id < FirstCall || IsPad && step.endTermScript is [[(int)Script.Type.DispatchCount, ..], ..]));

    private static bool IsDraw(TutorialData step) => step.endTermScript is [[(int)Script.Type.Item, ..], ..];

    private static bool IsPad => canvas_.GetCurrentInputDevice() == Canvas.InputDevices.Joystick;

    /// <summary>Whether she has said that a key leads to a button.</summary>
    internal bool HasToldWayTo(long button) => TellsWay && GetSpeech().Id == SpokenStep!.id && (SpokenStep.id == FirstCall
        ? button >> 32 == GameView.ID_BUTTON && (int)button >> 16 == ButtonIds.AddResident
        : button == TouchComponent.GetKey(GameView.ID_BUTTON, IsDraw(SpokenStep) ? GachaSystem.ButtonValue : GameView.VALUE_MENU_BUTTON | WantedMenu!.Value));

    /// <summary>The kind of sign on the map that she speaks of: its touch value, or the upper half of it.</summary>
    internal int? WantedSign => advice_ != null ? advisedSign_ : SpokenStep?.endTermScript is not [[var type, ..], ..] ? null : (Script.Type)type switch
    {
        Script.Type.HomeownerNum => GameView.VALUE_LAND_GIVE,
        Script.Type.HouseBuildNum => GameView.VALUE_LAND_PLACE_ENTRANCE,
        Script.Type.Rank => ButtonIds.RankTownUp << 16,
        Script.Type.BossBattleSortieCount => ButtonIds.Boss,
        Script.Type.DungeonSortieCount => ButtonIds.Conquest,
        _ => null,
    };

    private string GetWayToButtons()
    {
        if (!TellsWay) return "";
        return "<br>" + Language.LT(!IsPad ? "Tab leads there, Return opens it."
            : WantedMenu is { } menu ? ButtonKeys.TellTrigger(menu) : "Push the right stick sideways,<br>then press A.");
    }

    /// <summary>How far the player is, where a step asks for several of a kind.</summary>
    private static string GetProgress(TutorialData step) =>
        step.endTermScript is [[(int)Script.Type.CloudRemovedNum, > 1 and var goal, ..], ..]
            ? " " + Language.LT("(<0> of <1>)", Math.Min(apdat_.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM], goal) + "\t" + goal) : "";

    private bool IsBeingBuilt()
    {
        bool isDoor = SpokenStep?.endTermScript is [[(int)Script.Type.HouseBuildNum, ..], ..];
        MapChipData? wanted = wantedChip;
        foreach (ConstructionComponent site in world_.GetSubSet(ComponentType.Construction).Components<ConstructionComponent>())
            if (isDoor ? BaseWallSystem.IsEntrance(Data.mapChipData[site.mapChipDataId]) : site.mapChipDataId == wanted?.id) return true;
        return false;
    }

    private static bool IsOutWith(Entity e, Entity other) =>
        other is { hasHuman: true, hasCell: true } && other.human.Check(ecs.HumanComponent.FLAG_DISPATCH | ecs.HumanComponent.FLAG_CONQUEST)
        && CellUtil.MeasureManhattanDistance(e.cell.xi, e.cell.yi, other.cell.xi, other.cell.yi) <= Companions;

    private void OnWound(Entity e)
    {
        if (!e.hasHuman || apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] > AdvisedRanks || frames_ < nextComfort_) return;
        nextComfort_ = frames_ + ComfortPause;
        hurtName_ = e.human.name;
        wasAlone_ = !RealmSystem.GetResidents(world_, includeFriend: false).Any(other => other != e && IsOutWith(e, other));
        comfortFrames_ = ComfortFrames;
    }

    private bool ShowAdvisedPlace()
    {
        if (advisedPlace_ is not var (xi, yi)) return false;
        bool isPointedOut = opened_ != shownText_ && world_.GetSystem<FacilitySystem>().PointOut(xi, yi);
        if (isPointedOut) opened_ = shownText_;
        return ShowPlace(xi, yi) || isPointedOut;
    }

    /// <summary>Where the sign is that a step speaks of: over a hall, a cave or a landlord.</summary>
    private (int Xi, int Yi)? FindSign(TutorialData step)
    {
        if (step.endTermScript is not [[var type, ..], ..]) return null;
        if (type == (int)Script.Type.HomeownerNum) return FindPlotWith(Land.FLAG_GIVE);
        return FindSignedCell((Script.Type)type) is { } cell ? (cell.xi, cell.yi) : null;
    }

    private CellComponent? FindSignedCell(Script.Type type) => type switch
    {
        Script.Type.Rank => GetFullTowns().FirstOrDefault()?.town.townhall.cell,
        Script.Type.DungeonSortieCount => world_.GetSystem<EnemyBaseSystem>().EnumerateDungeons(includePelzo: false)
            .FirstOrDefault(e => e is { isDestroyed: false, mapChip.data.category: MapChipData.CATEGORY_DUNGEON })?.cell,
        Script.Type.BossBattleSortieCount => world_.GetSystem<BossConquestSystem>().conquests
            .FirstOrDefault(conquest => conquest.state == (int)BossConquest.State.Found)?.boss?.cell,
        _ => null,
    };

    /// <summary>What she speaks of lies outside the picture: her words lead there.</summary>
    /// <param name="touchable">Also where it's in the picture, but hidden or at its edge.</param>
    internal bool IsPlaceAway(bool touchable)
    {
        if (comfortFrames_ > 0 || isBeingBuilt_ && !isUrgent_) return false;
        if ((advice_ != null ? advisedPlace_ : SpokenStep is { } spoken ? FindSign(spoken) : null) is var (xi, yi)) return !IsSeen(xi, yi);
        return advice_ == null && SpokenStep?.everyTouchScript is [[(int)Script.Type.CameraMoveFacility, var id, ..], ..]
            && !world_.GetSystem<FacilitySystem>().GetFacilityList().Any(e => e.facility.data.id == id && IsSeen(e.cell.xi, e.cell.yi));

        bool IsSeen(int xi, int yi) => touchable ? CanBeTouched(xi, yi) : ToView(xi, yi) is var (x, y)
            && x >= 0 && x <= view_.GetGameWidth() && y >= 0 && y <= view_.GetGameHeight() + SignMargin;
    }

    private (int X, int Y) ToView(int xi, int yi)
    {
        Pos pos = AppData.ToScreenPos(world_, xi, yi, Map.stepX, Map.stepZ);
        return (pos.x * apdat_.frmGame.scale_ / 100, pos.y * apdat_.frmGame.scale_ / 100);
    }

    private bool CanBeTouched(int xi, int yi) => ToView(xi, yi) is var (x, y)
        && x >= SignMargin && x <= view_.GetGameWidth() - ButtonsWidth - SignMargin
        && y >= PanelHeight + SignMargin && y <= view_.GetGameHeight() - ShortcutsHeight - SignMargin;

    /// <summary>Flies to the sign that she speaks of, unless it can be seen and touched.</summary>
    private bool ShowPlace(int xi, int yi)
    {
        if (CanBeTouched(xi, yi)) return false;
        TownSystem towns = world_.GetSystem<TownSystem>();
        towns.SetCurrentTown(towns.SearchTown(xi, yi));
        world_.GetSystem<CameraScrollSystem>().StartScrollCamera(xi, yi);
        return true;
    }

    /// <summary>Opens the menu that she speaks of. Who comes back without having followed her may pass it over.</summary>
    private bool OpenAdvisedMenu()
    {
        if (suggested_ == null && advisedChip_ == null && advisedStudy_ == null || opened_ == shownText_) return false;
        SubForm? menu = advisedChip_ != null ? new Build() : advisedStudy_ != null ? new ResearchSelect(wanted: advisedStudy_)
            : suggested_ == Jobs && advisedPlace_ == null ? SubForm.CreateGachaTypeSelect()
            : suggested_ is Home or Survey ? SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true)
            : suggested_ == Chats && FindShyLover() is { } lover ? SubForm.CreateSkillSlot(lover, [lover])
            : suggested_ == Limits && FindWhoCanAwaken() is { } expert ? SubForm.CreateResidentGrow(expert, [expert], cacheTry: false) : null;
        if (menu == null) return false;
        opened_ = shownText_;
        apdat_.Push(menu);
        return true;
    }

    /// <summary>The words that have opened a menu already, or shown a building.</summary>
    private string? opened_;

    /// <summary>Lays the words out anew when they change, and lets them appear one by one.</summary>
    private void UpdateText()
    {
        if (!IsSpeaking) return;
        string text = GetSpeech().Text;
        if (text != shownText_)
        {
            bool isSaid = WithoutFigures(text).SequenceEqual(WithoutFigures(shownText_));
            shownText_ = text;
            textLayout_ = new TextLayout(autoScale: true, localizeFontEnable: true);
            textLayout_.SetAnchor(Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
            textLayout_.SetColor(AppData.ColorBlack);
            textLayout_.SetFontSize(10);
            // Kanji fill their line up to its edges.
            if (!Language.IsWakachiStyle()) textLayout_.SetLineSpace(2);
            textLayout_.SetSize(MaxTextWidth, MaxTextHeight);
            textLayout_.SetText(text);
            // She counts on without beginning anew.
            if (isSaid) textLayout_.Flush();
        }
        textLayout_.Frame();

        static IEnumerable<char> WithoutFigures(string text) => text.Where(letter => !char.IsDigit(letter));
    }

    /// <summary>Her words, once she has come to their end.</summary>
    internal string SaidWords => textLayout_.IsEnd() ? shownText_ : "";

    private (int X, int Y, int Width, int Height) wordsPlace_;

    /// <summary>Where her words lie in the view, while they're seen.</summary>
    internal (int X, int Y, int Width, int Height)? WordsPlace => NeedsDraw() && IsSpeaking ? wordsPlace_ : null;

    private void DrawBalloon(Graphics g)
    {
        Speech speech = GetSpeech();
        if (speech.Text != shownText_) return;
        int width = textLayout_.GetTextWidth() + 2 * PadX + (speech.CanClose ? CloseSize + 2 : 0), height = textLayout_.GetHeight() + 2 * PadY;
        GameForm screen = apdat_.frmGame;
        Pos sheep = AppData.ToScreenPos(world_, (float)hitujiX, 0, hitujiZ);
        (int sx, int sy) = (sheep.x * screen.scale_ / 100, sheep.y * screen.scale_ / 100);
        int right = view_.GetGameWidth() - ButtonsWidth - width;
        // To her left, away from the hall; farther down where the edge of the screen pushes them towards it.
        int wanted = sx - width + 20, x = Math.Clamp(wanted, 4, Math.Max(right, 4));
        int y = Math.Clamp(sy + 10 + Math.Clamp((x - wanted) / 2 - 6, 0, 40), PanelHeight, Math.Max(GetLowest(x, height), PanelHeight));
        bool isHidden = IsHidden(sx, sy);
        looksOverWords_ = isHidden || isLeftBehind_;
        (x, y) = StepAside(x, y, width, height, right);
        wordsPlace_ = (x, y, width, height);
        int gap = Math.Max(Math.Max(x - sx, sx - x - width), 0) + Math.Max(Math.Max(y - sy, sy - SheepHeight - y - height), 0);
        isLeftBehind_ = gap > (isLeftBehind_ ? NearWords : FarWords);
        // From the edge of the screen she talks to whoever has left her behind.
        if (!isHidden) g.StandOnGround(x, y, (4, PanelHeight, Math.Max(right, 4), Math.Max(GetLowest(x, height), PanelHeight)));
        apdat_.DrawFukidashi(g, x, y, width, height, -1000, 0, flipEdge: false);
        peek_ = (x + PeekX, y + 2);
        if (looksOverWords_) apdat_.resGame.DrawSeb(g, peek_.X, peek_.Y, ResGame.TutorialSheep, loopCounter_);
        else if (y >= sy + 10 && y <= sy + 50 && sx > x - TailReach && sx < x + width + TailReach) DrawTail(g, Math.Clamp(sx, x + 9, x + width - 9), y);
        textLayout_.Draw(g, x + PadX, y + PadY);
        TouchOption option = TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(2, 2, 2, 2);
        GameView.AddTouch(g, GameView.ID_BUTTON, x, y, speech.CanClose ? width - CloseSize - 6 : width, height,
            GameView.VALUE_TUTORIAL_EXECUTE_BUTTON | speech.Id, option);
        if (speech.CanClose)
            apdat_.resCom.DrawTouchButton(g, GameView.ID_BUTTON, x + width - CloseSize - 4, y + 2, ResCom.RemoveSmall, 0,
                GameView.VALUE_TUTORIAL_COMPLETE_BUTTON | AdviceId,
                Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, option: option, alignment: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.LeaveGround();
    }

    /// <summary>Notices at the left only push away what they would cover.</summary>
    private int GetLowest(int x, int height) => world_.GetSystem<InfoSystem>().GetButtonsBottom(x) - ShortcutsHeight - height;

    /// <summary>Then she isn't beside the hall as well.</summary>
    private bool looksOverWords_;
    /// <summary>Where she stands then, in dots of the view.</summary>
    private (int X, int Y) peek_;
    /// <summary>Her words had to step so far aside that nobody would see whose they are.</summary>
    private bool isLeftBehind_;

    /// <summary>Out of sight, behind the panel or a grown town's signs: then she looks over her words, so that they still have a speaker.</summary>
    private bool IsHidden(int sx, int sy)
    {
        int size = 12 * apdat_.frmGame.scale_ / 100;
        bool isOut = sx < 0 || sx > view_.GetGameWidth() || sy < size || sy > view_.GetGameHeight()
            || world_.GetSystem<StatusRenderSystem>().Covers(sx, sy - 2 * size);
        bool hides = GameView.HasMapButtonIn(sx - size / 2, sy - 3 * size / 2, size, size);
        // People with signs of their own pass by.
        hiddenFrames_ = isOut ? 0 : Math.Clamp(hiddenFrames_ + (hides ? 1 : -1), 0, PeekFrames);
        peeks_ = hiddenFrames_ == PeekFrames || peeks_ && hiddenFrames_ > 0;
        return isOut || peeks_;
    }

    /// <summary>Her words leave free what is to be touched. They stay where they have gone, unless that's no longer needed.</summary>
    private (int X, int Y) StepAside(int x, int y, int width, int height, int right)
    {
        FindSights();
        // At another zoom everything lies elsewhere.
        if (asideZoom_ != apdat_.frmGame.scale_) (aside_, asideZoom_) = (default, apdat_.frmGame.scale_);
        asideFrames_ = aside_ == default || !IsFree(default) ? 0 : asideFrames_ + 1;
        if (asideFrames_ > AsideFrames) aside_ = default;
        if (!IsFree(aside_))
        {
            (int X, int Y) best = default;
            int way = int.MaxValue;
            for (int toX = 4; toX <= right; toX += AsideStep)
                for (int toY = PanelHeight; toY <= GetLowest(toX, height); toY += AsideStep)
                    if (Math.Abs(toX - x) + Math.Abs(toY - y) is var far && far < way && IsFree((toX - x, toY - y))) (best, way) = ((toX - x, toY - y), far);
            aside_ = best;
        }
        return (x + aside_.X, y + aside_.Y);

        bool IsFree((int X, int Y) to)
        {
            // After the view has moved, the old way aside may lead out of it.
            if (to != default && (x + to.X < 4 || x + to.X > right || y + to.Y < PanelHeight || y + to.Y > GetLowest(x + to.X, height))) return false;
            foreach ((int left, int top, int w, int h) in sights_)
                if (LumetMath.CheckHitRect(x + to.X, y + to.Y, width, height, left, top, w, h)) return false;
            if (looksOverWords_ && GameView.HasMapButtonIn(x + to.X + PeekX - 14, y + to.Y - 28, 28, 28)) return false;
            return !GameView.HasMapButtonIn(x + to.X - 3, y + to.Y - 3, width + 6, height + 6);
        }
    }

    /// <summary>The building to which a menu has led.</summary>
    private Entity? shown_;

    internal void LeaveInSight(Entity building) => shown_ = building;

    /// <summary>What the player wants to see: her, the hall, landlords, fights, and where something is being built.</summary>
    private void FindSights()
    {
        sights_.Clear();
        int scale = apdat_.frmGame.scale_;
        Pos sheep = AppData.ToScreenPos(world_, (float)hitujiX, 0, hitujiZ);
        sights_.Add(((sheep.x - 14) * scale / 100, (sheep.y - 30) * scale / 100, 28 * scale / 100, 34 * scale / 100));
        // The card of a Dozer beaten for the first time.
        if (world_.GetSystem<DefeatBonusSystem>() is var bonus && bonus.NeedsDraw()) sights_.Add((0, bonus.CardTop, 68, 92));
        sights_.AddRange(world_.GetSystem<DungeonConquestSystem>().Windows);
        if (world_.GetSystem<TrophySystem>().BannerPlace is { } banner) sights_.Add(banner);
        if (world_.GetSystem<TownSystem>().townsCache is [{ isDestroyed: false, town.townhall: { isDestroyed: false } hall }, ..]) Add(hall, 80, 70, -70);
        if (shown_ is { isDestroyed: false, hasPosition: true }) Add(shown_, 60, 60, -44);
        foreach (Entity site in world_.GetSubSet(ComponentType.Construction))
            if (sights_.Count < SightsMax && site.hasPosition) Add(site, 48, 32, -8);
        foreach (Entity monster in world_.GetSubSet(ComponentType.Monster))
            if (monster is { hasPosition: true, monster.isBoss: true }) Add(monster, 60, 54, -50);

        void Add(Entity e, int width, int height, int offsetY)
        {
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            if (apdat_.IsInOffscreen(pos.x - width / 2, pos.y + offsetY, width, height))
                sights_.Add(((pos.x - width / 2) * scale / 100, (pos.y + offsetY) * scale / 100, width * scale / 100, height * scale / 100));
        }
    }

    /// <summary>Points up at her.</summary>
    private static void DrawTail(Graphics g, int x, int y)
    {
        for (int row = 0; row < 6; row++)
        {
            g.FillRect(x - row - 1, y - 5 + row, 2 * row + 3, 1, tailEdge_);
            if (row > 0) g.FillRect(x - row, y - 5 + row, 2 * row + 1, 1, AppData.ColorWhite);
        }
    }

    private static readonly int tailEdge_ = Graphics.GetColorOfRGB(92, 64, 51);
}
