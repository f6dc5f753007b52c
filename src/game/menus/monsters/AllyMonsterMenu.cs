namespace form;

/// <summary>What the menus about a monster that lives with a town share: the player can leaf through all monsters of that town.</summary>
public abstract class AllyMonsterMenu(Entity? monster) : SubForm
{
    protected Entity? monster_ = monster;
    protected List<Entity> neighbours_ = [];

    protected static readonly int monsterDataFill_ = Graphics.GetColorOfRGB(222, 219, 197), monsterBorder_ = Graphics.GetColorOfRGB(174, 239, 255),
        monsterFill_ = Graphics.GetColorOfRGB(79, 163, 184);

    internal static Entity? GetMonsterFacility(Entity monster) => MonsterSystem.GetHome(monster);

    protected Entity? MonsterTown => MonsterSystem.GetMonsterLivingTown(monster_!);

    /// <summary>
    /// Lists the monsters of the town, so that the player can leaf through them. If the shown monster is gone, closes the menu and answers false.
    /// </summary>
    protected bool FindTownMonsters()
    {
        if (monster_ is not { isDestroyed: false } monster)
        {
            Log.Info("[SubForm] 仲間モンスターがいません。(monster_ is null or destroyed.)");
            Pop();
            return false;
        }
        neighbours_ = MonsterTown is { } town ? [.. world_.GetSystem<MonsterSystem>().SearchAllyMonstersInTown(town)] : [];
        if (!neighbours_.Contains(monster)) neighbours_.Add(monster);
        (page_, pagesNum_) = (neighbours_.IndexOf(monster), neighbours_.Count);
        return true;
    }

    protected void TurnToMonster(int step) => monster_ = neighbours_[page_ = (page_ + step + pagesNum_) % pagesNum_];

    /// <summary>A window with the number of the monster, and arrows to the others.</summary>
    protected void DrawMonsterWindow(Graphics g, string title)
    {
        DrawWindow(g, title + " " + (page_ + 1) + "/" + pagesNum_);
        if (pagesNum_ > 1) DrawArrowLR(g, 14, 140, 18, Graphics.ANCHOR_TOP, KEY_BIT_LEFT, KEY_BIT_RIGHT);
    }

    /// <summary>A box with the monster in the building where it lives.</summary>
    public void DrawMonsterBox(Graphics g, int x, int y, Entity monster)
    {
        Lib.FillBox2(g, x, y, 90, 120, monsterBorder_, monsterFill_);
        if (GetMonsterFacility(monster) is { } facility) DrawScaledChipModel(g, facility.mapChip.data, x + 45, y + 107);
        g.PushClip(x + 1, y + 1, 88, 118);
        DrawMonsterEx(g, monster.monster.data, x + 45, y + 104, 0, Direction.RIGHT, loopCounter_, XL_SizeScale: 50);
        g.PopClip();
    }

    public void DrawMonsterLvAndExpGauge(Graphics g, int x, int y, Entity monster, int anchor)
    {
        MonsterComponent component = monster.monster;
        string level = component.level + "/" + component.maxLevel;
        int width = Lib.StringWidth(g, level);
        int left = x - ((anchor & Graphics.ANCHOR_CENTER) != 0 ? (width + 53) / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? width + 53 : 0);
        g.DrawString2(level, left, y + 6, LeftMiddle, AppData.ColorBrown);
        GaugeSystem.DrawGauge(g, left + width + 2, y + 1, ResGauge.Images.BarExperience, component.expRate);
        apdat_.resCom.DrawNum(g, component.exp, left + width + 27, y + 5, ResCom.DigitsSmall, Centre);
    }
}
