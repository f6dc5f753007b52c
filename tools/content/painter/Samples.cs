/*
 * Draws sheets and scenes of the art and saves them as PNG files, so that pictures can be judged
 * side by side. Paint is the way in: it makes the folder, picks out Dozers asked for by number,
 * then runs the families whose names were given. A family is a method that gets nothing but the
 * folder; it has the boards of its part of the art drawn and saves them under fixed file names.
 * The families hand nothing to one another, so each can be painted alone.
 */
using painter.people;

namespace painter;

/// <summary>
/// The pictures by which people judge the art: contact sheets and whole scenes, in which a new picture is seen beside the rest.
/// </summary>
public static class Samples
{
    /// <summary>
    /// The keys are the words that Paint understands, matched exactly, capitals included. "houses"
    /// stands apart from "world", so asking for "world" alone leaves world-houses.png unpainted.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> families_ = new()
    {
        ["world"] = World,
        ["houses"] = folder => world.Boards.Houses().Save($"{folder}/world-houses.png", 2),
        ["people"] = People,
        ["interface"] = Interface,
        ["items"] = Items,
        ["dozers"] = Dozers,
    };

    /// <summary>Paints samples into a folder: those that <paramref name="words"/> name, or all if it's empty. A number names the Dozer with that id.</summary>
    public static void Paint(string folder, IReadOnlyCollection<string> words)
    {
        // Has to come before the first Save. It does nothing if the folder is already there.
        Directory.CreateDirectory(folder);
        // Ids are compared as text, so "7" finds Dozer 7 but "07" finds none. A number also counts
        // as a word, so numbers alone give dozers-some.png and no family.
        var some = dozers.Cast.All.Where(d => words.Contains($"{d.Id}")).ToArray();
        // The sheet has one zoom, so a single XL among the chosen brings it down to 1 for all of
        // them.
        if (some.Length > 0) dozers.Boards.Moves(some).Save($"{folder}/dozers-some.png", some.Any(d => d.Size == painter.dozers.Size.XL) ? 1 : 2);
        foreach (var (name, paint) in families_)
            if (words.Count == 0 || words.Contains(name)) paint(folder);
    }

    private static void World(string folder)
    {
        var scene = world.Scene.Town();
        scene.Save($"{folder}/world-scene.png");
        scene.Save($"{folder}/world-scene-x3.png", 3);
        world.Boards.Terrain().Save($"{folder}/world-terrain.png");
        world.Boards.Fog().Save($"{folder}/world-fog.png");
        world.Boards.Wear().Save($"{folder}/world-wear.png");
        world.Boards.Paved().Save($"{folder}/world-paved.png");
        world.Boards.Island().Save($"{folder}/world-water.png");
        world.Boards.Colours().Save($"{folder}/palette.png");
        world.Boards.Plants().Save($"{folder}/world-nature.png");
        world.Boards.Built().Save($"{folder}/world-buildings.png");
        world.Boards.Things().Save($"{folder}/world-things.png", 2);
        world.Boards.Home().Save($"{folder}/world-house-parts.png");
    }

    private static void Items(string folder)
    {
        items.Boards.All().Save($"{folder}/items.png", 3);
        items.Boards.Sheets().Save($"{folder}/items-icons.png", 3);
    }

