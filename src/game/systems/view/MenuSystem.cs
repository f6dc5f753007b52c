/*
 * Keeps the seven menu buttons over the map: it makes them, counts what each has to announce,
 * draws numbers and badges on them, and opens a form when one is clicked. Init opens the first
 * menus and builds the buttons, Update renews the counts now and then, and Draw shows the last
 * counts. A click hides all buttons through drawEnable_, which also stops drawing and further
 * touches until DrawMenuOn is called. MENUS, MENU_STATES, the texts and the arrays of state all
 * share one row index, which is not the menu's number.
 */
namespace ecs;

/// <summary>The menu buttons of the world's view, with what waits behind each of them.</summary>
public sealed class MenuSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    /// <summary>Number, x, y and flags of each button.</summary>
    public static readonly int[][] MENUS =
        [[1, 206, 64, 4], [2, 206, 102, 4], [3, 206, 140, 4], [4, 206, 178, 4], [5, 206, 216, 4], [6, 36, 1, 16], [7, 1, 1, 16]];
    /// <summary>For each button of <see cref="MENUS"/>: 0 if a new game begins with it, 1 if it comes later.</summary>
    public static readonly int[] MENU_STATES = [1, 0, 1, 1, 1, 0, 1];

    /// <summary>
    /// Columns of a row in MENUS.
    /// </summary>
    private const int Number = 0, X = 1, Y = 2, Flags = 3;
    private const int FlagRight = 4;
    private const int RightMargin = 34;
    /// <summary>
    /// Added to the menu's number in the low 16 bits of a closed button's value: menu 3 gives 103.
    /// Taking the remainder by 100 gives the number back, so menu numbers must stay below 100.
    /// </summary>
    private const int Locked = 100;
    private const int UpdateInterval = 20;

    /// <summary>What the player is told about each button that a game begins without: when it will open.</summary>
    private static readonly string[] keys_ =
    [
        "Training begins when somebody has a home with a bed.", "", "Studies begin when a town has rank 3.",
        "Outings begin when the first town has somebody to send.",
        "Pim Quill is still looking for the hammer.", "", "These lists begin with the next district that wakes up.",
    ];

    /// <summary>
    /// Rows of MENUS, one less than the number in that row: Build is row 4 and holds menu 5.
    /// Reordering MENUS means changing these, MENU_STATES and the texts too.
    /// </summary>
    private const int Grow = 0, Shops = 1, Research = 2, Residents = 3, Build = 4, Main = 5, Lists = 6;

    private Entity?[] menuList_ = [];
    private bool drawEnable_ = true;
    [NotSerialized] private int loopCounter_;
    /// <summary>
    /// Last count for each row. It isn't saved, so after loading it stays 0 until Update counts
    /// again.
    /// </summary>
    [NotSerialized] private readonly int[] announceArray_ = new int[MENUS.Length];
    /// <summary>
    /// Whether each row wears the badge for something new. All begin with it, and the state is
    /// saved.
    /// </summary>
    private bool[] menuNew_ = [.. MENUS.Select(_ => true)];

    public void Init(World world)
    {
        // Must come before ResetMenu, which asks which menus are open to choose each button's
        // picture and value. In DEV_MODE all of them open at once.
        for (int i = 0; i < MENUS.Length; i++)
            if (MENU_STATES[i] == 0 || cfg.MyConfig.DEV_MODE) apdat_.OpenMenu(world, MENUS[i][Number], reset: false);
        ResetMenu(world);
        world.AddEventHandler<int>(EventType.ScreenOrientate, _ => AlignRight());
    }

    public override void OnEnabled()
    {
        base.OnEnabled();
        world_.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public override void OnDisabled()
    {
        world_.RemoveEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
        base.OnDisabled();
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>
    /// Replaces all buttons. Picture and value are chosen only here, so a menu that opens later
    /// looks and acts locked until this runs again.
    /// </summary>
    public void ResetMenu(World world)
    {
        world.DestroyEntities(menuList_);
        menuList_ = new Entity?[MENUS.Length];
        for (int i = 0; i < MENUS.Length; i++)
        {
            int menu = MENUS[i][Number];
            bool open = apdat_.IsMenuOpen(menu);
            // An open menu 3 gets picture 3 and low bits 3; a closed one gets picture 0 and low
            // bits 103, by which OnButtonTouch tells them apart.
            menuList_[i] = world.CreateButton(
                MENUS[i][X], MENUS[i][Y], AppData.RSRES_GAME2, ResGame2.MainMenuButtons, open ? menu : 0, GameView.ID_BUTTON,
                GameView.VALUE_MENU_BUTTON | (open ? menu : menu + Locked), scale: 25);
            menuList_[i]!.On(Entity.FLAG_NOT_SERIALIZE);
        }
        AlignRight();
        // The new buttons know nothing of an earlier DrawMenuOff, so the hidden state is applied
        // to them again.
        if (!drawEnable_) DrawMenuOff();
    }

    /// <summary>Whether a button of the map shows a padlock: pressing it only tells what opens it.</summary>
    public static bool IsLocked(int value) => (value & ~0xFFFF) == GameView.VALUE_MENU_BUTTON && (value & 0xFFFF) >= Locked;

    /// <summary>Which menu a button of the map opens, or will open; 0 for other buttons.</summary>
    internal static int GetNumber(int value) => (value & ~0xFFFF) == GameView.VALUE_MENU_BUTTON ? (value & 0xFFFF) % Locked : 0;

    internal static int ListsNumber => MENUS[Lists][Number];
    internal static int BuildNumber => MENUS[Build][Number];

    internal static bool AreLists(int menu) => menu == ListsNumber;

    /// <summary>
    /// Gives -1 when no row has this number, as with the 103 of a locked button; callers must check
    /// for it.
    /// </summary>
    public static int IndexOf(int menu) => Array.FindIndex(MENUS, row => row[Number] == menu);

    /// <summary>
    /// Falls back to the corner of the view when the button is gone, so callers needn't handle
    /// null.
    /// </summary>
    public Pos GetMenuPos(int index) =>
        menuList_[index] is { isDestroyed: false } button ? new Pos((int)button.position.x, (int)button.position.y) : new Pos(0, 0);

    public void DrawMenuOff()
    {
        drawEnable_ = false;
        foreach (Entity? button in menuList_) button.Hide();
    }

    public void DrawMenuOn()
    {
        drawEnable_ = true;
        foreach (Entity? button in menuList_) button.Show();
    }

    /// <summary>Keeps the right-hand buttons at the view's edge when the view gets wider or narrower.</summary>
    private void AlignRight()
    {
        // Only the first five rows carry this flag. Their x in MENUS is replaced: a view 240 wide
        // gives 240 - 34 = 206, the x of the table.
        for (int i = 0; i < menuList_.Length; i++)
            if ((MENUS[i][Flags] & FlagRight) != 0 && menuList_[i] is { isDestroyed: false } button)
                button.position.x = view_.GetGameWidth() - RightMargin;
    }

    /// <summary>
    /// Deserialize reads these fields in the same order and sizes, so both must change together.
    /// </summary>
    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        EntityUtil.SerializeEntityRefArray(stream, menuList_);
        StreamUtil.WriteByte(stream, (sbyte)(drawEnable_ ? 1 : 0));
        StreamUtil.WriteInt(stream, menuNew_.Length);
        foreach (bool isNew in menuNew_) StreamUtil.WriteByte(stream, (sbyte)(isNew ? 1 : 0));
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        // Read only to get past them in the save: the buttons are made anew.
        EntityUtil.DeserializeEntityRefArray(stream);
        drawEnable_ = StreamUtil.ReadByte(stream) == 1;
        // A save with fewer flags than there are buttons fills only the first rows; the later ones
        // keep the state they had.
        bool[] saved = new bool[Math.Clamp(StreamUtil.ReadInt(stream), 0, MENUS.Length)];
        for (int i = 0; i < saved.Length; i++) saved[i] = StreamUtil.ReadByte(stream) == 1;
        saved.CopyTo(menuNew_, 0);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Wraps to 0 before it can overflow, so it never turns negative. Draw also uses it as the
        // clock of its animations.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (loopCounter_ % UpdateInterval != 0) return;
        // Counting walks whole data tables, so it's done once in 20 updates. Numbers on the
        // buttons may lag behind by that much.
        for (int i = 0; i < MENUS.Length; i++)
            if (apdat_.IsMenuOpen(MENUS[i][Number])) announceArray_[i] = CountAnnounced(i);
    }

    /// <summary>
    /// Looks in the main world, whichever world this system belongs to. Null when that world has no
    /// TownSystem or no living current town.
    /// </summary>
    private static Entity? CurrentTown => Worlds.Instance.Main.GetSystem<TownSystem>()?.currentTown is { isDestroyed: false } town ? town : null;

    /// <summary>
    /// Returns the number for a button. For Research and Build it also renews menuNew_, which is
    /// why a click doesn't clear the badge of those two.
    /// </summary>
    private int CountAnnounced(int index)
    {
        switch (index)
        {
            case Grow:
                // Adds up pieces, not kinds: two found items with stocks of 3 and 4 in the current
                // town give 7.
                return CurrentTown is not { } town ? 0 : Data.itemData.Where(item => item is
                {
                    isFound: true, category: ItemData.CATEGORY_ITEM,
                    bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET
                }).Sum(item => apdat_.GetItemStock(town, item));
            case Research:
                menuNew_[index] = Data.researchData.Any(row => row is { isFound: true, isNew: true });
                return world_.GetSystem<ResearchSystem>()?.GetRunningResearchCount() ?? 0;
            case Residents:
                return CurrentTown is not { } home ? 0
                    : TownSystem.GetResidents(home.world, home, inFrined: false).Count(e => e.hasHuman && e.human.Check(HumanComponent.FLAG_DISPATCH));
            case Build:
                // Counts kinds of chips, not pieces, and leaves out those that can't be placed.
                int chips = Data.mapChipData.Count(row => AppData.IsNewlyOwned(row) && row.Check(MapChipData.FLAG_PLACABLE));
                menuNew_[index] = chips > 0;
                return chips;
            case Lists:
                // One sum over three tables: items, gear and skills. Ordinary items count only if
                // they are food or coin items, and empty gear is left out.
                return Data.itemData.Count(item => AppData.IsNewlyOwned(item) && (
                        item is { category: ItemData.CATEGORY_GLOBAL_ITEM, type: ItemData.TYPE_ITEM }
                        || item.category == ItemData.CATEGORY_ITEM && (item.type == ItemData.TYPE_FOOD || item.IsCoinItem)))
                    + Data.equipData.Count(row => AppData.IsNewlyOwned(row) && !row.Check(EquipData.FLAG_EMPTY))
                    + Data.skillData.Count(AppData.IsNewlyOwned);
            default:
                return 0;
        }
    }

    /// <summary>When the player gets the menu with the lists, only what they own is marked as new in it, not all that's known from the start.</summary>
    internal void BeginLists()
    {
        // Items have a stock in each town, so the mark goes only if no town has any. Gear and
        // skills have a single stock in their own row.
        Entity[] towns = world_.GetSystem<TownSystem>().townsCache;
        foreach (ItemData? item in Data.itemData)
            if (item is { category: ItemData.CATEGORY_GLOBAL_ITEM or ItemData.CATEGORY_ITEM }
                && !Array.Exists(towns, town => apdat_.GetItemStock(town, item) > 0)) item.new_ = false;
        foreach (EquipData? gear in Data.equipData)
            if (gear is { stock: 0 }) gear.new_ = false;
        foreach (SkillData? skill in Data.skillData)
            if (skill is { stock: 0 }) skill.new_ = false;
    }

    public bool NeedsDraw() => enabled_ && drawEnable_;

    public void Draw(Graphics g)
    {
        for (int i = 0; i < MENUS.Length; i++)
        {
            // The buttons are entities of their own; only what lies on top is drawn here. A locked
            // one gets neither number nor badge.
            if (menuList_[i] is not { isDestroyed: false } button || !apdat_.IsMenuOpen(MENUS[i][Number])) continue;
            if (view_.GetComponent(button.button.id, button.button.value) is { } touch) touch.option = TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY);
            (int x, int y) = ((int)button.position.x, (int)button.position.y);
            bool hasNumber = apdat_.IsPriorityDrawing() && announceArray_[i] > 0;
            // Three digits stand farther left: else they would go over the edge of the screen.
            if (hasNumber)
                apdat_.DrawNumberCircle(g, x + (announceArray_[i] > 99 ? 23 : 26), y + 28, announceArray_[i], scale: 50);
            // Moves up and down by one dot, changing every 10 updates.
            if (i == Grow && CurrentTown is { } town && town.world.GetSystem<WarehouseSystem>().IsItemWarehousesFull(town))
                apdat_.resGame.DrawScaledSeb(g, x + 26, y + 22 - loopCounter_ / 10 % 2, ResGame.WarehouseFull, 0, 50);
            // A button with a number needs no badge. Only the one for studies has both: the number counts running studies, the badge means new ones.
            if (menuNew_[i] && (!hasNumber || i == Research)) apdat_.resCom.DrawScaledSeb(g, x + 8, y + 3, ResCom.NewBadge, loopCounter_, 50);
            if (i == Main) Joystick.ShowButton(g, Joystick.Buttons.X, x + 28, y + 28);
            ButtonKeys.DrawButtonKey(g, MENUS[i][Number], x + 3, y + 28);
        }
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        // While the menu is hidden clicks are dropped, so a second click can't open another form
        // on top of the first.
        if (!drawEnable_ || e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        // Comes before the value is examined, so a click on a locked button, which opens no menu,
        // hides the buttons as well.
        DrawMenuOff();
        // For 103, taking off Locked leaves 3, which is row 2 and its text. The next line then
        // finds no row for 103 and returns.
        if (IsLocked(value) && IndexOf((value & 0xFFFF) - Locked) is >= 0 and var locked) InfoSystem.Explain(world_, keys_[locked]);
        if ((value & ~0xFFFF) != GameView.VALUE_MENU_BUTTON || IndexOf(value & 0xFFFF) is not (>= 0 and var index)) return;
        apdat_.Push(CreateMenu(index));
        // The buttons for studies and buildings stay new for as long as something in their menus is.
        if (index is not (Research or Build)) menuNew_[index] = false;
    }

    /// <summary>
    /// Takes the row index, not the menu's number. The result is null for Grow when nobody is there
    /// to train.
    /// </summary>
    private SubForm? CreateMenu(int index)
    {
        switch (index)
        {
            case Grow:
                // Residents who also have OwnerPlayer are left out, so a world with only such
                // residents counts as empty.
                List<Entity> residents = [.. world_.GetSubSet(Filter.And(ComponentType.Resident).Nor(ComponentType.OwnerPlayer)).entities.ToArray()];
                return residents.Count == 0 ? null : SubForm.CreateResidentGrow(null, residents, cacheTry: true);
            case Shops: return SubForm.CreateShopSelect();
            case Research: return SubForm.CreateResearchSelect(SubForm.RESEARCH_ORDER_MODE_NOMAL);
            case Residents: return SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_EXPLORER_SELECT, townSwitch: true);
            case Build: return new Build();
            case Main: return new MainMenu();
            default:
                // Lists ends up here. Its submenu hangs from the button: one at 1, 1 puts it at
                // 21, 31.
                Pos pos = GetMenuPos(index);
                return SubForm.CreateSubMenu(pos.x + 20, pos.y + 30, blur: true, showNewsBanner: false, popupDrawFunc: null, SubMenuIds.ListMenuList);
        }
    }

    // Offered, but not used by this game.

    public Entity? GetMenu(int menu) => Array.Find(menuList_, button => button.IsAlive() && (button.button.value & 0xFFFF) == menu);
}
