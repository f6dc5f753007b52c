using balance;

// Plays until the whole island is awake and a town has the highest rank. "--saves FOLDER" keeps a save of each rank, the last evening and the end, "--from
// SAVE" goes on from one of them. Up to four numbers say how many games to play, up to which rank of a town, the first one's seed, and after how many
// hours of play to give up. "--evening 90" says how many minutes a day are played. "--map" shows how the towns are laid out in the end, "--towns" how each
// stands at every rank.
List<string> words = [.. args];
string? from = TakePath("--from"), saves = TakePath("--saves");
int minutes = int.Parse(Take("--evening") ?? "90");
bool showsMap = words.Remove("--map"), showsTowns = words.Remove("--towns");
int games = Read(0, 1), rank = Read(1, 100), seed = Read(2, 1), hours = Read(3, 100);
for (int i = 0; i < games; i++)
{
    using var game = new Game(seed + i, from);
    var player = new Player(game);
    var diary = new Diary(game, player, from != null);
    Console.WriteLine($"Game {seed + i}");
    double evening = game.Minutes + minutes;
    for (int last = game.Rank; game.Rank < rank && !game.IsOver && game.Minutes < 60 * hours && game.Errors == "";)
    {
        game.Pass(Player.Pause);
        int before = diary.Words;
        diary.Write();
        if (showsTowns && diary.Words > before) Ledger.Print();
        player.Act();
        game.Hurry(diary.IsDull);
        diary.Remember();
        if (game.Minutes >= evening - Player.Dusk) Player.ArrangeDates();
        if (game.Minutes >= evening)
        {
            evening += minutes;
            game.Rest();
            if (saves != null) game.Save(Path.Combine(saves, $"game{seed + i}-last"));
        }
        if (saves != null && game.Rank > last) game.Save(Path.Combine(saves, $"game{seed + i}-rank{last = game.Rank}"));
    }
    if (saves != null) game.Save(Path.Combine(saves, $"game{seed + i}-end"));
    diary.Sum();
    if (showsTowns) Ledger.Print();
    if (showsMap) TownMap.Print();
    if (game.Errors != "") Console.WriteLine(game.Errors);
}

string? Take(string option)
{
    int place = words.IndexOf(option);
    if (place < 0) return null;
    string value = words[place + 1];
    words.RemoveRange(place, 2);
    return value;
}

string? TakePath(string option) => Take(option) is { } path ? Path.GetFullPath(path) : null;

int Read(int place, int usual) => words.Count > place ? int.Parse(words[place]) : usual;
