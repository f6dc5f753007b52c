namespace painter.people;

using Style = Func<Look, Piece[]>;

/// <summary>
/// What a man or woman of a job wears. Both share the pictures of hands and feet, so arms, trousers and boots must be
/// alike. Arms have colours of their own: sleeve, forearm and hand. A coat hides the upper rows of the legs.
/// </summary>
sealed record Outfit(Look Look, Style Hair, Style? Hat, Style Body, Look Arms, Func<Look, Piece>? Beard = null, int Coat = 0)
{
    public Person Person()
    {
        var p = new Person(new() { ["face"] = Face(), ["body"] = Pair(16, 14, -8, -15, Body(Look)), ["foot"] = Limbs.Feet(Look, Coat), ["hand"] = Limbs.Arms(Arms) });
        Lay(p["face"], p);
        return p;
    }

    /// <summary>
    /// Paints the whole person lying on the ground into the face sheet, since the game draws the fallen with that part
    /// alone. A little shortened, because a notice has no more room.
    /// </summary>
    static void Lay(Canvas face, Person p)
    {
        var up = new Canvas(24, 32);
        void Put(string part, int u, int w, int h, int x, int y) => up.Draw(p[part].Cut(u, 0, w, h), x + 12, y + 32);
        Put("body", 0, 16, 14, -8, -15);
        Put("foot", 0, 16, 8, -8, -8);
        Put("hand", 0, 8, 8, 3, -13);
        Put("face", 24 * (int)Mood.Weary, 24, 28, -12, -32);
        Put("hand", 0, 8, 8, -9, -12);
        face.Draw(new Canvas(32, 24).Fill((x, y) => up[23 - y, x]), 24, 28);
    }

    /// <summary>Front above back, each outlined in its cell.</summary>
    static Canvas Pair(int w, int h, int x, int y, Piece[] art)
    {
        var sheet = new Canvas(w, 2 * h);
        for (int i = 0; i < 2; i++) sheet.Draw(new Canvas(w, h).Draw(art[i].Art, art[i].X - x, art[i].Y - y).Outline(Hue.Ink[1]), 0, i * h);
        return sheet;
    }

    /// <summary>The moods side by side; below them the back of the head, the whole person lying (see <see cref="Lay"/>), and the head in bed.</summary>
    Canvas Face()
    {
        var moods = Enum.GetValues<Mood>();
        var sheet = new Canvas(24 * moods.Length, 56);
        foreach (var mood in moods) sheet.Draw(Head(mood, Hat), 24 * (int)mood, 0);
        return sheet.Draw(Head(null, Hat), 0, 28).Draw(Head(Mood.Shut, Hat == Heads.Crown ? Hat : Heads.Nightcap), 56, 28);
    }

    /// <summary>One cell of the face sheet; no mood is the view from behind.</summary>
    Canvas Head(Mood? mood, Style? hat)
    {
        int back = mood == null ? 1 : 0;
        var cell = new Canvas(24, 28);
        void Draw(Piece p) => cell.Draw(p.Art, p.X + 12, p.Y + 33);
        foreach (var p in mood is { } m ? Heads.Front(Look, m) : Heads.Back(Look)) Draw(p);
        if (back == 0 && Beard != null) Draw(Beard(Look));
        Draw(Hair(Look)[back]);
        if (hat != null)
        {
            if (hat != Heads.Crown) Press(cell, hat(Look)[back]);
            Draw(hat(Look)[back]);
        }
        return cell.Outline(Hue.Ink[1]);
    }

    /// <summary>Makes room for a hat: no hair sticks out above or beside it, and the brim throws a shadow.</summary>
    static void Press(Canvas cell, Piece hat)
    {
        for (int x = 0; x < cell.W; x++)
        {
            int left = x - hat.X - 12, top = 0, low = hat.Art.H - 1;
            while (top <= low && hat.Art[left, top].None) top++;
            while (low >= top && hat.Art[left, low].None) low--;
            if (low < top) top = hat.Art.H / 2;
            else cell[x, low + hat.Y + 34] = cell[x, low + hat.Y + 34].Lit(-1);
            for (int y = 0; y < top + hat.Y + 33; y++) cell[x, y] = default;
        }
    }
}

