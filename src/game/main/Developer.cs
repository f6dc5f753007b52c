using lumet.tarn.map;

namespace main;

/// <summary>What the command line turns on for developers: their buttons, the log, and pictures over the map of what goes on inside.</summary>
public static class Developer
{
    private const string DEBUG = "debug", Prefix = "DEBUG_DISP_";

    private static readonly Dictionary<string, int> overlays_ = typeof(DebugVisualizeSystem).GetFields()
        .Where(field => field.Name.StartsWith(Prefix))
        .ToDictionary(field => field.Name[Prefix.Length..].ToLowerInvariant(), field => (int)field.GetRawConstantValue()!);

    public static bool IsOn { get; private set; }

    /// <summary>What is shown over the map for developers as soon as a world begins, as flags.</summary>
    public static int Overlays { get; private set; }

    /// <summary>The menu to show at once, in a game of its own that touches nobody's saves.</summary>
    public static int? Menu { get; private set; }

    /// <summary>One of <see cref="Showcase.Screens"/> to show at once, in a game of its own that touches nobody's saves.</summary>
    public static string? Screen { get; private set; }

    /// <summary>The folder into which the tour puts a picture of every menu. The tour plays a game of its own, too, which touches nobody's saves.</summary>
    public static string? Tour { get; private set; }

    /// <summary>The menus that the tour visits; when none is named, it visits all.</summary>
    public static string[] TourStops { get; private set; } = [];

    /// <summary>Shows the strip with the game's banners, which otherwise lies hidden below the screen.</summary>
    public static bool ShowsBanner { get; internal set; }

    /// <summary>The code of a language to play in, such as "de".</summary>
    public static string? Language { get; internal set; }

    /// <summary>The size of the window, in pixels.</summary>
    public static (int Width, int Height)? Size { get; private set; }

    /// <summary>What to open as soon as the title screen shows its menu.</summary>
    private static Action? opening_;

    /// <summary>A fight against a boss begins at once.</summary>
    public static bool IsFight { get; private set; }

    public static bool IsShowcase => Menu != null || Screen != null || Tour != null || IsFight;

    /// <summary>Whether the game is only tried out, away from everybody's saves.</summary>
    public static bool IsTrial => IsShowcase || ground_ != null;

    /// <summary>A small world with two towns, to try out what takes long in a large one.</summary>
    public static bool IsSmallWorld => ground_ == "small";

    /// <summary>Whether each world that begins writes its map into the game's folder.</summary>
    public static bool WritesMap { get; private set; }
    /// <summary>Whether each world that begins writes a file into the game's folder that tells for every cell whether a save holds it.</summary>
    public static bool WritesMarks { get; private set; }

    private static readonly Dictionary<string, Func<IMapGenerator>> grounds_ = new()
    {
        ["grown"] = () => new CellularAutomatonMapGenerator(),
        ["random"] = () => new RandomMapGenerator(),
        ["small"] = () => new CellularAutomatonMapGenerator(),
    };

    /// <summary>The keyboard plays as a gamepad.</summary>
    public static bool HasKeyPad { get; private set; }

    private static bool startsAllSteps_;
    private static string? ground_;
    private static Map? map_;

    /// <summary>The map to play on instead of the island, always the same one. Null for the island.</summary>
    internal static Map? MakeMap(int width, int height) => ground_ == null ? null : map_ ??= grounds_[ground_]().Generate(width, height);

    private static readonly Dictionary<string, Action> switches_ = new()
    {
        ["splash"] = () => Config.SPLASH = 1,
        ["profiler"] = () => Profiler.ChangePattern(),
        ["trophies"] = () => opening_ = () => FormManager.GetInstance().Push(new lumet.tarn.form.TrophyManagementForm()),
        ["fight"] = () => IsFight = true,
        ["pad"] = () => HasKeyPad = true,
        ["banner"] = () => ShowsBanner = true,
        ["tutorial"] = () => startsAllSteps_ = true,
        ["write_map"] = () => WritesMap = true,
        ["write_marks"] = () => WritesMarks = true,
    };

    /// <summary>The options with a word behind them. Each answers whether it can use that word.</summary>
    private static readonly Dictionary<string, Predicate<string>> choices_ = new()
    {
        ["message"] = text => Set(() => opening_ = () => Main.GetInstance().StartGUI_Dialog(Dialog.DIALOG_YESNO, cfg.MyConfig.APPLI_TITLE, text, null)),
        ["caption"] = text => Set(() => opening_ = () => MakeCaption(text)),
        ["language"] = code => Set(() => Language = code),
        ["size"] = size => size.Split('x') is [var w, var h] && int.TryParse(w, out int width) && int.TryParse(h, out int height)
            && Set(() => Size = (width, height)),
        ["tour"] = folder => Set(() => Tour = folder),
        ["only"] = menus => Set(() => TourStops = menus.ToLowerInvariant().Split(',')),
        ["menu"] = name => Showcase.Types.TryGetValue(name.ToLowerInvariant(), out int type) && Set(() => Menu = type),
        ["screen"] = name => Showcase.Screens.ContainsKey(name) && Set(() => Screen = name),
        ["map"] = kind => grounds_.ContainsKey(kind) && Set(() => ground_ = kind),
    };

