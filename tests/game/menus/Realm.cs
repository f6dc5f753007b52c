namespace tests.menus;

/// <summary>A running game with a town and some people, for menus.</summary>
internal sealed class Realm : IDisposable
{
    public GameRun Run { get; } = new();
    public Entity Town { get; }
    public List<Entity> People { get; } = [];

    public static AppData State => AppData.GetInstance();
    public static World World => Worlds.Instance.Main;

    /// <param name="people">How many besides the ruler.</param>
    public Realm(int people)
    {
        Run.ReachMap().Step(10);
        PlaceHall();
        Run.Step(5);
        Town = World.GetSystem<TownSystem>().townsCache.FirstOrDefault() ?? throw new InvalidOperationException(NoTown);
        JobData[] jobs = [.. Data.jobData.Where(job => job is { type: JobData.TYPE_RESIDENT, isKing: false })];
        for (int i = 0; i < people; i++)
        {
            Entity human = World.CreateHuman(0, 0, 0, 1, jobs[i % jobs.Length].id, i % 2, townEntity: Town);
            TownSystem.AttachResident(World, Town, human);
            People.Add(human);
        }
        Run.Step(5);
        State.PopAllSubForms();
    }

    /// <summary>With everything known and in stock, and one of each building whose menu wants one.</summary>
    public Realm()
    {
        Sample = MakeSample(Run);
        (Town, People) = (Sample.Town, Sample.People);
        Run.Step(5);
        State.PopAllSubForms();
    }

    /// <summary>The sample in a new game. When it can't be built, that's told, and not what fails later without it.</summary>
    public static SampleRealm MakeSample(GameRun run)
    {
        World world = GrownRealm.Begin(run);
        try
        {
            return new SampleRealm(world);
        }
        catch (Exception e) when (!HasHall())
        {
            throw new InvalidOperationException(NoBuilding + "The first town gets no hall.", e);
        }
        catch (Exception e) when (world.GetSystem<TownSystem>().townsCache.FirstOrDefault()?.town.townhall == null)
        {
            throw new InvalidOperationException(NoTown, e);
        }
    }

    private const string NoBuilding = "Nothing can be built on the map. ", NoTown = "A hall stands on the map, but no town was founded with it.";

    private static bool HasHall() =>
        World.GetSystem<FacilitySystem>().GetFacilityList().Any(building => building.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL);

    /// <summary>What else there is in a realm that has everything.</summary>
    public SampleRealm? Sample { get; }

    /// <summary>A second town; the first one stays in view.</summary>
    public Entity FoundNeighbour()
    {
        Entity neighbour = Sample!.FoundNeighbour();
        Run.Step(5);
        State.PopAllSubForms();
        World.GetSystem<TownSystem>().SetCurrentTown(Town);
        return neighbour;
    }

    private static void PlaceHall()
    {
        MapChipData hall = Data.mapChipData.First(chip => chip is { category: MapChipData.CATEGORY_TOWN_HALL, type: MapChipData.TYPE_BUILDING });
        MapComponent map = World.map;
        for (int yi = map.height - 32; yi < map.height; yi++)
            for (int xi = map.width - 32; xi < map.width; xi++)
            {
                Vector2D<int>[] cells = [.. from dx in Enumerable.Range(0, hall.sizeWidth) from dy in Enumerable.Range(0,
                    hall.sizeHeight) select new Vector2D<int>(xi + dx, yi + dy)];
                if (cells.All(cell => ChipPlaceSystem.CheckPlace(World, cell.x, cell.y, 0, hall))
                    && ChipPlaceSystem.PlaceChip(World, xi, yi, 0, hall, cells, skipConstruction: true))
                {
                    Assert.True(HasHall(), NoBuilding + "The hall that was placed isn't there.");
                    return;
                }
            }
        Assert.Fail(NoBuilding + "There is no place for a town's hall.");
    }