    private static void People(string folder)
    {
        var poses = new Poses(Resource.Text("poses.txt"));
        void Save(string name, Canvas art, int zoom) => art.Save($"{folder}/people-{name}.png", zoom);
        // First throws if no job has this name, so renaming a job that is asked for below stops
        // the people samples at run time.
        Person Who(string job, bool woman = false) => Jobs.All.First(j => j.Name == job).Person(woman);
        Person Cast(string pose, int i)
        {
            // Walks through the jobs in steps of 7 so that neighbouring poses show different
            // people, with women at odd numbers. With 20 jobs, i = 0 takes index 5, i = 1 takes 12
            // and i = 2 takes 19. If the number of jobs were a multiple of 7, the walk would keep
            // coming back to the same few.
            var who = Jobs.All[(i * 7 + 5) % Jobs.All.Length].Person(i % 2 == 1);
            // Hands the person what the pose is about. A pose not named here falls to the last
            // case and is shown without a prop, so a new pose that needs one needs a line here.
            return pose switch
            {
                "thrust-spear" => who.With(("weapon", Gear.Weapon(31))),
                "shoot-bow" => who.With(("weapon", Gear.Weapon(46))),
                "torch" => who.With(("weapon", Gear.Weapon(6))),
                "dig" => who.With(("weapon", Gear.Weapon(11))),
                "carry" or "carry-goods" or "ride-loaded" or "rescue" or "carry-animal" => who.With(("load", Others.Load(0))),
                "cart" or "cart-loaded" => who.With(("vehicle", Tools.Cart()), ("load", Others.Load(0))),
                "barrow" or "barrow-loaded" => who.With(("vehicle", Tools.Barrow()), ("load", Others.Load(0))),
                "bathe" => who.With(("bodyex", Tools.Bath())),
                "captive" => who.With(("bodyex", Tools.Tucked())),
                "talk" => who.With(("gadget", Tools.Gadgets[1]())),
                "cook-pan" => who.With(("gadget", Tools.Gadgets[2]())),
                "cook-pot" => who.With(("gadget", Tools.Gadgets[3]())),
                "cook-knife" => who.With(("gadget", Tools.Gadgets[4]())),
                "level-ground" => who.With(("weapon", Gear.Weapon(10))),
                "shoot-gun" => who.With(("weapon", Gear.Weapon(43))),
                "fish-cast" or "fish-wait" or "fish-bite" or "fish-pull" => who.With(("weapon", Gear.Weapon(7))),
                _ => who,
            };
        }

        Save("jobs", Boards.Everybody(poses), 3);
        Save("menus", Boards.Menus(poses), 3);
        Save("parts", Boards.Parts(poses, Who("Farmer").With(("shield", Gear.Shield(53)), ("shoes", Limbs.Shoes("grass")))), 3);
        Save("walk", Boards.Strip(poses, "walk", [Who("Neighbour")], [1, 0, 2, 3]), 3);
        Save("strike", Boards.Strip(poses, "strike", [Who("Raffle Winner"), Who("Carpenter", woman: true)], [1, 0]), 2);
        Save("poses", Boards.All(poses, Cast), 2);
        Save("film", Boards.Film(poses, Cast), 2);
        Save("weapons", Boards.Weapons(), 3);
        Save("wading", Village.Wading(poses), 3);
        var town = Village.Town(poses);
        Save("scene", town, 1);
        Save("scene-x3", town, 3);
    }

    private static void Interface(string folder)
    {
        (string Name, ui.Screen View)[] screens =
        [
            ("title", ui.Screens.Start()), ("play", ui.Screens.Play()), ("menu", ui.Screens.Menu()), ("residents", ui.Screens.Residents()),
            ("talk", ui.Screens.Talk()), ("rank-up", ui.Screens.RankUp()), ("shortage", ui.Screens.Shortage()), ("build", ui.Screens.Build()),
            ("loading", ui.Screens.Loading()),
        ];
        foreach (var (name, view) in screens) view.Save($"{folder}/ui-{name}.png");
        // Takes the first eight, which leaves out "loading", the ninth. A screen put in ahead of
        // it would push "build" or a later one off this sheet.
        ui.Boards.Side(4, [.. screens.Take(8).Select(s => s.View)]).Save($"{folder}/ui-screens.png");
        ui.Boards.AllSigns().Save($"{folder}/ui-signs.png");
        ui.Boards.Parts().Save($"{folder}/ui-parts.png");
        ui.Boards.Fonts().Save($"{folder}/ui-fonts.png");
        // Read last, so that texts noted while the screens and boards above were made are printed
        // too.
        foreach (string text in ui.Screen.Overflow) Console.WriteLine("leaves its box: " + text);
    }

    private static void Dozers(string folder)
    {
        void Save(string name, Canvas art, int zoom = 1) => art.Save($"{folder}/dozers-{name}.png", zoom);
        // The sheet follows the order of these ids. First throws if one of them is no longer in
        // the cast.
        dozers.Dozer[] first = [.. new[] { 0, 1, 6, 7, 12, 13, 18, 19, 44, 46 }.Select(id => dozers.Cast.All.First(d => d.Id == id))];
        var tall = dozers.Cast.All.Where(d => d.Size == painter.dozers.Size.XL).ToArray();
        Save("cast", dozers.Boards.Everybody(dozers.Cast.All), 2);
        Save("first", dozers.Boards.Moves(first), 2);
        Save("landlords", dozers.Boards.Moves(tall));
        Save("frames", dozers.Boards.Frames(dozers.Cast.Of("Teapest"), dozers.Cast.Of("Sockling"), dozers.Cast.Of("Wardrobber")), 2);
        // The XL ones are left out, and the rest goes in boards of up to 21 that are stacked into
        // one picture: 50 Dozers would make boards of 21, 21 and 8.
        Save("grounds", dozers.Boards.Stack([.. dozers.Cast.All.Except(tall).Chunk(21).Select(dozers.Boards.Grounds)]));
        Save("effects", dozers.Boards.Play());
        Save("eggs", dozers.Boards.Nest(), 4);
        Save("cards", dozers.Boards.Cards(dozers.Cast.All), 2);
        // The same fight is drawn without and with its flag, and Shadows.Save needs both pictures
        // to make one file.
        Canvas plain = new dozers.Fight(false).Draw(), marked = new dozers.Fight(true).Draw();
        dozers.Shadows.Save(plain, marked, $"{folder}/dozers-scene.png");
        dozers.Shadows.Save(plain, marked, $"{folder}/dozers-scene-x3.png", 3);
    }
}