    private static bool Set(Action set)
    {
        set();
        return true;
    }

    /// <summary>
    /// Reads the words of the command line: "debug", then overlays and options. When one isn't known it answers a text that lists
    /// them, else null.
    /// </summary>
    public static string? Read(string[] words)
    {
        if (words.Length == 0) return null;
        if (words[0] != DEBUG) return Help;
        for (int i = 1; i < words.Length; i++)
        {
            string next = words.ElementAtOrDefault(i + 1) ?? "";
            if (overlays_.TryGetValue(words[i], out int overlay)) Overlays |= overlay;
            else if (switches_.TryGetValue(words[i], out Action? turnOn)) turnOn();
            else if (next != "" && choices_.TryGetValue(words[i], out Predicate<string>? take) && take(next)) i++;
            else return words[i] == "menu" ? $"Menus: {string.Join(' ', Showcase.Types.Keys)}" : Help;
        }
        IsOn = true;
        return null;
    }

    private static string Help => $"""
        Words that the game knows: {DEBUG}, and behind it any of
          menu NAME       shows a menu at once, in a realm that has something of everything; without a name lists them
          screen NAME     shows one that nothing in the game leads to: {string.Join(' ', Showcase.Screens.Keys)}
          fight           begins a fight against a boss at once
          pad             the keyboard plays as a gamepad: arrows, Return (A), Escape (B), X, Y, Q and E (shoulders), Z and C (triggers),
                          I, J, K, L (right stick); Insert pulls it out and plugs it in
          tour FOLDER     puts a picture of every menu there
          only A,B        those menus alone
          splash          begins with the maker's picture
          profiler        what a frame's time goes to; F9 shows it otherwise, and hides it
          caption TEXT    paints a golden caption into content/graphics_font, in a window 480 wide
          message TEXT    the framework's own message box
          trophies        unlocks and resets a store's trophies
          language CODE   plays in another language, such as de
          size 1280x720   opens a window of this size
          banner          shows the strip of banners that lies below the screen
          tutorial        begins every step of the guide, whether its time has come or not
          map KIND        begins a game on another map: {string.Join(", ", grounds_.Keys)}
          write_map       writes the map of the world that begins into the game's folder
          write_marks     writes which of its cells a save holds, and shows them
          {string.Join(' ', overlays_.Keys)}
                          over the map, what goes on inside
        """;

    /// <summary>Applies the command line's options to the program's settings.</summary>
    internal static void Apply()
    {
        if (IsOn) Config.PRINT = true;
        // The buttons for developers would cover the menus that are to be looked at.
        if (IsOn && !IsShowcase && !HasKeyPad && opening_ == null) Config.DEBUG = Config.DEBUG_SLOW = true;
        TutorialSystem.ExecutesAllForDebug = startsAllSteps_;
        if (Tour != null) Config.FPS_UNLIMITED = true;
    }

    /// <summary>Called in each frame.</summary>
    internal static void Update()
    {
        if (!IsOn) return;
        if (KInput.GetKeyDown(lumet.host.KeyCode.F9)) Profiler.ChangePattern();
        if (opening_ == null || AppData.GetInstance().frmBoot_ is not { State: BootForm.STATE_MENU }) return;
        Action open = opening_;
        opening_ = null;
        open();
    }

    /// <summary>Paints a caption into a picture, whose file is called after the caption's letters and digits.</summary>
    private static void MakeCaption(string text)
    {
        GraphicsFont.ProjectFolder = "content";
        string name = string.Concat(text.ToLowerInvariant().Select(c => char.IsLetterOrDigit(c) ? c : '-'));
        GraphicsFont.Create(new GraphicsFont.Data(name, text, 24, 1, "255,246,190|246,190,66|214,123,33", null, "60,20,30,160", "74,28,40|255,250,225"),
            enforce: true);
    }

    /// <summary>Plays in the language of the command line, also in one that players can't choose yet.</summary>
    internal static void ChooseLanguage()
    {
        if (Language != null && !lumet.tarn.util.Language.SetLanguagePack(Language + ".csv", null, save: false)) Log.Error($"There's no language {Language}.");
    }
}
