using balance;

// How many games, until which rank of a town, and the first one's seed.
int Read(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;

int games = Read(0, 1), rank = Read(1, 30), seed = Read(2, 1), hours = Read(3, 60);
int looks = 0; double t0 = 0, t1 = 0, t2 = 0;
for (int i = 0; i < games; i++)
{
    using var game = new Game(seed + i);
    var player = new Player(game);
    var diary = new Diary(game, player);
    Console.WriteLine($"Game {seed + i}");
    while (game.Rank < rank && game.Minutes < 60 * hours && game.Errors == "")
    {
        var w = System.Diagnostics.Stopwatch.StartNew();
        game.Pass(Player.Pause);
        t0 += w.Elapsed.TotalMilliseconds; w.Restart();
        player.Act();
        t1 += w.Elapsed.TotalMilliseconds; w.Restart();
        diary.Write();
        t2 += w.Elapsed.TotalMilliseconds;
        if (looks % 10 == 0) { Console.WriteLine($"{game.Minutes:0.00} {t0:0} {t1:0} {t2:0}"); t0 = t1 = t2 = 0; }
        if (Environment.GetEnvironmentVariable("NEWS") != null && ++looks % 60 == 0) Console.WriteLine($"{game.Minutes:0.0} {DateTime.Now:mm:ss} " + string.Join(' ', RealmSystem.GetResidents(Game.World, false).Select(e => $"{e.human.job.name}/{e.ai.state}/{e.ai.phase}/{Param.GetRate(e, Param.HP)}")));
    }
    diary.Sum();
    if (game.Errors != "") Console.WriteLine(game.Errors);
}
