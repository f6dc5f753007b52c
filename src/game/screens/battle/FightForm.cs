namespace form;

/// <summary>A fight in a world and on a screen of its own. The realm waits meanwhile.</summary>
public abstract class FightForm(int id) : MyFormBase(id)
{
    protected Offscreen? offscreen_;
    private Pos oldCursorPos_;

    public override bool Init()
    {
        base.Init();
        int[] ints = apdat_.save.ints!;
        oldCursorPos_ = new Pos(ints[AppData.SAVEI_CURSOR_X], ints[AppData.SAVEI_CURSOR_Y]);
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        offscreen_?.Dispose();
        offscreen_ = null;
        return true;
    }

    protected void Run(World world, int passes)
    {
        apdat_.ClearZSortObjects();
        for (int i = 0; i < passes && apdat_.IsTopForm(this) && _update(world, i); i++) { }
        world.LateUpdate();
    }

    private bool _update(World world, int frameCount)
    {
        if (dialog_ != null) return true;
        if (frameCount > 0 && formMan_.GetTopForm() != this) return false;
        apdat_.UpdateImageAnimations();
        world.Update(frameCount);
        return true;
    }

    protected void ReturnToRealm(World world)
    {
        world.Destroy();
        Worlds.Instance.Main.Active = true;
        KeepRealmInView();
    }

    /// <summary>Puts the realm's view back, which the world of the fight has moved.</summary>
    protected void KeepRealmInView() => apdat_.frmGame.SetCursor(oldCursorPos_.x, oldCursorPos_.y);
}
