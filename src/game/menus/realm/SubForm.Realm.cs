/*
 * Gathers the factory methods through which other code opens the realm's menus without naming
 * their classes, along with the constants and the drawing helpers that those menus share. Most
 * factories only pass their arguments to a constructor; CreateTrophyBonus first merges the prizes
 * of several trophies into one list.
 */
namespace form;

// How other classes open the menus about the realm.
public abstract partial class SubForm
{
    public const int COLLECTION_LIST_MODE_READONLY = 0, COLLECTION_LIST_MODE_EXHIBITION_SELECT = 1;
    public const int COLLECTION_LIST_TAB_ANIMAL = 0, COLLECTION_LIST_TAB_FISH = 1, COLLECTION_LIST_TAB_ART = 2,
        COLLECTION_LIST_TAB_INSECT = 3, COLLECTION_LIST_TAB_END = 4;

    private static readonly int tabBorder_ = Graphics.GetColorOfRGB(247, 203, 106), tabFill_ = Graphics.GetColorOfRGB(140, 88, 25),
        shownTabBorder_ = Graphics.GetColorOfRGB(255, 219, 136),
        shownTabFill_ = Graphics.GetColorOfRGB(248, 139, 0);

    public static SubForm CreateCollectionList(int mode, Entity? shelf, Entity? land) => new CollectionList(mode, shelf, land);

    public static void DrawCollectionListTab(Graphics g, int x, int y, int w, int h, bool focus)
    {
        int fill = focus ? shownTabFill_ : tabFill_;
        Lib.FillBox2(g, x, y, w, h, focus ? shownTabBorder_ : tabBorder_, fill);
        // One more row in the fill colour right under the box lets the tab run into what lies
        // below it.
        g.FillRect(x, y + h, w, 1, fill);
    }

    /// <param name="values">As <see cref="ecs.TownSystem.CalcHighscoreValues"/> gives them.</param>
    public static SubForm CreateHighscore(int[] values) => new Highscore(values);

    private static readonly int[] scoreBox_ = [Graphics.GetColorOfRGB(178, 161, 126), Graphics.GetColorOfRGB(253, 250, 218),
        Graphics.GetColorOfRGB(111, 94, 65)];

    public static SubForm CreateHighscoreRegister() => new HighscoreRegister();

    public static void DrawHighscoreBox(Graphics g, int x, int y)
    {
        Lib.FillBox(g, x, y, 207, 26, scoreBox_);
        g.DrawString2(LT("ｽｺｱ"), x + 10, y + 7, TopLeft, Lib.WHITE);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>pt", AppData.Comma(AppData.GetInstance().GetHighScore())), x + 198, y + 7, Lib.BLACK, TopRight);
    }

    public static SubForm CreateKingRankUp(Entity king) => new KingRankUp(king);

    public static SubForm CreateMissionSelect() => new MissionSelect();

    /// <param name="raiseRate">In hundredths of a percent.</param>
    public static SubForm CreatePeaceRate(int raiseRate) => new PeaceRate(raiseRate);

    /// <summary>
    /// Makes a box of its own. RankUp.Tell instead adds to a box that is already open and whose
    /// frame_ is still 0.
    /// </summary>
    public static SubForm CreateRankUp(int rank, int bonusCoins, int residentExtraNum) => new RankUp(rank, bonusCoins, residentExtraNum);

    public static SubForm CreateRealmInfo() => new RealmInfo();

    public static SubForm CreateTrophy() => new TrophyList();

    /// <summary>
    /// The numbers set the order in the prize list: CreateTrophyBonus sorts by them, which puts Dia
    /// first.
    /// </summary>
    public enum TrophyPrizeType
    {
        Dia = 0,
        Item = 1,
    }

    /// <summary>
    /// Each trophy gives a Dia prize of its num and one piece of its reward item; an item id of −1
    /// is dropped. Setting Num to 0 makes prizes of the same kind equal, so that GroupBy brings
    /// them together and their numbers can be added up. Trophies with num 5 and item 3, and num 10
    /// and no item, become 15 Dia and one of item 3. The sort is stable, so items stay in the order
    /// in which they first came up.
    /// </summary>
    public static SubForm CreateTrophyBonus(TrophyData[] trophies) => new TrophyBonus([
            .. trophies.SelectMany(trophy => (TrophyBonus.TrophyPrize[])[new TrophyBonus.TrophyPrize(TrophyPrizeType.Dia, ItemDataId: -1, trophy.num),
            new TrophyBonus.TrophyPrize(TrophyPrizeType.Item, trophy.rewardId, 1)])
                .Where(prize => prize.Type == TrophyPrizeType.Dia || prize.ItemDataId != -1).GroupBy(prize => prize with { Num = 0 })
                .Select(same => same.Key with { Num = same.Sum(prize => prize.Num) }).OrderBy(prize => prize.Type),
        ]);

    public static SubForm CreateValuableConfirm(int id) => new ValuableConfirm(id);

    /// <summary>
    /// The shop and the menu open the same class; only the mode differs.
    /// </summary>
    public static SubForm CreateValuableListShop() => new ValuableList(ValuableList.VALUABLE_MODE_SHOP);

    public static SubForm CreateValuableListMenu() => new ValuableList(ValuableList.VALUABLE_MODE_MENU);

    /// <inheritdoc cref="WorldDomination"/>
    public static SubForm CreateWorldDomination(Entity? town = null) => new WorldDomination(town);
}
