namespace form;

/// <summary>Names the button of the map on which the mouse rests. It's drawn after all buttons.</summary>
internal sealed class ButtonNames
{
    /// <summary>How long the mouse must rest on a button, in updates.</summary>
    private const int RestFrames = 8;
    private const int Height = 16, Gap = 2;

    private readonly GameView view_ = GameView.GetInstance();
    /// <summary>The touch value of the button below the mouse, and the frame in which the mouse came to it.</summary>
    private int pointed_, since_;

    public void Draw(Graphics g)
    {
        TouchComponent? button = Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Mouse && !KInput.anyKey ? FindPointed() : null;
        if (button?.value != pointed_) (pointed_, since_) = (button?.value ?? 0, IApplication.TotalFrames);
        if (button != null && IApplication.TotalFrames - since_ >= RestFrames) Draw(g, button, Language.LT(ButtonKeys.GetName(button.value)!));
    }

    private TouchComponent? FindPointed()
    {
        (int x, int y) = view_.MousePoint;
        for (int i = 0; i < view_.GetComponentLength(); i++)
            if (view_.GetComponent(i) is { id: GameView.ID_BUTTON } area && x >= area.x && x < area.x + area.width && y >= area.y && y < area.y + area.height
                && ButtonKeys.GetName(area.value) != null) return area;
        return null;
    }

    /// <summary>
    /// The name stands above its button. At the screen's upper edge it stands below the button, and in the column at the right edge it stands left of it.
    /// </summary>
    private void Draw(Graphics g, TouchComponent button, string name)
    {
        (int left, int top, int w, int h) = button.drawn ?? (button.x, button.y, button.width, button.height);
        g.PushFont(10);
        int width = g.StringWidth(name) + 12, screen = view_.GetGameWidth();
        bool isAtSide = MenuSystem.GetNumber(button.value) > 0 && left > screen / 2;
        int x = isAtSide ? left - width - Gap : Math.Clamp(left + (w - width) / 2, Gap, screen - width - Gap);
        int y = isAtSide ? top + (h - Height) / 2 : top < Height + Gap ? top + h + Gap : top - Height - Gap;
        AppData.GetInstance().DrawFukidashi(g, x, y, width, Height, -1000, 0, flipEdge: false);
        g.DrawString2(name, x + width / 2, y + Height / 2, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, AppData.ColorBlack);
        g.PopFont();
    }
}
