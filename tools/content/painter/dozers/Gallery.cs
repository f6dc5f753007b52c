namespace painter.dozers;

/// <summary>Dozers, eggs and effects for the game. The number of a Dozer's picture is 10 above its row in the table of monsters.</summary>
static class Gallery
{
    const int FirstDozer = 10, FirstEgg = 200, Moves = 24;

    public static IEnumerable<Work> All =>
    [
        .. Cast.All.Select(d => new Work("monster", $"{FirstDozer + d.Id}") { Picture = () => d.Sheet().ToPng() }),
        .. Enumerable.Range(0, 6).Select(i => new Work("monster", $"{i}") { Picture = () => Shadows.ToPng(i) }),
        .. Enumerable.Range(0, Moves).Select(i => new Work("monster", $"{i}") { Animation = () => Move(i) }),
        .. Effects.All.Select((e, i) => new Work("effect", $"{e.Id}") { Picture = () => Effects.Sheet(i).ToPng() }),
        new("effect", "0") { Animation = Effect },
        .. Loop(17, Signals.Dizzy, -15, -14), .. Loop(19, Signals.Sweat, -8, -16), .. Loop(24, Signals.Flame, -8, -24), .. Loop(35, Signals.Coin, -10, -10),
        .. Signals.Missiles.SelectMany(m => Loop(m.Animation, m.Draw, m.Picture == 27 ? -10 : -12, m.Picture == 27 ? -4 : -12, m.Picture)),
        new("effect", "36") { Frames = Signals.Rise }, new("effect", "39") { Frames = Signals.Home }, new("effect", "43") { Frames = ui.Overlay.Pulse },
        new("effect", "38") { Animation = () => new Animation(1).Add([new Key(0, Animation.Sheet, -50, -50, 100, 100)]), Sheet = ui.Overlay.Rays },
        new("effect", "44") { Animation = () => new Animation(1).Add([new Key(0, Animation.Sheet, -80, -40, 160, 80)]), Sheet = ui.Overlay.Pool },
        // chests and eggs: closed and open side by side
        new("material", "0") { Animation =
            () => new Animation(2).Add([new Key(0, $"{FirstEgg}", -8, -16, 16, 16), new Key(0, $"{FirstEgg}", -8, -16, 16, 16, 16)]) },
        new("material", "2") { Animation = () => new Animation(1).Add([new Key(0, $"{FirstEgg}", 0, 0, 16, 16)]) },
        .. Eggs.Names.Select((_, i) => new Work("material", $"{FirstEgg + i}") { Picture = () => Eggs.Sheet(i).ToPng() }),
    ];

    /// <summary>An animation, and the picture from which it cuts its frames.</summary>
    /// <param name="picture">The picture's number; −1 if it's the animation's own.</param>
    static IEnumerable<Work> Loop(int id, Func<Canvas[]> draw, int x, int y, int picture = -1)
    {
        if (picture < 0) picture = id;
        var frames = new Lazy<Canvas[]>(draw);
        yield return new("effect", $"{picture}")
        {
            Picture = () =>
            {
                var sheet = new Canvas(frames.Value.Sum(f => f.W), frames.Value[0].H);
                for (int i = 0; i < frames.Value.Length; i++) sheet.Draw(frames.Value[i], i * frames.Value[0].W, 0);
                return sheet.ToPng();
            },
        };
        yield return new("effect", $"{id}")
        {
            Animation = () => new Animation(frames.Value.Length).Add(
                [.. frames.Value.Select((f, i) => (Key?)new Key(0, $"{picture}", x, y, f.W, f.H, i * f.W))]),
        };
    }

    /// <summary>
    /// The animation of a Dozer's movement by its id: standing and walking come first, then wading, then the attack. Each has four facings for the sizes S to
    /// L, then four for XL.
    /// </summary>
    static Animation Move(int id)
    {
        var d = Cast.All.First(x => x.Size == Size.XL == (id / 4 % 2 == 1));
        int facing = id % 4, kind = id / 8, sunk = kind == 1 ? Dozer.Sinks(d.Size) : 0, shadow = kind == 1 ? d.Size == Size.XL ? 5 : 4 : (int)d.Size;
        var play = kind == 2 ? Motion.Attack : [.. Motion.Walk.Select(p => (p, 0))];
        (int X, int Y) Slide(int by) => (facing < 2 ? by : -by, (facing is 1 or 2 ? by : -by) / 2);
        return new Animation(play.Length)
            .Add([.. play.Select(f => Slide(f.Slide)).Select(s => (Key?)new Key(0, $"{shadow}", Shadows.X + s.X, Shadows.Y + s.Y, Shadows.W, Shadows.H))])
            .Add([.. play.Select(f => (f.Pose, At: Slide(f.Slide))).Select(f => (Key?)new Key(0, $"{FirstDozer + d.Id}",
                d.Cell.X + f.At.X, d.Cell.Y + sunk + f.At.Y, d.Cell.W, sunk > 0 ? -d.Cell.Y - sunk : d.Cell.H, f.Pose * d.Cell.W, facing * d.Cell.H))]);
    }

    static Animation Effect() =>
        new Animation(Effects.Frames).Add(
            [.. Enumerable.Range(0, Effects.Frames).Select(f => (Key?)new Key(0, "2", -24, -24, 48, 48, f % 5 * 48, f / 5 * 48))]);
}
