using balance;

// How many games, up to which rank of a town, the first one's seed, and after how many hours of play to give up.
int Read(int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;

int games = Read(0, 1), rank = Read(1, 30), seed = Read(2, 1), hours = Read(3, 100);
for (int i = 0; i < games; i++)
{
    using var game = new Game(seed + i);
    var player = new Player(game);
    var diary = new Diary(game, player);
    Console.WriteLine($"Game {seed + i}");
    while (game.Rank < rank && game.Minutes < 60 * hours && game.Errors == "")
    {
        game.Pass(Player.Pause);
        diary.Write();
        player.Act();
        diary.Remember();
    }
    diary.Sum();
    if (game.Errors != "") Console.WriteLine(game.Errors);
}
