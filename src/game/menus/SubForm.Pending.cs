using System.Linq;
using data;
using ecs;
using lumet.tarn.ecs;
using lumet.tarn.ui;
using model.resident;

namespace form;

// What the world asks of menus that aren't written yet. Whoever writes one strikes it here.
public sealed partial class SubForm
{
    public delegate void CameraMovedMethod();
    public delegate void PopupDrawMethod(Graphics g, int x, int y);

    public const int TYPE_BUILD = 7;

    public static SubForm? CreateInstall(int type) => null;
    public static SubForm? MakeDialog(string text, string buttons, int defaultSelect, string title, object? arg, DialogResultMethod? resultMethod, int softLabelLeft,
        Action? onSoftLabelLeft, int rightButtonFontSize, int rightButtonPaddingW) =>
        MakeDialog(0, text, buttons, defaultSelect, title, arg, resultMethod, softLabelLeft, onSoftLabelLeft, rightButtonFontSize, rightButtonPaddingW);
    public static SubForm? MakeTimeShorteningDialog(string text, int cost, Func<int> getRemainingTimeSeconds, Action execute, bool isReconfirmation) => null;
    public static SubForm? CreateCameraMove(int x, int y, CameraMovedMethod? cameraMovedMethod, int frameLength) => null;
    public static SubForm? CreateSubMenu(int x, int y, bool blur, bool showNewsBanner, PopupDrawMethod? popupDrawFunc, int[] subMenuIds) => null;
    public static SubForm? CreateCapture(ItemData item) => null;
    public static SubForm? CreateAreaOpen() => null;
    public static SubForm? CreatePeaceRate(int raise) => null;
    public static SubForm? CreateFacilityInfo(Entity facility) => null;
    public static SubForm? CreateKingRankUp(Entity king) => null;
    public static SubForm? CreateShopSelect() => null;
    public static SubForm? CreateResearchSelect(int orderMode) => null;
    public static SubForm? CreateTrophyBonus(TrophyData[] trophies) => null;
    public static SubForm? CreateMissionSelect() => null;
    public static SubForm? CreateResidentList(int mode, Entity? land = null, Entity? facility = null, List<Entity>? members = null, object? conquest = null,
        object? dispatch = null, bool townSwitch = false, int dataId = 0, int amount = 0) => null;
    public static SubForm? CreateResidentProfile(Entity resident, int ctrl, int itemid, int amount, Entity? town, List<Entity>? residents, Entity? child) => null;
    public static SubForm? CreateResidentGrow(Entity? resident, List<Entity> residents, bool cacheTry) => null;
    public static SubForm? CreateAllyMonsterProfile(Entity monster) => null;
    public static SubForm? CreateSelectMonsterFarm(Entity monster, Entity room) => null;
    public static SubForm? CreateTreasureBoxOpen(string title, Queue<TreasureData.TreasureResult> results) => null;

    public static void DrawAssistPopup(Graphics g, int frame, string text, PopupDrawMethod? customDraw = null) { }
    public static void DrawAssistPopup(Graphics g, int frame, PopupDrawMethod draw) { }
    public static void DrawChipCost(Graphics g, int x, int y, int n, MapChipData chip, int anchor) { }
    public static void DrawEquipIcon(Graphics g, int x, int y, EquipData? equip, int anchor, int scale) { }
    public static void DrawFurnitureIcon(Graphics g, int x, int y, MapChipData? chip, int anchor, int scale) { }
    public static void DrawItemIcon(Graphics g, int x, int y, ItemData? item, int anchor, int scale) { }
    public static void DrawValuable(Graphics g, int x, int y, ValuableData? valuable, int anchor, int scale) { }
    public static void DrawSkillIcon(Graphics g, int x, int y, SkillData? skill, int anchor, int scale) { }
    public static void DrawCollectionIcon(Graphics g, int x, int y, CollectionData? collection, int anchor, int scale) { }
    public static void DrawTrophyIcon(Graphics g, int x, int y, TrophyData trophy, int anchor, int scale) { }
    public static void DrawParameterIcon(Graphics g, int x, int y, int paramId, bool dark, int scale) { }
    public static void DrawAttributeIcon(Graphics g, int x, int y, int attribute, int anchor, int scale) { }
    public static void DrawMarriedMark(Graphics g, int x, int y, Family family, int anchor) { }
}
