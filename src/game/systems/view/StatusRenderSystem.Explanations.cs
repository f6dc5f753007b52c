namespace ecs;

// What the values in the corner are, and where they come from: told when a value first changes, when it's touched, and while the mouse rests on it.
public sealed partial class StatusRenderSystem : IUpdateSystem
{
    private const int LookInterval = 20, WordPauseFrames = 1200, PointedFrames = 8, NoValue = -1, Season = -2, SeasonWidth = 13;
    /// <summary>Players who have reached this rank know the materials that their town has, so these are no longer explained.</summary>
    private const int VeteranRank = 5;
    private const int NoteWidth = 168, NoteHeight = 42;

    /// <summary>How much the town had of each material when this system last looked.</summary>
    [NotSerialized] private readonly Dictionary<int, int> seen_ = [];
    [NotSerialized] private Entity? seenTown_;
    [NotSerialized] private int frame_, nextWord_;
    /// <summary>The value below the mouse, and for how long.</summary>
    [NotSerialized] private int pointed_ = NoValue, pointedFrames_;

    /// <summary>The line that explains one of the values on the screen, such as the town's rank.</summary>
    internal static string? Explain(int parameter) => parameter switch
    {
        Param.Coin => "Glints buy draws and haste. Errands, trophies and new ranks bring them.",
        Param.Rank when Worlds.Instance.Main.GetSystem<TownSystem>().currentTown is { isDestroyed: false } town && TownSystem.IsMaxTownRank(town) =>
            TownSystem.CanRaiseLimit ? "As high as a town can rise, for now. A curio lifts the limit." : "The highest rank there is.",
        Param.Rank => "The town's rank. Fog cleared and Dozers beaten fill its bar.",
        Param.Grass => "Grass, for plots, fields and studies. Meadows are full of it.",
        Param.Wood => "Wood. Nearly every building takes some. Trees and bushes have it.",
        Param.Food => "Food, for new ranks and studies. Fields and fishing bring it.",
        Param.Iron => "Iron, for stores, shops and studies. Rocks have it, and a mine has more.",
        Param.MagicStone => "Moonstone, for clever things. A mine has it, cinders and swamps, too.",
        Param.Stamina => "Pep. Outings and fights take it. Fetch more at the hall.",
        Season => "The season. Each day brings the next one. On winter nights, Dozers raid.",
        _ => null,
    };

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_;

    public void Update(int frameCount)
    {
        int pointed = FindPointed();
        (pointed_, pointedFrames_) = (pointed, pointed == pointed_ ? pointedFrames_ + 1 : 0);
        // Explanations of new values wait while the player reads about something that they have touched.
        if (++frame_ % LookInterval == 0 && apdat_.IsTopFormGame() && !world_.GetSystem<InfoSystem>().IsInfoOpen
            && world_.GetSystem<TownSystem>().currentTown is { isDestroyed: false } town)
            LookAt(town);
    }

    /// <summary>Explains a material when the town first gets some, or spends some.</summary>
    private void LookAt(Entity town)
    {
        bool isKnown = seenTown_ == town;
        seenTown_ = town;
        ref int told = ref apdat_.save.ints![AppData.SAVEI_VALUES_EXPLAINED];
        for (int id = Param.Grass; id <= Param.MagicStone; id++)
        {
            int value = Param.GetValue(town, id), bit = 1 << id;
            if ((told & bit) != 0) continue;
            if (!isKnown || !seen_.TryGetValue(id, out int last)) seen_[id] = value;
            else if (value != last && frame_ >= nextWord_ && !apdat_.IsFastForward)
            {
                told |= bit;
                nextWord_ = frame_ + WordPauseFrames;
                InfoSystem.Explain(world_, Explain(id)!);
            }
            if (value > 0 && apdat_.save.ints[AppData.SAVEI_BEST_TOWN_RANK] >= VeteranRank && !isKnown) told |= bit;
        }
    }

    private int FindPointed()
    {
        if (canvas_.GetCurrentInputDevice() != Canvas.InputDevices.Mouse || KInput.anyKey || !apdat_.IsTopFormGame()) return NoValue;
        return FindValue(view_.MousePoint.X, view_.MousePoint.Y);
    }

    /// <summary>Which value stands at a place of the view.</summary>
    internal int FindValue(int x, int y)
    {
        x -= view_.GetGameWidth() - PanelWidth;
        if (x < 0 || x >= PanelWidth || y < 0 || y >= PanelHeight || world_.GetSystem<TownSystem>().currentTown is not { isDestroyed: false } town)
            return NoValue;
        if (y < GoodsTop) return x < PanelWidth / 2 ? Param.Rank : Param.Coin;
        if (y >= PepTop) return x < SeasonWidth ? Season : Param.Stamina;
        int place = (y - GoodsTop) / GoodsHeight * 2 + x * 2 / PanelWidth, k = 0;
        ParameterComponent parameters = town.parameter;
        for (int i = 0; i < parameters.count; i++)
            if (parameters.paramSet.GetIdAt(i) is var id and not (Param.Coin or Param.Rank) && ++k == place) return id;
        return NoValue;
    }

    /// <summary>Tells of the value that was touched.</summary>
    internal void Touch(int x, int y)
    {
        if (Explain(FindValue(x, y)) is { } text) InfoSystem.Explain(world_, text);
    }

    /// <summary>Draws the explanation of the value below the mouse, left of the panel, where there's room.</summary>
    private void DrawNote(Graphics g)
    {
        int x = view_.GetGameWidth() - PanelWidth - NoteWidth - 4;
        if (pointedFrames_ < PointedFrames || x < 0 || !apdat_.IsTopFormGame() || Explain(pointed_) is not { } text) return;
        apdat_.DrawFukidashi(g, x, 2, NoteWidth, NoteHeight, -1000, 0, flipEdge: false);
        g.PushFont(10);
        TextLayout.Draw(g, Language.LT(text), x + 8, 5, NoteWidth - 16, NoteHeight - 6, AppData.ColorBlack, 1,
            anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
    }
}
