namespace game.slideBar;

/// <summary>Tells the player that a town is under attack.</summary>
public sealed class AttackNoticeBar(int id, Entity town) : SlideBar(id)
{
    private const int PaperLeft = 21;

    public readonly Entity town = town;

    public override int Category => SlideBarIds.CategorySlideBar;
    public override int Type => SlideBarIds.TypeTownAttackNotice;
    public override int Width => 120;
    public override int Height => 30;
    public override int Duration => 100;

    public override void Draw(Graphics g)
    {
        apdat_.resGame.DrawSeb(g, x, y, ResGame.AttackNotice);
        if (town.IsNullOrDestroyed()) return;
        // The notice shows who calls for help: the king, or else any resident of the town.
        Entity? caller = null;
        foreach (Entity resident in TownSystem.GetResidents(town.world, town, inFrined: false))
        {
            caller ??= resident;
            if (!resident.human.job.isKing) continue;
            caller = resident;
            break;
        }
        if (caller != null)
        {
            // The resident is cut off where the paper with the text begins: a weapon that they hold up would cover the text.
            g.PushImageClip(x - Width, y - Height, Width + PaperLeft, 2 * Height);
            SubForm.DrawHuman(g, caller, x + 9, y + 27, 0, ResChara.ArmedWait, Direction.RIGHT, frame);
            g.PopImageClip();
        }
        TextLayout.Draw(
            g, Language.LT("<co=ff0000><0></co>が\n攻め込まれています!", town.town.shownName), x + 24, y + 3, 94, 22, AppData.ColorBlack, 1,
            anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        GameView.AddTouch(g, GameView.ID_BUTTON, x, y, Width, Height, GameView.VALUE_TOWN_ATTACK_NOTICE_BUTTON | id);
    }

    public override bool Equals(SlideBar? other) => other is AttackNoticeBar bar && bar.town == town;
}