    /// <summary>Lets people move in until the town is full.</summary>
    public void FillTown(int job)
    {
        for (int i = TownSystem.CountResidents(World, Town); i < TownSystem.GetMaxResidents(Town); i++)
            TownSystem.AttachResident(World, Town, World.CreateHuman(0, 0, 0, Direction.DOWN, job, 0, townEntity: Town));
        Assert.True(TownSystem.IsResidentsFull(World, Town), "A town takes in more people than its rank has room for.");
    }

    /// <summary>A finished building somewhere in the town.</summary>
    public Entity Build(int category, Predicate<MapChipData>? which = null, int type = MapChipData.TYPE_BUILDING) =>
        Build(Data.mapChipData.First(row => row?.category == category && row.type == type && which?.Invoke(row) != false));

    /// <inheritdoc cref="Build(int, Predicate{MapChipData}, int)"/>
    public Entity Build(string name) => Build(Data.mapChipData.First(row => row?.name == name));

    /// <inheritdoc cref="Build(int, Predicate{MapChipData}, int)"/>
    public Entity Build(MapChipData chip)
    {
        TownComponent area = Town.town;
        foreach (Vector2D<int> place in CellUtil.GetRange(area.xi, area.yi, area.width, area.height, 2))
        {
            if (!Place(chip, place)) continue;
            Run.Step(3);
            State.PopAllSubForms();
            return World.GetSystem<FacilitySystem>().GetFacilityList().FirstOrDefault(e => e.mapChip.data == chip)
                ?? throw new InvalidOperationException($"What is built in a town isn't there: {chip.name}.");
        }
        throw new InvalidOperationException($"Nothing can be built in the town: there is no place for {chip.name}.");
    }

    /// <summary>Close enough for one to help the other.</summary>
    public static void BuildBeside(Entity building, string name)
    {
        MapChipData chip = Data.mapChipData.First(row => row?.name == name);
        _ = CellUtil.GetRange(building.cell.xi - 3, building.cell.yi - 3, 7, 7, Direction.DOWN).First(place => Place(chip, place));
    }

    private static bool Place(MapChipData chip, Vector2D<int> place)
    {
        List<Vector2D<int>> cells = CellUtil.GetRange(place.x, place.y, chip.sizeWidth, chip.sizeHeight, Direction.DOWN);
        return cells.TrueForAll(cell => MapSystem.GetMapChip(World, cell.x, cell.y, building: true)?.mapChip.data.type is MapChipData.TYPE_TERRAIN
                or MapChipData.TYPE_TERRAIN_BOUNDARY)
            && ChipPlaceSystem.PlaceChip(World, place.x, place.y, 0, chip, cells, skipConstruction: true);
    }

    /// <summary>A store for a kind of goods.</summary>
    public Entity BuildStore(int goods) => Build(MapChipData.CATEGORY_WAREHOUSE,
        chip => Data.warehouseData[chip.facilityData!.dataId].materialType == goods, MapChipData.TYPE_WAREHOUSE);

    /// <summary>So much of each material, whatever they have room for.</summary>
    public void FillStores(int amount)
    {
        for (int material = Param.Grass; material <= Param.MagicStone; material++) Param.SetValue(Town, material, amount, force: true);
    }

