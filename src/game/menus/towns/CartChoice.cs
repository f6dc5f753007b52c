namespace form;

/// <summary>Small lists over the cart's settings.</summary>
public abstract class CartChoice : SubForm
{
    protected void InitChoices(int count, ScrollListElementRenderMethod draw)
    {
        ShowList(draw, count, width: 104, height: 27, area: 130);
    }

    protected void DrawChoice(Graphics g, string name, int x, int y)
    {
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.JobRow, 0);
        g.PushFont(10);
        g.DrawString2(name, x + 52, y + 13, Centre, Lib.BLACK);
        g.PopFont();
    }

    protected void UpdateChoice(Action choose)
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if ((uint)select_ >= (uint)scrollList_!.elementsNum) return;
            choose();
            Pop();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected void DrawChoices(Graphics g)
    {
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80), offset = Graph.Easing(15, 0, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, 120, 140);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawNoteBox(g, 0, offset, 120, 140);
        if (scrollList_!.elementsNum > 0) DrawScrollList(g, 4, offset + 5);
        else TextLayout.Draw(g, LT("他の街がありません"), 4, offset + 5, 112, 130, Lib.BLACK, 4, anchor: Centre);
        g.PopRenderMode();
    }
}
