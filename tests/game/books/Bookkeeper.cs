using balance;
using lumet.tarn.io;

namespace tests.books;

/// <summary>
/// Lets a realm live, with a sensible player and one who does what has hardly been done yet. Now and then the game is closed and gone on with. Tells when
/// something that somebody owns is gone, or somebody is stuck.
/// </summary>
internal sealed class Bookkeeper
{
    /// <summary>After how many steps the sensible player acts, and the map is looked at.</summary>
    private const int StepsOfPlayer = 40, StepsOfMap = 60;
    /// <summary>
    /// After so many minutes at most the game is closed and gone on with, and after so many times the realm is as it was at first: deeds wear it out.
    /// </summary>
    private const double Sitting = 3, Sittings = 6;

    private readonly int seed_;
    private readonly System.Random dice_;
    private readonly Findings findings_;
    private readonly Books books_;
    private readonly Dictionary<(string? Deed, string? Moment), int> done_ = [];
    private readonly HashSet<Entity> putDown_ = [];
    private bool isRaided_, hasDied_;

    public Bookkeeper(int seed)
    {
        (seed_, dice_, findings_) = (seed, new(seed), new());
        books_ = new(findings_);
    }

    /// <summary>How often each deed was done.</summary>
    public string Done => string.Join('\n', done_.Where(pair => pair.Key is { Deed: not null, Moment: null }).OrderBy(pair => pair.Key.Deed)
        .Select(pair => $"{pair.Value} {pair.Key.Deed}"));

    /// <param name="realm">A folder with a save, as those of <c>tools/balance</c>.</param>
    /// <returns>What was found; null when all is well.</returns>
    public string? Keep(string realm, double minutes)
    {
        string work = Directory.CreateTempSubdirectory("books").FullName, save = realm;
        double sitting = Math.Min(Sitting, minutes / 2);
        try
        {
            for (int games = 0; minutes > 0; games++)
            {
                bool isGoneOnWith = save != realm;
                using var game = new Game(seed_ + games, save, () => findings_.Count((_, _) => !isGoneOnWith, "with a new start"));
                var deeds = new Deeds(dice_, findings_, done_);
                Live(game, deeds, sitting);
                minutes -= sitting;
                if (game.Errors != "" || minutes <= 0) break;
                Close(game, deeds, save = Path.Combine(work, $"{games}"));
                if (games % Sittings == Sittings - 1) save = realm;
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

    private void Live(Game game, Deeds deeds, double minutes)
    {
        var player = new Player(game);
        Game.World.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, (_, byAttack) => isRaided_ |= byAttack);
        Game.World.AddEventHandler<Entity>(EventType.Dropoff, load => putDown_.Add(load));
        Game.World.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, _ => hasDied_ = true);
        // Some players hardly let anybody come to rest, others watch.
        int haste = dice_.Next(50, 100);
        books_.LookAtMap();
        findings_.Count((_, _) => true);
        for (int step = 1; game.Minutes < minutes && game.Errors == ""; step++)
        {
            LetTimePass(game, dice_.Next(4, 24));
            if (step % StepsOfMap == 0) books_.LookAtMap();
            if (step % StepsOfPlayer == 0)
            {
                player.Act();
                findings_.Count((_, _) => true);
            }
            if (dice_.Next(100) < haste) deeds.DoRarest();
            books_.Look();
        }
        books_.LookAtMap();
    }

    private void LetTimePass(Game game, int frames)
    {
        isRaided_ = hasDied_ = false;
        putDown_.Clear();
        var loads = Books.GetLoads().ToArray();
        game.Pass(frames);
        // While a scene holds the map nobody gets on with anything.
        if (!Game.World.systemManager.isPause) findings_.Frame += frames;
        findings_.Count(MayChange, "while nobody does anything");
        // A store takes a load in as a new one.
        foreach ((Entity load, var owned, Entity holder) in loads)
            if (load.isDestroyed && !putDown_.Contains(load) && findings_.Changes.GetValueOrDefault(owned) < 0)
                findings_.TellOnce("A load vanishes from somebody's hands", load.id, $"{owned.Name ?? owned.Kind}, {Findings.Describe(holder)}");

        // What raiders beat down is gone with all that is in it, and nobody lives for ever.
        bool MayChange((string Kind, string? Name) owned, long change) =>
            change > 0 || isRaided_ || hasDied_ || !Ledger.Lasting.Contains(owned.Kind) && !IsLeftBehind(owned);
        // What a party has found comes out as a chest.
        bool IsLeftBehind((string Kind, string? Name) owned) =>
            owned.Kind == "find" && findings_.Changes.GetValueOrDefault(("chest", owned.Name)) <= 0;
    }

    /// <summary>Half of the players close the window in the same moment in which they do something.</summary>
    private void Close(Game game, Deeds deeds, string folder)
    {
        if (dice_.Next(2) == 0 && deeds.DoRarest(() =>
            {
                if (Game.State.SaveBeforeEnd() is { } failure) throw failure;
                GameRun.CopySaves(Storage.DataPath, Path.Combine(folder, "Velmoria"));
            })) return;
        game.Save(folder);
        findings_.Count((_, _) => true);
    }
}
