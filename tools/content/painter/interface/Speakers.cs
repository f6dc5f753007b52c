using painter.people;

namespace painter.ui;

/// <summary>
/// Everybody who talks to the player, in cells of 30 x 30, feet at the lower middle. Guides have a whole sheet of moods, the others one
/// picture.
/// </summary>
static class Speakers
{
    public const int Cell = 30;
    const int Columns = 6, Rows = 3;

    /// <summary>The cells of a guide's sheet. The first and the dismayed one must stay where they are: the game cuts them out itself.</summary>
    public const int Stand = 0, Talk = 1, Blink = 2, Smile = 3, Crouch = 4, Jump = 5, CheerDown = 6, CheerUp = 7, Dismayed = 16, HeadDown = 12;

    static Canvas Shift(Canvas art, int x, int y) => new Canvas(Cell, Cell).Draw(art, x, y);

    static Canvas Sheet(Func<int, Canvas?> draw)
    {
        var sheet = new Canvas(Cell * Columns, Cell * Rows);
        for (int i = 0; i < Columns * Rows; i++)
            if (draw(i) is { } art) sheet.Draw(art, i % Columns * Cell, i / Columns * Cell);
        return sheet;
    }

    // ---- Pim Quill ----

    /// <summary>His face is small: eyes behind glasses and a mouth; the rest is what he does with his clipboard.</summary>
    public static Canvas Clerk() => Sheet(cell => cell switch
    {
        Stand or 8 or 9 => Pim(shut: false, 0, 0),
        Talk => Pim(shut: false, 1, 0),
        Blink => Pim(shut: true, 0, 0),
        Smile => Pim(shut: true, 2, 0),
        Crouch => Shift(Pim(shut: true, 0, 0), 0, 1),
        Jump => Pim(shut: true, 2, 1),
        CheerDown => Pim(shut: true, 2, 0),
        CheerUp => Shift(Pim(shut: true, 2, 1), 0, -1),
        Dismayed => Pim(shut: false, 3, 0),
        HeadDown => Shift(Pim(shut: true, 3, 0), 0, 1),
        _ => null,
    });

    static Canvas Pim(bool shut, int mouth, int arm)
    {
        Canvas art = ui.Clerk.Bare.Copy();
        Ink skin = Hue.Skin[4], dark = Hue.Ink[0], red = Hue.Red[2];
        if (shut)
            // the eyes behind their glasses: a line instead of the white
            foreach (int x in (int[])[9, 15]) art.Rect(x, 12, 2, 3, skin).Rect(x, 13, 2, 1, dark);
        switch (mouth)
        {
            case 1: art.Rect(13, 17, 2, 2, red); break;
            case 2: art.Rect(12, 16, 1, 1, red).Rect(13, 17, 2, 1, red).Rect(15, 16, 1, 1, red); break;
            case 3: art.Rect(12, 18, 1, 1, red).Rect(13, 17, 2, 1, red).Rect(15, 18, 1, 1, red); break;
        }
        if (arm > 0)
        {
            // The clipboard goes up beside his head, and the sleeve with it.
            Canvas board = art.Cut(4, 20, 5, 7);
            art = new Canvas(Cell, Cell).Fill((x, y) => x is > 3 and < 9 && y is > 19 and < 27 ? default : art[x, y])
                .Rect(6, 18, 3, 2, Hue.Cloud[4]).Rect(8, 20, 1, 2, Hue.Cloud[4]).Rect(5, 17, 2, 2, skin).Draw(board, 2, 10);
        }
        return art.Outline(Hue.Ink[1]).Flip();
    }

    // ---- others, dressed by their trade ----

    static readonly Poses poses = new(Resource.Text("poses.txt"));

    /// <summary>Whoever doesn't fit into the cell stands a little lower: it's better to cut off the soles than the hat.</summary>
    static Canvas Pose(Person who, string pose, int frame, int lift = 0)
    {
        const int room = 8;
        var art = who.Draw(poses.Get(pose, 1), frame, Cell, Cell + room, 0).Art;
        int top = 0;
        while (Enumerable.Range(0, Cell).All(x => art[x, top].None)) top++;
        return art.Cut(0, Math.Min(top, room) + Math.Max(0, Math.Min(lift, top - room)), Cell, Cell);
    }

    public static Canvas Guide(string job, bool woman)
    {
        var who = Find(job, woman);
        return Sheet(cell => cell switch
        {
            Stand or 8 or 9 => Pose(who, "wait", 0),
            Talk => Pose(who, "cheer", 0),
            Blink => Pose(who, "wait", 34),
            Smile or CheerDown => Pose(who, "cheer", 2),
            Crouch => Shift(Pose(who, "wait", 34), 0, 1),
            Jump or CheerUp => Pose(who, "cheer", 8, 1),
            Dismayed => Pose(who, "hurt", 4),
            HeadDown => Shift(Pose(who, "hurt", 4), 0, 1),
            _ => null,
        });
    }

    static Person Find(string job, bool woman) =>
        Jobs.All.First(j => j.Name == job).Person(woman).With(("weapon", Gear.Weapon(-1)), ("shadow", new Canvas(16, 8)));

    static Canvas Portrait(string job, bool woman) => Pose(Find(job, woman), "wait", 0);

