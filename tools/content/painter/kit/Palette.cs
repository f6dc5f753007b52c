namespace painter;

/// <summary>One palette colour as a single byte: 0 = transparent, else 1 + ramp * 6 + step.</summary>
public readonly record struct Ink(byte Code)
{
    public bool None => Code == 0;
    public int Step => (Code - 1) % Ramp.Steps;
    public Ramp Ramp => Ramp.All[(Code - 1) / Ramp.Steps];
    public uint Rgb => Ramp.Rgb(Step);

    /// <summary>The colour some steps lighter (or darker, below 0) on its own ramp. Step 0 is kept for lines.</summary>
    public Ink Lit(int steps) => None || Step == 0 ? this : Ramp[Math.Clamp(Step + steps, 1, Ramp.Steps - 1)];

    /// <summary>The line colour of the same ramp.</summary>
    public Ink Line => None ? this : Ramp[0];

    /// <summary>The same step on another ramp: recolours clothes, roofs, leaves.</summary>
    public Ink On(Ramp other) => None ? this : other[Step];
}

/// <summary>Six steps of one hue: 0 line, 1 deep, 2 shade, 3 base, 4 light, 5 gleam.</summary>
public sealed class Ramp
{
    public const int Steps = 6;
    public static readonly IReadOnlyList<Ramp> All = Load();

    public string Name { get; }
    readonly int index;
    readonly uint[] rgb;

    Ramp(string name, int index, uint[] rgb) => (Name, this.index, this.rgb) = (name, index, rgb);

    public uint Rgb(int step) => rgb[step];
    public Ink this[int step] => new((byte)(1 + index * Steps + Math.Clamp(step, 0, Steps - 1)));
    public static Ramp Of(string name) =>
        All.FirstOrDefault(r => r.Name == name) ?? throw new ArgumentException($"no ramp '{name}' in palette.txt");

    static List<Ramp> Load()
    {
        using var text = new StreamReader(Resource.Open("palette.txt"));
        var list = new List<Ramp>();
        while (text.ReadLine() is { } line)
        {
            string[] part = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (part.Length == 0 || part[0][0] == '#') continue;
            if (part.Length != Steps + 1) throw new InvalidDataException($"palette.txt: '{part[0]}' needs {Steps} colours");
            list.Add(new Ramp(part[0], list.Count, part[1..].Select(c => Convert.ToUInt32(c, 16)).ToArray()));
        }
        return list;
    }
}

/// <summary>The ramps of palette.txt by name.</summary>
public static class Hue
{
    public static readonly Ramp
        Ink = Ramp.Of("ink"), Turf = Ramp.Of("turf"), Grass = Ramp.Of("grass"), Leaf = Ramp.Of("leaf"),
        Pine = Ramp.Of("pine"), Earth = Ramp.Of("earth"), Sand = Ramp.Of("sand"), Stone = Ramp.Of("stone"),
        Sea = Ramp.Of("sea"), Foam = Ramp.Of("foam"), Snow = Ramp.Of("snow"), Ash = Ramp.Of("ash"),
        Lava = Ramp.Of("lava"), Swamp = Ramp.Of("swamp"), Wood = Ramp.Of("wood"), Straw = Ramp.Of("straw"),
        Red = Ramp.Of("red"), Orange = Ramp.Of("orange"), Yellow = Ramp.Of("yellow"), Blue = Ramp.Of("blue"),
        Purple = Ramp.Of("purple"), Pink = Ramp.Of("pink"), Teal = Ramp.Of("teal"), Skin = Ramp.Of("skin"),
        Cream = Ramp.Of("cream"), Cloud = Ramp.Of("cloud");
}
