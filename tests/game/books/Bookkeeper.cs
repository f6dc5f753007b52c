using balance;

namespace tests.books;

/// <summary>
/// Lets a realm live, with a sensible player and one who does whatever is possible, closes the game now and then and goes on. Tells when something that somebody
/// owns is gone, or somebody is stuck.
/// </summary>
internal sealed class Bookkeeper(int seed)
{
    /// <summary>The sensible player acts each so many steps, and the map is looked at.</summary>
    private const int Player = 12, Map = 60;
    /// <summary>After so many minutes at most the game is closed and gone on with.</summary>
    private const double Sitting = 6;

    private readonly System.Random dice_ = new(seed);
    private readonly Findings findings_ = new();

    /// <summary>What was done.</summary>
    public string Done { get; private set; } = "";

    /// <param name="realm">A folder with a save, as those of <c>tools/balance</c>.</param>
    /// <returns>What was found; null when all is well.</returns>
    public string? Keep(string realm, double minutes)
    {
        string work = Directory.CreateTempSubdirectory("books").FullName;
        try
        {
            Dictionary<string, long>? saved = null;
            double sitting = Math.Min(Sitting, minutes / 2);
            for (int games = 0; minutes > 0; games++)
            {
                using var game = new Game(seed + games, realm, () => CompareWithSave(saved));
                Live(game, sitting);
                minutes -= sitting;
                if (game.Errors != "") findings_.Tell("The game has caught a failure", game.Errors);
                if (game.Errors != "" || minutes <= 0) break;
                game.Save(realm = Path.Combine(work, $"{games}"));
                saved = Books.Count();
            }
        }
        finally
        {
            Directory.Delete(work, recursive: true);
        }
        return findings_.Text;
    }

    private void CompareWithSave(Dictionary<string, long>? saved)
    {
        if (saved != null)
            Books.Compare(saved, Books.Count(), (holding, change) => findings_.Tell($"{holding.Split(' ')[0]} {(change > 0 ? "appears" : "is lost")} with the next start", $"{holding} {change:+0;-0}"));
    }

    private void Live(Game game, double minutes)
    {
        var books = new Books(findings_);
        var player = new Player(game);
        var deeds = new Deeds(dice_, findings_);
        // Some players hardly let anybody come to rest, others watch.
        int haste = dice_.Next(5, 50);
        books.LookAtMap();
        for (int step = 1; game.Minutes < minutes && game.Errors == ""; step++)
        {
            int frames = dice_.Next(4, 24);
            books.Begin();
            game.Pass(frames);
            findings_.Frame += frames;
            books.End();
            books.Look();
            if (step % Map == 0) books.LookAtMap();
            if (step % Player == 0) player.Act();
            if (dice_.Next(100) < haste) deeds.DoAny();
        }
        books.LookAtMap();
        Done += deeds.Done + "\n";
    }
}
