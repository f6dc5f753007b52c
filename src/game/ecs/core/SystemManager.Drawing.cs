namespace lumet.tarn.ecs;

// The two passes that draw. They change nothing in the world.
public sealed partial class SystemManager
{
    /// <summary>Only these screens show what systems draw over the world.</summary>
    private static readonly int[] drawingForms_ = [AppData.FORMID_GAME, AppData.FORMID_BATTLE, AppData.FORMID_EXPEDITION_BATTLE];

    private readonly List<IDrawSystem> drawSystems_ = [];
    private readonly List<IDynamicDrawSystem> dynamicDrawSystems_ = [];

    private void AddToDrawing(BaseSystem system)
    {
        AddTo(drawSystems_, system);
        AddTo(dynamicDrawSystems_, system);
    }

    private void ClearDrawing()
    {
        drawSystems_.Clear();
        dynamicDrawSystems_.Clear();
    }

    public void Draw(Graphics g)
    {
        if (lumet.tarn.form.FormManagerBase.GetInstance()?.GetTopForm() is not { } top || Array.IndexOf(drawingForms_, top.GetId()) < 0) return;
        for (int i = 0; i < drawSystems_.Count; i++)
        {
            if (!drawSystems_[i].NeedsDraw()) continue;
            drawSystems_[i].Draw(g);
            g.LeaveGround();
            // Texts of this system are drawn now, so that they lie under what the next one draws.
            g.FlushGLRender(false);
        }
    }

    public void DynamicDraw(Graphics g)
    {
        for (DrawTurn turn = DrawTurn.First; turn <= DrawTurn.Last; turn++) DynamicDraw(g, turn);
    }

    private void DynamicDraw(Graphics g, DrawTurn turn)
    {
        for (int i = 0; i < dynamicDrawSystems_.Count; i++)
            if (dynamicDrawSystems_[i].Turn == turn && dynamicDrawSystems_[i].NeedsDrawDynamic())
                dynamicDrawSystems_[i].DrawDynamic(g);
    }
}
