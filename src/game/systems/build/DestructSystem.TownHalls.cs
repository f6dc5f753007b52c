using lumet.tarn.graphics;

namespace ecs;

// A town hall can only be demolished when there's another town, nobody lives in its own, and nothing is built, delivered or attacked there.
public sealed partial class DestructSystem
{
    public readonly record struct ConditionOfTownHallDestruciton(string Text, bool IsMet);

    /// <summary>
    /// The panel's width, its height without the conditions, the height of each condition, and where the realm's values end; in dots of the screen.
    /// </summary>
    private const int PanelWidth = 170, PanelHeight = 52, RowHeight = 16, ValuesBottom = 66;

    private static readonly int[] PanelColors = [Color(62, 46, 31), Color(183, 162, 142), Color(125, 114, 97), Color(125, 114, 97), Color(201, 190, 169)];

    private static Dictionary<int, ConditionOfTownHallDestruciton[]> conditionsOfTownHallDestrucitonTable_ = [];

    private static int Color(int r, int g, int b) => Graphics.GetColorOfRGB(r, g, b);

    public static ConditionOfTownHallDestruciton[] CreateConditionsOfTownHallDestruction(Entity townHall)
    {
        World world = townHall.world;
        TownSystem towns = world.GetSystem<TownSystem>();
        Entity town = towns.SearchTown(townHall)!;
        return
        [
            new(Language.LT("街が複数ある"), towns.townsCount > 1),
            new(Language.LT("街の住民 0人 (引越し等)"), TownSystem.CountResidents(world, town) == 0),
            new(Language.LT("街の拡張施設を撤去済み"), town.town.territoryChips is [var only] && only == townHall),
            new(Language.LT("街の施設がﾚﾍﾞﾙｱｯﾌﾟ中ではない"), !AnyUpgrading(world, town)),
            new(Language.LT("街同士で物資を移動中ではない"), !AnyTransportTo(towns, town)),
            new(Language.LT("街に工事が必要な施設がない"), !world.GetSystem<ConstructionSystem>().EnumerateConstructionsInTown(town).Any()),
            new(Language.LT("ﾓﾝｽﾀｰが襲撃中ではない"), !world.GetSystem<EnemyBaseSystem>().IsTownBeingAttacked(town)),
        ];
    }

    private static bool AnyUpgrading(World world, Entity town)
    {
        foreach (Entity e in world.GetSubSet(ComponentType.Facility))
            if (e.facility.belongTown == town && e.facility.isUpgrading) return true;
        return false;
    }

    private static bool AnyTransportTo(TownSystem towns, Entity destination) =>
        towns.townsCache.Any(town => town != destination && (towns.GetBuildings(town.town.id) ?? [])
        .Any(e => e is { isDestroyed: false, hasFacility: true } && e.mapChip.data.category == MapChipData.CATEGORY_CART_PARK
            && e.facility.GetFirstStaff() is { hasAI: true } driver
            && driver.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, defaultValue: -1) == destination.id));

    /// <summary>Null for a town hall without a town.</summary>
    public static ConditionOfTownHallDestruciton[]? UpdateConditionsOfTownHallDestruction(Entity townHall) =>
        townHall.world.GetSystem<TownSystem>().SearchTown(townHall) is not { isDestroyed: false } town ? null
            : conditionsOfTownHallDestrucitonTable_[town.town.id] = CreateConditionsOfTownHallDestruction(townHall);

    private static ConditionOfTownHallDestruciton[]? GetConditions(Entity townHall) =>
        townHall.world.GetSystem<TownSystem>().SearchTown(townHall) is { isDestroyed: false } town
            ? conditionsOfTownHallDestrucitonTable_.GetValueOrDefault(town.town.id) : null;

    public static bool CanDestructTownHall(Entity townHall) =>
        (GetConditions(townHall) ?? UpdateConditionsOfTownHallDestruction(townHall)) is { } conditions
            && Array.TrueForAll(conditions, condition => condition.IsMet);

    /// <summary>
    /// Lists above the hall's foot what must be met before the hall can be demolished. The list moves down where a part of it would be hidden.
    /// </summary>
    /// <returns>Where the panel ends.</returns>
    public static int DrawConditionsOfTownHallDestruction(Graphics g, int x, int y, Entity townHall)
    {
        if (GetConditions(townHall) is not { } conditions) return y;
        int height = RowHeight * conditions.Length, side = PanelWidth / 2;
        x = Math.Clamp(x, side, Math.Max(view_.GetGameWidth() - side, side));
        y = Math.Max(y, height + PanelHeight);
        // Where the realm's values would hide the panel, it goes below them.
        if (townHall.world.GetSystem<StatusRenderSystem>().Covers(x + side, y - height - PanelHeight)) y = ValuesBottom + height + PanelHeight;
        Shape.DrawBox(g, x - side, y - height - PanelHeight, PanelWidth, height + PanelHeight, PanelColors);
        g.PushFont(10);
        g.SetColor(Color(241, 236, 223));
        g.FillRect(x - 81, y - height - 48, 162, 14);
        g.SetColor(AppData.ColorBlack);
        g.DrawString(Language.LT("タウンホール撤去条件"), x, y - height - 41, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        for (int i = 0; i < conditions.Length; i++)
        {
            int row = y - height - 29 + RowHeight * i;
            apdat_.resCom.DrawSeb(g, x - 80, row, ResCom.TickCross, conditions[i].IsMet ? 0 : 1);
            g.SetColor(AppData.ColorBlack);
            g.DrawString(conditions[i].Text, x - 69, row + 1);
        }
        TextLayout.Draw(g, Language.LT("銅貨箱や仲間ﾓﾝｽﾀｰも<br>あらかじめ避難ください。"), x - 81, y - 42, 162, 36, AppData.ColorBlack, 2,
            anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, ruby: true);
        g.PopFont();
        return y;
    }
}
