using balance;

namespace tests.books;

/// <summary>
/// Lets a realm live, with a sensible player and one who does whatever is possible. Now and then the game is closed and gone on with. Tells when something that
/// somebody owns is gone, or somebody is stuck.
/// </summary>
internal sealed class Bookkeeper(int seed)
{
    /// <summary>After how many steps the sensible player acts, and the map is looked at.</summary>
    private const int StepsOfPlayer = 12, StepsOfMap = 60;
    /// <summary>After so many minutes at most the game is closed and gone on with.</summary>
    private const double Sitting = 6;

    private readonly System.Random dice_ = new(seed);
    private readonly Findings findings_ = new();
    private bool isRaided_, hasDied_;

    /// <summary>How often each deed was done, a line for each time that the game was open.</summary>
    public string Done { get; private set; } = "";

    /// <param name="realm">A folder with a save, as those of <c>tools/balance</c>.</param>
    /// <returns>What was found; null when all is well.</returns>
    public string? Keep(string realm, double minutes)
    {
        string work = Directory.CreateTempSubdirectory("books").FullName;
        try
        {
            Dictionary<(string, string?), long>? saved = null;
            double sitting = Math.Min(Sitting, minutes / 2);
            for (int games = 0; minutes > 0; games++)
            {
                using var game = new Game(seed + games, realm, () =>
                {
                    if (saved != null) findings_.Compare(saved, Books.Count(), (_, _) => false, "with a new start");
                });
                Live(game, sitting);
                minutes -= sitting;
                if (game.Errors != "" || minutes <= 0) break;
                game.Save(realm = Path.Combine(work, $"{games}"));
                saved = Books.Count();
            }
        }
        catch (Exception e)
        {
            // What was found before often tells why. A game that has caught a failure throws it when it ends.
            findings_.Tell("Something has failed", e.ToString());
        }
        finally
        {
            Directory.Delete(work, recursive: true);
        }
        return findings_.Text;
    }

    private void Live(Game game, double minutes)
    {
        var books = new Books(findings_);
        var player = new Player(game);
        var deeds = new Deeds(dice_, findings_);
        Game.World.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, (_, byAttack) => isRaided_ |= byAttack);
        Game.World.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, _ => hasDied_ = true);
        // Some players hardly let anybody come to rest, others watch.
        int haste = dice_.Next(5, 50);
        books.LookAtMap();
        for (int step = 1; game.Minutes < minutes && game.Errors == ""; step++)
        {
            LetTimePass(game, dice_.Next(4, 24));
            books.Look();
            if (step % StepsOfMap == 0) books.LookAtMap();
            if (step % StepsOfPlayer == 0) player.Act();
            if (dice_.Next(100) < haste) deeds.DoAny();
        }
        books.LookAtMap();
        Done += deeds.Done + "\n";
    }

    private void LetTimePass(Game game, int frames)
    {
        isRaided_ = hasDied_ = false;
        var before = Books.Count();
        var loads = Books.GetLoads().ToArray();
        game.Pass(frames);
        // While a scene holds the map nobody gets on with anything.
        if (!Game.World.systemManager.isPause) findings_.Frame += frames;
        var now = Books.Count();
        findings_.Compare(before, now, MayChange, "while nobody does anything");
        // In a store it would still be counted.
        foreach ((Entity load, var owned, Entity holder) in loads)
            if (load.isDestroyed && now.GetValueOrDefault(owned) < before.GetValueOrDefault(owned))
                findings_.TellOnce("A load vanishes from somebody's hands", load.id, $"{owned.Name ?? owned.Kind}, {Findings.Describe(holder)}");

        // What raiders beat down is gone with all that is in it, and nobody lives for ever.
        bool MayChange((string Kind, string? Name) owned, long change) =>
            change > 0 || isRaided_ || hasDied_ || !Books.Lasting.Contains(owned.Kind) && !IsLeftBehind(owned);
        // What a party has found comes out as a chest.
        bool IsLeftBehind((string Kind, string? Name) owned) =>
            owned.Kind == "find" && now.GetValueOrDefault(("chest", owned.Name)) <= before.GetValueOrDefault(("chest", owned.Name));
    }
}
