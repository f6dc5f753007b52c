/*
 * Paints the training screen and leaves the state that the training moves along as it is. OnDraw
 * sets the order of the layers, so what is painted later covers what came before. The front entry
 * of fillings_ decides where a gain is shown: potential has its own gauge in DrawPotential, and
 * another parameter gets the large gauge of DrawFilling. While feeding runs, the page arrows, the
 * parameter lists and the buttons below are left out. The item boxes are painted through
 * DrawResidentGrowItemBox, which OnDraw hands to DrawMaterials.
 */
namespace form;

// The screen on which residents are trained.
public partial class ResidentGrow
{
    protected override void OnDraw(Graphics g)
    {
        Entity human = resident_!;
        // Peeking leaves the entry in the queue, since Fill takes it out when its last step is
        // done. Entries behind it aren't shown yet.
        Filling? filling = fillings_.TryPeek(out Filling? first) ? first : null;
        DrawWindow(g, LT("<0>, <1>", [human.human.name, human.human.jobName]));
        if (!IsFeeding) DrawLeafArrows(g, 170, KEY_BIT_USER2, KEY_BIT_USER1);
        apdat_.resCom.DrawSeb(g, 2, 27, ResCom.StageWide);
        DrawSteps(g, canChoose: true);
        // The first condition that holds picks the pose: cheering wins over receiving, and
        // receiving over waiting for a throw. Cheering runs on its own counter so that it starts
        // from the beginning, while the other poses loop with loopCounter_.
        DrawHuman(g, human, 119, 90, 0, poseFrame_ >= 0 ? ResChara.Cheer
            : landings_.Count > 0 ? ResChara.Receive : flights_.Count > 0 ? ResChara.AwaitThrow : ResChara.ArmedWalk, Direction.RIGHT,
            poseFrame_ >= 0 ? poseFrame_ : loopCounter_);
        if (human.resident.town is { isDestroyed: false } town) DrawTownIcon(g, town.town.id, 119, 30, Graphics.ANCHOR_CENTER);
        DrawPageNumber(g, 168, 82);
        if (!IsFeeding)
        {
            DrawParameterLevelList(g, 53, 29, human, [Param.HP, Param.MP, Param.Energy]);
            DrawParameterLevelList(g, 147, 29, human, [Param.Attack, Param.Defense, Param.Agility, Param.Luck]);
            DrawParameterLevelList(g, 190, 29, human, [Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love]);
        }
        DrawPotential(g, human, filling);
        DrawLandings(g, 119, 80);
        // Potential is left out here because DrawPotential shows its gain. A parameter that the
        // resident doesn't have gives null and draws nothing.
        if (filling != null && filling.ParamId is not (0 or Param.Potential) && Param.Get(human, filling.ParamId) is { } param) DrawFilling(g, filling, param);
        DrawLevelUps(g, 119, 90, 88);
        Lib.FillBox2(g, 5, 96, 226, 102, cardFrame_, captionBox_);
        DrawMaterials(g, 119, 80, DrawResidentGrowItemBox, drawHint: null);
        DrawFeedingHint(g, "仲間にｽﾜｲﾌﾟして与えましょう");
        // Leaving before PushColumn keeps it paired with the PopOrigin below. OnUpdate and OnTouch
        // ignore the favourite key and the buttons of the sub menu during feeding as well.
        if (IsFeeding) return;
        PushColumn(g);
        DrawFavoriteSettingButton(g, 1, KeysBelow, human.human.isFavorite, KEY_BIT_USER4);
        DrawGrowSubMenu(g);
        g.PopOrigin();
    }