    /// <summary>Lets the world go on, which it doesn't while something is told: that's closed.</summary>
    public void Live(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            State.PopAllSubForms();
            Run.Step();
        }
        State.PopAllSubForms();
    }

    /// <summary>From now on neither the guide nor a letter has anything to say, and the map is there.</summary>
    public Realm Calm()
    {
        EndGuide();
        GrownRealm.LetNobodyTalk();
        State.save.ints![AppData.SAVEI_VALUES_EXPLAINED] = int.MaxValue;
        Live(60);
        return this;
    }

    /// <summary>Ends all effects, so that the next one is heard: only so many sound at once, and none twice within a moment.</summary>
    public void Silence()
    {
        foreach (NullHost.SilentSound effect in Run.Host.Heard.Where(sound => !sound.Loop)) effect.Stop();
        Array.Clear(State.playSeTime_);
    }

    /// <summary>The same until something is so, which may take days of the realm; false when it never is.</summary>
    public bool Live(Func<bool> until) => Run.Await(() => IsSo(until));

    /// <summary>The same until something is so; false when it isn't within so many frames.</summary>
    public bool Live(Func<bool> until, int frames) => Run.Await(() => IsSo(until), frames, seconds: 0);

    private static bool IsSo(Func<bool> until)
    {
        State.PopAllSubForms();
        return until();
    }

    /// <summary>A Dozer comes for the town, and everybody stands still.</summary>
    public Entity SendRaider()
    {
        (CellComponent hall, MapComponent map) = (Town.town.townhall.cell, World.map);
        Entity raider = World.CreateEnemyMonster(
            (hall.xi - 14) * map.stepX, 0, (hall.yi - 2) * map.stepZ, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 1);
        World.GetSystem<EnemyBaseSystem>().Attack(raider);
        World.DisableSystem<AISystem>();
        World.Send(EventType.TownAttack, Town);
        return raider;
    }

    /// <summary>Takes on the first errand of the day.</summary>
    public static MissionSystem TakeErrand()
    {
        MissionSystem errands = World.GetSystem<MissionSystem>();
        errands.ResultAndStart();
        errands.Challenge(Data.missionData.First(errand => errand is { IsOpen: true })!);
        return errands;
    }

    /// <summary>In milliseconds.</summary>
    public const int AnHour = 3_600_000;

    /// <summary>Lets somebody study in a shed.</summary>
    /// <returns>The study, which ends no sooner than in an hour.</returns>
    public static model.research.Research StartStudy(Entity thinker, Entity shed, Func<model.research.Research, bool>? isMeant = null)
    {
        residents.Life.Teach(thinker, SkillData.TYPE_RESEARCH);
        TownSystem.AttachStaff(shed, thinker, 0);
        ResearchSystem studies = World.GetSystem<ResearchSystem>();
        model.research.Research study = studies.researches.First(isMeant ?? (_ => true));
        studies.AttachResearcher(study, thinker);
        // Who can study, and works in a shed, can begin a study there.
        Assert.True(studies.StartResearch(study));
        // Whoever begins a study goes to it, and does nothing else before.
        Assert.Equal((HumanComponent.STATE_RESEARCHING, HumanComponent.STATE_RESEARCHING), (thinker.ai.priorityState, thinker.ai.nextState));
        study.finishTimeMs += AnHour;
        return study;
    }

    /// <summary>A new game still shows the island: nobody can look elsewhere or open a list meanwhile.</summary>
    public void AwaitView() => Assert.True(Live(() => !CameraScrollSystem.duringCamera), "The view that shows the island to a new player never comes to rest.");

    /// <summary>Brings a place of the map into view.</summary>
    public void LookAt(int xi, int yi)
    {
        AwaitView();
        Vector2D<int> place = Coordinate.CellLocationToIsometric(xi, yi, World.map.stepX, World.map.stepZ);
        State.frmGame.SetCursor(place.x, place.y);
        Live(3);
    }

    /// <summary>The middle of what can be clicked on, in pixels of the window.</summary>
    public static (float X, float Y) Locate(int id, int value)
    {
        var view = GameView.GetInstance();
        TouchComponent area = view.GetComponent(id, value) ?? throw new InvalidOperationException("What is to be clicked on isn't there.");
        float dot = view.GetScaleRatio() / 100;
        return ((area.x + area.width / 2) * dot, (area.y + area.height / 2) * dot);
    }

    /// <summary>Clicks on a line of a menu once, which only marks some.</summary>
    public void Mark(int line)
    {
        Run.Step(GameRun.Look);
        (float x, float y) = Locate(GameView.ID_LIST, GameView.VALUE_SELECT | line);
        Run.Click(x, y);
    }

    public SubForm Open(SubForm menu)
    {
        State.Push(menu);
        Run.Step(5);
        // Some menus ask a server first, and a busy machine takes its time to find none.
        Run.Await(() => !IsAsking(), 60, seconds: 10);
        return menu;

        static bool IsAsking() => FormManager.GetInstance().GetTopForm() is system.form.ConnectForm;
    }

    /// <summary>Touches a sign on the map.</summary>
    /// <param name="args">What it tells besides, such as its place.</param>
    public static void Touch(int sign, params int[] args) => World.Send<TouchEvent, Entity?>(EventType.ButtonTouch, new TouchEvent
    {
        type = TouchEvent.TYPE_CLICK,
        component = new TouchComponent { id = GameView.ID_BUTTON, value = sign, option = TouchOption.Create([0, 0, 0, 0, .. args]) },
    }, null);

    /// <summary>Touches a sign over somebody or something.</summary>
    public static void Touch(int sign, Entity below) => Touch(sign, (int)(below.id >> 32), (int)below.id);

    /// <summary>Whatever never comes to an end is told, and holds up nobody else.</summary>
    public static void RepeatWhile(Func<bool> isSo, Action act)
    {
        const int Most = 10_000;
        for (int i = 0; isSo(); i++)
        {
            Assert.True(i < Most, "However often this is done, it changes nothing.");
            act();
        }
    }

    /// <summary>Touches a place of the map, also when the last touch has stopped the world to explain something.</summary>
    public static void TouchGround(int xi, int yi)
    {
        World.systemManager.PauseSystems(false);
        World.Send(EventType.CameraTouchClick, Coordinate.CellLocationToIsometric(xi, yi, World.map.stepX, World.map.stepZ));
    }

    public void Press(int key)
    {
        Canvas.GetInstance().KeyClick(key);
        Run.Step(2);
    }

    /// <summary>What they could wear and don't.</summary>
    public static EquipData FindGearFor(Entity human) => Data.equipData.First(row => row?.slot == SubForm.EQUIP_SLOTS[0]
        && !row.Check(EquipData.FLAG_EMPTY) && EquipData.CanEquip(human, row) && !human.equip.dataIds.Contains(row.id));

    private const string NoMenu = "No menu is open in which something could be chosen.";

    /// <summary>Marks a row of the menu on top and presses it.</summary>
    public void Choose(int row)
    {
        SubForm menu = Top ?? throw new InvalidOperationException(NoMenu);
        menu.select_ = row;
        menu.scrollList_?.SetCursorIndex(row);
        Press(Canvas.KEY_SELECT);
    }

    /// <summary>The same for an entry of the open tab.</summary>
    public void ChooseEntry(int entry)
    {
        SubForm menu = Top ?? throw new InvalidOperationException(NoMenu);
        menu.select2_ = entry;
        menu.scrollList_!.SetCursorIndex(entry);
        Press(Canvas.KEY_SELECT);
    }

    /// <summary>Writes a name into the open field, in place of what stands there.</summary>
    public void Write(string name)
    {
        Assert.True(lumet.tarn.panel.FepPanel.IsOpen(), "No box has opened in which the new name can be written.");
        Queue<InputEvent[]> script = Run.Host.Script;
        for (int i = 0; i < 10; i++)
        {
            script.Enqueue([new(InputKind.KeyDown, (int)KeyCode.Backspace)]);
            script.Enqueue([new(InputKind.KeyUp, (int)KeyCode.Backspace)]);
        }
        Run.Enter(name);
        Run.Step(30);
    }

    /// <summary>Says yes to the question on top, which asks in earnest.</summary>
    public void Agree()
    {
        // What the test has just chosen asks the player first, and happens only after a yes.
        MessageDialog question = Assert.IsType<MessageDialog>(Top);
        (Ledger owned, string windows) = (new Ledger(isExact: true), ListWindows());
        // A till asks only once.
        foreach (int answer in windows.Contains(nameof(PayCost)) ? (int[])[] : [-1, 0])
        {
            question.OnDialogResult?.Invoke(answer);
            // Who says no or goes back from a question has agreed to nothing: it costs nothing, and nothing happens.
            Assert.Equal(("", windows), (new Ledger(isExact: true).CompareWith(owned), ListWindows()));
        }
        question.select_ = SubForm.Yes;
        Press(Canvas.KEY_SELECT);

        static string ListWindows() => string.Join(' ', FormManager.GetInstance().EnumerateForms().Select(form =>
            form.GetType().Name + (form is IGift { HasGift: true } ? " at work" : "")));
    }

    /// <summary>Says no to the question on top.</summary>
    public void Refuse()
    {
        // Before the game does what the player has chosen, it asks, and the player can say no.
        Assert.IsType<MessageDialog>(Top).select_ = 0;
        Press(Canvas.KEY_SELECT);
    }

    /// <summary>Whoever talks is heard out.</summary>
    public void Listen()
    {
        for (int i = 0; i < 20 && Top is Talk talk; i++)
        {
            talk.Pop();
            Run.Step(3);
        }
    }

    /// <summary>All that the screen says now, texts and numbers.</summary>
    public List<string> Read()
    {
        List<string> texts = [];
        Graphics.LabelDrawn = drawn => texts.Add(drawn.Text);
        AppData.NumberDrawn = (number, _) => texts.Add(number);
        Run.Step();
        (Graphics.LabelDrawn, AppData.NumberDrawn) = (null, null);
        return texts;
    }

    /// <summary>Whether a text has something in it. A number isn't there when it's only part of a longer one.</summary>
    public static bool Has(string text, string fact)
    {
        for (int at = text.IndexOf(fact, StringComparison.Ordinal); at >= 0; at = text.IndexOf(fact, at + 1, StringComparison.Ordinal))
            if (!(char.IsDigit(fact[0]) && at > 0 && char.IsDigit(text[at - 1]))
                && !(char.IsDigit(fact[^1]) && at + fact.Length < text.Length && char.IsDigit(text[at + fact.Length]))) return true;
        return false;
    }

    /// <summary>Whether a player who looks at a place of the map reads something there.</summary>
    public bool Shows(Entity thing, string text) => Shows(thing, text.Equals);

    /// <inheritdoc cref="Shows(Entity, string)"/>
    public bool Shows(Entity thing, Predicate<string> isSo) => Run.Await(() =>
    {
        State.PopAllSubForms();
        Canvas.GetInstance().lastInputDevice_ = Canvas.InputDevices.Touch;
        PositionComponent place = thing.position;
        State.frmGame.SetCursor((int)(place.x - place.z), (int)(place.x + place.z) / 2);
        return Read().Exists(isSo);
    }, 100, seconds: 0);

    /// <summary>Whether the screen tells something that may change meanwhile, such as the time that's left.</summary>
    public bool Shows(Func<string> what) => Run.Await(() => Read().Contains(what()), 100, seconds: 0);

    /// <summary>The pictures on the screen, by their files.</summary>
    public List<string> ReadPictures() => ReadFigures().ConvertAll(drawn => drawn.Name);

    /// <summary>All pictures on the screen but for those of the map.</summary>
    public List<Graphics.Figure> ReadFigures() => Collect(hear => Graphics.FigureDrawn = hear);

    private List<Graphics.Figure> Collect(Action<Action<Graphics.Figure>?> listen)
    {
        List<Graphics.Figure> figures = [];
        listen(figures.Add);
        Run.Step();
        listen(null);
        return figures;
    }

    /// <summary>Which of the signs in one file the screen shows, from above and from the left: each by its place in the file.</summary>
    public float[] ReadSigns(string file) => [.. ReadFigures().Where(drawn => drawn.Name == file)
        .OrderBy(sign => sign.Place.top).ThenBy(sign => sign.Place.left).Select(sign => sign.Cell.X)];

    /// <summary>The file that shows somebody's head. Those of other jobs look different.</summary>
    public static string GetHead(Entity person) =>
        State.GetResourceManager(AppData.RSRES_FACE)!.GetImage(person.human.job.imgHeads[person.human.gender])!.GetName()!;

    /// <summary>Whether a button of the menu that stands for a key can be touched; else it's grey or missing.</summary>
    public static bool Offers(int key) =>
        GameView.GetInstance().GetComponent(GameView.ID_KEYCLICK, GameView.VALUE_KEY | System.Numerics.BitOperations.Log2((uint)key)) != null;

    /// <summary>How often a sign of the menus is on the screen.</summary>
    /// <param name="sign">One of ResCom.</param>
    /// <param name="frame">Which of its pictures; −1 for all.</param>
    /// <param name="pictures">Where it's from, if not from resCom.</param>
    public int CountSigns(int sign, int frame = 0, ResourceManager? pictures = null)
    {
        (string? name, (float, float) corner) = Find(pictures ?? State.resCom, sign, Math.Max(frame, 0));
        return ReadFigures().Count(drawn => drawn.Name == name && (frame == -1 || drawn.Cell == corner));
    }

    /// <summary>Whether paper falls over the scene on top before long.</summary>
    public bool AwaitPaperRain() => AwaitRain(State.resEvent, ResEvent.Confetti);

    /// <summary>Whether such pieces fall everywhere.</summary>
    public bool AwaitRain(ResourceManager pictures, int piece)
    {
        string name = pictures.GetImage(pictures.seb[piece].GetSprite(0, 0)![Seb.SP_TEX_ID])!.GetName()!;
        float fallen = GameView.GetInstance().GetScaleRatio();
        return Run.Await(() =>
        {
            // Some texts are typed letter by letter.
            java.lang.JSystem.Skipped += 150;
            List<Graphics.Figure> pieces = ReadFigures().FindAll(drawn => drawn.Name == name);
            return pieces.Count > 9 && pieces.Exists(drawn => drawn.Place.top > fallen)
                && pieces.Max(drawn => drawn.Place.left) - pieces.Min(drawn => drawn.Place.left) > fallen;
        }, 300, seconds: 0);
    }

    /// <summary>Whether the screen shows the own icon of a thing.</summary>
    /// <param name="sheet">One of ResCom.Images.</param>
    public bool ShowsIcon(int sheet, int column, int row, int size = 16)
    {
        string name = State.resCom.GetImage(sheet)!.GetName()!;
        return ReadFigures().Exists(drawn => drawn.Name == name && drawn.Cell == (column * size, row * size));
    }

    private static (string? Name, (float X, float Y) Corner) Find(ResourceManager pictures, int sign, int frame) =>
        pictures.seb[sign].GetSprite(frame, 0) is { } cell
            ? (pictures.GetImage(cell[Seb.SP_TEX_ID])!.GetName(), (cell[Seb.SP_U], cell[Seb.SP_V])) : throw new ArgumentException("It has no such picture.");

    /// <summary>All that is painted into the map itself, as marks on the ground are.</summary>
    public List<Graphics.Figure> ReadMap() => Collect(hear => Graphics.FigurePainted = hear);

    /// <summary>How often the map shows a sign or a mark.</summary>
    /// <param name="pictures">Where it's from, such as resGame2.</param>
    public int CountOnMap(ResourceManager pictures, int sign, int frame = 0) => FindOnMap(pictures, sign, frame).Count;

    /// <inheritdoc cref="CountOnMap"/>
    public List<Graphics.Figure> FindOnMap(ResourceManager pictures, int sign, int frame = 0)
    {
        (string? name, (float, float) corner) = Find(pictures, sign, frame);
        return ReadMap().FindAll(drawn => drawn.Name == name && drawn.Cell == corner);
    }

    /// <summary>How many cells a tool marks in one way.</summary>
    /// <param name="mark">One of CellMark.</param>
    public int CountMarks(int mark) => CountOnMap(State.resGame2, ResGame2.CellMarks, mark);

    /// <summary>Whether a shadow lies over a text, as over what can't be chosen.</summary>
    public bool IsDark(string text)
    {
        List<Graphics.Label> texts = [];
        List<(Graphics.Figure Figure, int Below)> shadows = [];
        Graphics.LabelDrawn = texts.Add;
        Graphics.FigureDrawn = drawn =>
        {
            if (drawn is { Name: "", IsSolid: false }) shadows.Add((drawn, texts.Count + drawn.TextsWaiting));
        };
        Run.Step();
        (Graphics.LabelDrawn, Graphics.FigureDrawn) = (null, null);
        int index = texts.FindIndex(drawn => drawn.Text == text);
        Assert.True(index >= 0, $"{text} isn't there: {string.Join(", ", texts.Select(drawn => drawn.Text))}");
        return shadows.Exists(shadow => shadow.Below > index && shadow.Figure.Place is var veil && texts[index].Place is var place
            && veil.left <= place.left && veil.right >= place.right && veil.top <= place.top && veil.bottom >= place.bottom);
    }

    /// <summary>How long the filled parts of a kind of bars are, in pixels, from the top.</summary>
    /// <param name="image">One of ResGauge.Images.</param>
    public List<float> MeasureBars(int image) => MeasureFigures(State.resGauge.GetImage(image)!.GetName()!, drawn => drawn.Cell.Y > 0);

    /// <summary>How long the filled parts of a kind of meters are, in pixels, from the top.</summary>
    /// <param name="sign">One of ResCom.</param>
    /// <param name="pictures">Where it's from, if not from resCom.</param>
    public List<float> MeasureMeters(int sign, ResourceManager? pictures = null)
    {
        pictures ??= State.resCom;
        int[] bar = pictures.seb[sign].GetSprite(0, 1)!;
        return MeasureFigures(pictures.GetImage(bar[Seb.SP_TEX_ID])!.GetName()!, drawn => drawn.Cell == (bar[Seb.SP_U], bar[Seb.SP_V]));
    }

    /// <summary>How long the plain strips of a height are, in pixels, from the top.</summary>
    public List<float> MeasureStrips(int height)
    {
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        return MeasureFigures("", drawn => Math.Abs(drawn.Place.bottom - drawn.Place.top - height * dot) < dot / 2);
    }

    private List<float> MeasureFigures(string name, Predicate<Graphics.Figure> isOne) =>
        [.. ReadFigures().Where(drawn => drawn.Name == name && isOne(drawn)).Select(drawn => drawn.Place.right - drawn.Place.left)];

    /// <summary>How many of a picture are darker than they are, like buttons that can't be pressed now.</summary>
    public int CountDim(string picture) => ReadFigures().Count(drawn => drawn.Name == picture && drawn.IsDark);

    /// <summary>Texts that let the ground shine through, as of what can't be pressed now.</summary>
    public List<string> ReadPale() => ReadWhere(drawn => drawn.Color.W < 0.8f);

    /// <summary>Texts that are drawn in such a way, for example in a colour.</summary>
    public List<string> ReadWhere(Predicate<Graphics.Label> isSo)
    {
        List<string> texts = [];
        Graphics.LabelDrawn = drawn =>
        {
            if (isSo(drawn)) texts.Add(drawn.Text);
        };
        Run.Step();
        Graphics.LabelDrawn = null;
        return texts;
    }

    /// <summary>All that's red on the screen, numbers and texts: what can't be paid, or is low.</summary>
    public List<string> ReadRed()
    {
        List<string> red = [];
        AppData.NumberDrawn = (number, digits) =>
        {
            if (digits is ResCom.DigitsStandardRed or ResCom.DigitsSmallRed or ResCom.DigitsMediumRed or ResNum.DigitsPanelRed) red.Add(number);
        };
        Graphics.LabelDrawn = drawn =>
        {
            if (drawn.Color is { X: > 0.9f, Y: < 0.2f, Z: < 0.3f }) red.Add(drawn.Text);
        };
        Run.Step();
        (AppData.NumberDrawn, Graphics.LabelDrawn) = (null, null);
        return red;
    }

    /// <summary>All that the guide teaches is done: from now on she gives advice.</summary>
    public static void EndGuide() => Array.ForEach(Data.tutorialData, World.GetSystem<TutorialSystem>().CompleteTutorial);

    /// <summary>What letters, trophies and the guide's steps ask for has happened.</summary>
    public static bool Counts(ext.util.Script.Type deed, int times = 1) => State.CheckTerm([(int)deed, times, ext.util.Script.COMPARA_OVER]);

    /// <summary>Whether a notice at the edge of the map says so.</summary>
    public static bool Tells(string words)
    {
        const int Notices = 30;
        InfoSystem info = World.GetSystem<InfoSystem>();
        game.popupBar.PopupBar notice = info.CreatePopup(words, header: null);
        return Enumerable.Range(0, Notices).Any(id => notice.Equals(info.SearchPopupBar(id)));
    }

    /// <summary>Whether a press brings a short message. These are gone after two seconds: the clock stands meanwhile.</summary>
    public static bool IsAnswered(Action press)
    {
        Func<long>? clock = java.lang.JSystem.Clock;
        long now = java.lang.JSystem.CurrentTimeMillis() - java.lang.JSystem.Skipped;
        game.ui.Toast.Clear();
        java.lang.JSystem.Clock = () => now;
        try
        {
            press();
            return game.ui.Toast.IsShown;
        }
        finally
        {
            java.lang.JSystem.Clock = clock;
        }
    }

    /// <summary>What is explained at the edge of the map; null when nothing is.</summary>
    public static string? Explanation => (World.GetSystem<InfoSystem>().SearchPopupBarTypeOf(game.popupBar.PopupBarIds.TypeAssistComment)
        as game.popupBar.AssistCommentBar)?.comment;

    /// <summary>Takes away all notices of a kind, so that the next one is seen to come.</summary>
    public static void ClearNotices(int kind)
    {
        InfoSystem info = World.GetSystem<InfoSystem>();
        while (info.SearchPopupBarTypeOf(kind) is { } old) info.RemovePopupBar(old);
    }

    /// <summary>Whether a system puts such a picture among the things of the map that are in view.</summary>
    public static bool Shows(IUpdateSystem system, int pictures, int picture)
    {
        State.ClearZSortObjects();
        system.Update(0);
        return Enumerable.Range(0, AppData.ZSOP_TYPE_END).Any(type => State.zsortObjects_[type].Take(State.zsortObjectSizes_[type])
            .Any(one => (one[AppData.ZSOP_RES], one[AppData.ZSOP_SEB]) == (pictures, picture)));
    }

    /// <summary>Whether such a short animation plays on the map.</summary>
    /// <param name="effect">One of EffectIds.</param>
    public static bool HasEffect(int effect) => World.GetSubSet(ComponentType.Effect).entities.Any(e => e.hasImage && e.image.texId == effect);

    /// <summary>Those that lie about.</summary>
    public static int CountChests() => World.GetSubSet(ComponentType.Treasure).entities.Count;

    public static SubForm? Top => FormManager.GetInstance().GetTopForm() as SubForm;

    public void Dispose()
    {
        string errors = Run.Errors;
        Run.Dispose();
        if (errors != "") throw new InvalidOperationException(errors, Run.Found);
    }
}