    /// <summary>The first number of the pictures that the table of characters names.</summary>
    public const int FirstPortrait = 200;

    /// <summary>In the order of the table of characters; null for Pim Quill, who has a whole sheet.</summary>
    public static Func<Canvas>?[] Portraits =>
    [
        () => Portrait("Neighbour", woman: true), Sock, null, () => Portrait("Tumbler", woman: false), () => Mutter(0), () => Portrait("Captain", woman: false),
        () => Portrait("Cook", woman: true), () => Portrait("Longboater", woman: false), () => Portrait("Doctor", woman: false),
        () => Portrait("Thinker", woman: false), () => Portrait("Dozer Friend", woman: true),
        () => Portrait("Smith", woman: false), () => Portrait("Ringer", woman: true), () => Portrait("Pathfinder", woman: false),
        () => Portrait("Porter", woman: true), () => Portrait("Day Tripper", woman: false),
        Yawn, () => Portrait("Tailor", woman: true),
    ];

    /// <summary>18 people of the events: the assistant first, from cell 8 on townsfolk who celebrate, the keeper of the Back Room last.</summary>
    public static Canvas Crowd()
    {
        (string Job, bool Woman)[] cast =
        [
            ("", false), ("Raffle Winner", false), ("Raffle Winner", true), ("Captain", false), ("Cook", true), ("Thinker", false), ("Smith", true),
            ("Porter", false), ("Farmer", true), ("Neighbour", false), ("Shopkeeper", true), ("Carpenter", false), ("Doctor", true), ("Ringer", false),
            ("Neighbour", true), ("Tumbler", true), ("Gentry", false), ("Tailor", true),
        ];
        var sheet = new Canvas(7 * Cell, 3 * Cell);
        for (int i = 0; i < cast.Length; i++)
        {
            var art = i == 0 ? Pim(shut: false, 0, 0) : i is 8 or 9 or 10 or 11 or 14 or 15 ? Pose(Find(cast[i].Job, cast[i].Woman), "cheer", 8)
                : Portrait(cast[i].Job, cast[i].Woman);
            sheet.Draw(art, i % 7 * Cell, i / 7 * Cell);
        }
        return sheet;
    }

    // ---- the sheep, the sock and the cloud ----

    /// <summary>Lady Mutter, Surveyor General: a sheep with a hat and opinions. 0 still, 1 talking, 2 eyes shut.</summary>
    public static Canvas Mutter(int mood)
    {
        var art = PixelMap.Read(Signs.Key, """
            .......TTTTTTT.......
            ......TUUUTTTTt......
            ......TUUTTTTTt......
            ......yYYYYyyyy......
            ...tTTTTTTTTTTTTTt...
            ....wwWWWWWWWWWww....
            ...wWWWWWWWWWWWWWw...
            .kkWWWsssssssssWWkk..
            kssWWsssssssssssWssk.
            .kkWssWWsssssWWssWk..
            ...WssWxsssssxWssW...
            ...wsssssssssssssw...
            ....wsssskkkssssw....
            .....sssskkkssss.....
            .....WssssssssW......
            ....WWWWsssssWWWW....
            ...WWWWWWWWWWWWWWw...
            ..WWWwWWWWwWWWWwWWw..
            ..WWWWWWWWWWWWWWWww..
            ..WWWWWwWWWWwWWWwww..
            ..wWWWWWWWWWWWWWwww..
            ...wWWwWWWwWWWwwww...
            ....wwwwwwwwwwwww....
            ......kkk...kkk......
            ......kkk...kkk......
            """);
        if (mood == 1) art.Rect(9, 13, 3, 2, Hue.Pink[3]);
        if (mood == 2) foreach (int x in (int[])[6, 13]) art.Rect(x, 9, 2, 2, Hue.Stone[2]).Rect(x, 10, 2, 1, Hue.Ink[0]);
        return Shift(art.Cut(-1, -1, 24, 27).Outline(Hue.Ink[1]), 4, 3);
    }

    static Canvas Sock() => dozers.Cast.Of("Sockling").Draw(1).Cut(25, 32, Cell, Cell);

    static Canvas Yawn() => PixelMap.Read(Signs.Key, """
        ..............CCC....
        ...........BBCCCCC...
        .........WWWBBBCCBB..
        ........BBWWWWBBB.GY.
        .......CBBBBWWWW..Yy.
        .......CCCCBBBBBB....
        ....wwWWWWWWWWWWWW...
        ..wWWWWWWWWWWWWWWWW..
        .wWWWWWWWWWWWWWWWWWw.
        .WWWWWWWWWWWWWWWWWWWw
        wWWWkkkkWWWWWkkkkWWWw
        wWWWWWWWWWWWWWWWWWWWw
        wWWWWWWWkkkkkWWWWWWww
        .WWWWWWkRRRRRkWWWWWw.
        .wWWWWWkrPPPrkWWWWww.
        ..wWWWWWkkkkkWWWWww..
        EEbvbvbvbvbvbvbvbvbEE
        DDvbvbvbvbvbvbvbvbvDD
        DDbvbvbvbvbvbvbvbvbDD
        DDDDDDDDDDDDDDDDDDDDD
        ddddddddddddddddddddd
        """).Cut(-1, -1, 23, 23).Outline(Hue.Ink[1]) is var art ? Shift(art, 3, 7) : art;
}