    private void DrawPageNumber(Graphics g, int x, int y)
    {
        g.PushFont(9);
        g.SetColor(Lib.WHITE);
        // Pages count from 0 inside, so page_ 0 of 12 reads "1/12".
        g.DrawStringBoldFast($"{page_ + 1}/{pagesNum_}", x, y, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.PopFont();
    }

    private void DrawPotential(Graphics g, Entity human, Filling? filling)
    {
        if (Param.Get(human, Param.Potential) is not { } potential) return;
        apdat_.resCom.DrawSeb(g, 53, 69, ResCom.AwakeningBox, Held is { IsJob: true } ? 1 : 0);
        g.PushFont(8);
        g.SetColor(Lib.WHITE);
        // At the maximum the sign and the count take turns with Blinks. The count is one less than
        // the level: level 1 reads as 0 awakenings, level 4 as 3.
        if (IsParamMax(Param.Potential) && Blinks) apdat_.resCom.DrawSebEx(g, 75, 81, ResCom.MaxBlink, frame: -1,
            anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
        else g.DrawString2(LT("覚醒 <0>回", potential.level - 1), 75, 71, Graphics.ANCHOR_CENTER);
        GaugeSystem.DrawGauge(g, 54, 80, ResGauge.Images.BarPotential, potential.expRate);
        g.DrawString2($"{potential.exp}/{potential.maxExp}", 75, 82, Graphics.ANCHOR_CENTER);
        // Total stays as it is while the gauge fills, unlike the number in DrawFilling, which
        // counts down with Left.
        if (filling is { ParamId: Param.Potential }) g.DrawStringBoldFast("+" + filling.Total, 98, 82, Lib.BLACK, TopLeft);
        g.PopFont();
        AddExplanation(g, 53, 69, 46, 24, ExplainAwakening);
    }

    private void DrawFilling(Graphics g, Filling filling, Parameter param)
    {
        Lib.FillBox2(g, 66, 30, 120, 16, darkEdge_, emptySlot_);
        DrawParameterIcon(g, 68, 32, param.id);
        apdat_.resCom.DrawSeb(g, 81, 35, ResCom.LevelSign);
        DrawDigits(g, param.level, ZhCN() ? 94 : 90, 35, ResCom.DigitsSmall, TopLeft);
        apdat_.resGame.DrawSeb(g, 104, 33, ResGame.ExpWord);
        DrawParameterExpGauge(g, param, 118, 32);
        // The number vanishes once Left is 0, though the gauge stays until Fill takes the entry
        // out of the queue.
        if (filling.Left > 0) DrawDigits(g, "+" + filling.Left, 189, 32, ResCom.DigitsStandard, TopLeft);
    }

    private void DrawResidentGrowItemBox(Graphics g, int index, int x, int y)
    {
        GrowItems_t material = materials_[index];
        int stock = GetStock(material);
        Lib.FillBox2(g, x, y, 40, 44, materialBorder_, materialFill_);
        DrawMaterial(g, material, x + 20, y + (material.IsJob ? 32 : Jp() ? 23 : 19));
        // A bonusType outside 0 to Param.End - 1 has no icon of its own, so the corner stays
        // empty.
        if (material.IsItem && Data.itemData[material.id].bonusType is var type and >= 0 and < Param.End) DrawParameterIcon(g, x + 2, y + 2, type);
        DrawDigits(g, LT("x<0>", stock), x + 38, y + 2, ResCom.DigitsSmall);
        DrawMaterialName(g, material.Name, x, y);
        DrawMaterialMarks(g, material, x, y, stock > 0);
    }

    /// <summary>Marks the parameters that the held item raises. While no item is held, those that the item with the id 1 raises are marked.</summary>
    public void DrawParameterLevelList(Graphics g, int x, int y, Entity entity, int[] paramIds)
    {
        // Held rights to a job count like an empty hand here and fall back to item 1. A bonusType
        // of 0 marks the whole list.
        int bonus = Data.itemData[Held is { IsItem: true } held ? held.id : 1].bonusType;
        // The row follows from the index, so a parameter that the entity lacks leaves a gap. With
        // y = 29 the rows lie at 29, 42 and 55.
        for (int i = 0; i < paramIds.Length; i++)
            if (Param.Get(entity, paramIds[i]) is { } param)
                DrawParameterLevelBox(g, x, y + 13 * i, param, bonus == 0 || Param.GetMatchsParams(bonus).Contains(param.id));
    }

    public void DrawParameterLevelBox(Graphics g, int x, int y, Parameter param, bool isSelected)
    {
        DrawLevelBox(g, x, y, param.id, param.level, isSelected);
        // A bar shows how near the next level is. At the highest one a blinking sign takes its place.
        if (param.levelRate < 100) g.FillRect(x + 14, y + 7, ExperienceWidth * param.expRate / 100, 2, experience_);
        // This starts where the bar ends: a levelRate of 99 still has the bar, 100 has the sign.
        if (param.levelRate > 99 && Blinks) apdat_.resCom.DrawSebEx(g, x + 42, y + 12, ResCom.MaxBlink, frame: -1, anchor: BottomRight);
    }

    public void DrawFavoriteSettingButton(Graphics g, int x, int y, bool favorite, int keyId)
    {
        // Frame 1 is the star of a favourite. The key given here is the one that the button stands
        // for, so the screen that draws it has to handle that key, as OnUpdate does with
        // KEY_USER4.
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, x, y, ResCom.FavouriteButton, favorite ? 1 : 0, keyId, TopLeft);
        g.PushFont(Latin() ? 8 : 10);
        // The word stands below the star, which shows whether somebody is a favourite.
        DrawInk(g, LT("お気に"), x + 18, y + 26, Centre);
        g.PopFont();
    }

    private void DrawGrowSubMenu(Graphics g)
    {
        int bottom = KeysBelow;
        DrawLockButton(g);
        // The value joins the kind of button with its number. OnTouch parts them again with the
        // masks Kind and Number, so the numbers must not reach into the bits of the kind.
        DrawGrowSubMenuButton(g, "装備", 86, bottom, GameView.VALUE_GROW_SUB_MENU_BUTTON | EquipmentButton);
        DrawGrowSubMenuButton(g, "技", 134, bottom, GameView.VALUE_GROW_SUB_MENU_BUTTON | SkillsButton);
        DrawGrowSubMenuButton(g, "ﾘｽﾄ", 4, KeysAbove, GameView.VALUE_GROW_SUB_MENU_BUTTON | ListButton);
        DrawFightersButton(g);
    }
}
