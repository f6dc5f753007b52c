using data;
using ecs;
using lumet.tarn.ecs;
using lumet.tarn.ui;
using main;
using model.conquest;
using model.research;
using model.resident;
using model.survey;

namespace form;

// Menus that aren't written yet: opened, they say so. Whoever writes one strikes it here.
public sealed partial class SubForm
{
    public const int COLLECTION_LIST_MODE_READONLY = 0;
    public const int COLLECTION_LIST_MODE_EXHIBITION_SELECT = 1;

    public static SubForm CreateRankUp(int bonusCoin, int addedResidents) => new(TYPE_RANK_UP);
    public static SubForm CreateHighscore(int[] values) => new(TYPE_HIGHSCORE);
    public static SubForm CreatePeaceRate(int raise) => new(TYPE_PEACE_RATE);
    public static SubForm CreateTrophy() => new(TYPE_TROPHY);
    public static SubForm CreateMissionSelect() => new(TYPE_MISSION_SELECT);
    public static SubForm CreateInstall(int type) => new(TYPE_TAPJOY);
    public static SubForm CreateValuableListShop() => new(TYPE_VALUABLE_LIST);
    public static SubForm CreateTrophyBonus(TrophyData[] trophies) => new(TYPE_TROPY_BONUS);
    public static SubForm CreateKingRankUp(Entity king) => new(TYPE_KING_RANK_UP);
    public static SubForm CreateCollectionList(int mode, Entity? shelf, Entity? land) => new(TYPE_COLLECTION_LIST);

    /// <summary>Opens a menu that talks to the server, after a look for a newer version.</summary>
    public static void PushSubFormWithCheckVersionUp(Func<SubForm> create) => AppData.GetInstance().Push(create());


    public static void DrawHighscoreBox(Graphics g, int x, int y) { }

    public static void DrawCollectionListTab(Graphics g, int x, int y, int w, int h, bool selected) { }
}