/// <summary>A job with its two outfits and what it carries (rows of the equipment table, -1 nothing).</summary>
sealed record Job(string Name, int Id, int Group, int Weapon, int Shield, Outfit Man, Outfit Woman)
{
    public Person Person(bool woman) => (woman ? Woman : Man).Person().With(("weapon", Gear.Weapon(Weapon)), ("shield", Gear.Shield(Shield)),
        ("shadow", Others.Shadow()), ("bodyex", Others.Wounded()), ("gadget", Others.Crutch()), ("vehicle", Others.Mount()), ("blanket", Others.Blanket(Hue.Red)));
}

static class Jobs
{
    static readonly Dye Navy = new(Hue.Blue, -1), Crimson = new(Hue.Red, -1), Black = new(Hue.Ink, -1), Dark = new(Hue.Wood, -1);

    /// <summary>Colours of the arms: sleeve, forearm, hand.</summary>
    static Look Arms(Dye sleeve, Dye forearm, Dye hand) => new(sleeve, sleeve, sleeve, forearm, sleeve, hand);

    static Job Make(string name, int id, int group, int weapon, int shield, Func<bool, Outfit> outfit) => new(name, id, group, weapon, shield, outfit(false), outfit(true));

    public static readonly Job[] All =
    [
        Make("Raffle Winner", 0, 0, 16, 53, w => new(
            new(w ? Hue.Straw : Hue.Wood, Crimson, Hue.Teal, Hue.Teal, Hue.Yellow, Look.Fair), w ? Heads.Long : Heads.Short, Heads.Crown,
            Bodies.Royal, Arms(Crimson, Hue.Cloud, Look.Fair), Coat: 2)),
        Make("Neighbour", 5, 1, 39, -1, w => new(
            new(w ? Hue.Orange : Hue.Straw, Hue.Teal, Hue.Blue, Hue.Teal, Hue.Wood, Look.Fair), w ? Heads.Bun : Heads.Short, null,
            Bodies.Jumper, Arms(Hue.Teal, Hue.Teal, Look.Fair))),
        Make("Farmer", 20, 2, 27, -1, w => new(
            new(w ? Dark : Hue.Wood, Hue.Red, Hue.Blue, Hue.Straw, Hue.Leaf, Look.Tan), w ? Heads.Braids : Heads.Short, Heads.StrawHat,
            Bodies.Dungarees, Arms(Hue.Red, Look.Tan, Look.Tan))),
        Make("Carpenter", 21, 3, 35, -1, w => new(
            new(w ? Hue.Straw : Dark, Hue.Orange, Hue.Earth, Hue.Wood, Hue.Ash, Look.Fair), w ? Heads.Ponytail : Heads.Short, Heads.PaperHat,
            Bodies.Apron, Arms(Hue.Orange, Look.Fair, Look.Fair), w ? null : Heads.Beard)),
        Make("Night Guard", 10, 13, 16, 53, w => new(
            new(w ? Dark : Black, Navy, Navy, Hue.Yellow, Black, Look.Brown), w ? Heads.Bob : Heads.Short, Heads.Helmet,
            Bodies.Uniform, Arms(Navy, Navy, Hue.Cloud), w ? null : Heads.Moustache)),
        Make("Apprentice", 15, 15, 22, -1, w => new(
            new(w ? Hue.Red : Hue.Wood, Hue.Purple, Hue.Purple, Hue.Yellow, Hue.Earth, Look.Fair), w ? Heads.Curls : Heads.Tousled, Heads.WizardHat,
            Bodies.Robe, Arms(Hue.Purple, Hue.Purple, Look.Fair), Coat: 3)),
        Make("Shopkeeper", 23, 5, 39, -1, w => new(
            new(w ? Dark : Black, Hue.Pink, Hue.Earth, Hue.Teal, Hue.Wood, Look.Fair), w ? Heads.Ponytail : Heads.Short, Heads.Boater,
            Bodies.StripedApron, Arms(Hue.Cloud, Hue.Cloud, Look.Fair), w ? null : Heads.Moustache, Coat: 2)),
        Make("Smith", 27, 9, 35, -1, w => new(
            new(w ? Black : Hue.Ink, Hue.Red, Hue.Earth, Black, Black, Look.Tan), w ? Heads.Ponytail : Heads.Short, Heads.Bandana,
            Bodies.Apron, Arms(Look.Tan, Look.Tan, Dark), w ? null : Heads.Beard)),
    ];
}
