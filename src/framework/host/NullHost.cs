using System.Numerics;
using System.Runtime.InteropServices;

namespace lumet.host;

/// <summary>
/// A computer without screen, sound and player, for tests: remembers what was drawn, keeps the pixels of textures and
/// plays back given input.
/// </summary>
public sealed class NullHost(int width = 240, int height = 320) : IHost, IWindow, IGpu, IInput, IDevice, IAudio
{
    /// <summary>What one call of <see cref="Draw"/> has drawn, and into which target.</summary>
    public readonly record struct Drawn(int Target, Material Material, Vertex[] Vertices, int[] Indices, Matrix4x4 Transform);

    /// <summary>Plays until it's stopped or told that it has ended.</summary>
    public sealed class SilentSound : ISound
    {
        public bool Loop { get; set; }
        public float Volume { get; set; } = 1;
        public float Pitch { get; set; } = 1;
        public double Time { get; set; }
        public double Length { get; set; }
        public bool Playing { get; private set; }
        public void Play() => Playing = true;
        public void Stop() => Playing = false;
        public void Dispose() => Playing = false;
    }

    /// <summary>What was put into a texture. Large ones stay mostly empty: their blocks come into being when something is put there.</summary>
    private sealed class Pixels(int width, int height)
    {
        private const int BlockWidth = 512, BlockHeight = 16;

        private readonly int across_ = (width + BlockWidth - 1) / BlockWidth;
        private byte[]?[] blocks_ = new byte[]?[(width + BlockWidth - 1) / BlockWidth * ((height + BlockHeight - 1) / BlockHeight)];
        private uint ground_;

        public void Fill(uint rgba)
        {
            ground_ = rgba;
            Array.Clear(blocks_);
        }

        public void CopyTo(Pixels other)
        {
            if (other.blocks_.Length != blocks_.Length) return;
            (other.ground_, other.blocks_) = (ground_, Array.ConvertAll(blocks_, block => (byte[]?)block?.Clone()));
        }

        public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
        {
            for (int row = 0; row < height; row++)
                for (int from = x, to; from < x + width; from = to)
                {
                    to = Math.Min(x + width, (from / BlockWidth + 1) * BlockWidth);
                    ref byte[]? block = ref FindBlock(from, y + row, out int place);
                    block ??= MakeBlock();
                    rgba.Slice((row * width + from - x) * 4, (to - from) * 4).CopyTo(block.AsSpan(place));
                }
        }

        public void Read(int x, int y, int width, int height, Span<byte> rgba)
        {
            for (int row = 0; row < height; row++)
                for (int from = x, to; from < x + width; from = to)
                {
                    to = Math.Min(x + width, (from / BlockWidth + 1) * BlockWidth);
                    Span<byte> part = rgba.Slice((row * width + from - x) * 4, (to - from) * 4);
                    if (FindBlock(from, y + row, out int place) is { } block) block.AsSpan(place, part.Length).CopyTo(part);
                    else MemoryMarshal.Cast<byte, uint>(part).Fill(ground_);
                }
        }

        private byte[] MakeBlock()
        {
            byte[] block = new byte[BlockWidth * BlockHeight * 4];
            if (ground_ != 0) MemoryMarshal.Cast<byte, uint>(block.AsSpan()).Fill(ground_);
            return block;
        }

        private ref byte[]? FindBlock(int x, int y, out int place)
        {
            place = (y % BlockHeight * BlockWidth + x % BlockWidth) * 4;
            return ref blocks_[y / BlockHeight * across_ + x / BlockWidth];
        }
    }

    private readonly List<Pixels?> textures_ = [null];
    private int target_;
    private string? folder_;

    /// <summary>Everything drawn since this list was last cleared. With <see cref="IsLogging"/> off nothing is copied into it.</summary>
    public List<Drawn> Log { get; } = [];
    public bool IsLogging { get; set; } = true;
    /// <summary>Whether textures can be read again. If not, no copies of them take memory.</summary>
    public bool KeepsPixels { get; set; } = true;
    public long Draws { get; private set; }
    /// <summary>What each poll answers, in turn.</summary>
    public Queue<InputEvent[]> Script { get; } = new();
    public int Frames { get; private set; }

    public IWindow Window => this;
    public IGpu Gpu => this;
    public IInput Input => this;
    public IAudio Audio => this;
    public IDevice Device => this;

    public int Width { get; private set; } = width;
    public int Height { get; private set; } = height;
    public bool Fullscreen { get; set; }

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    public void SetVSync(bool on) { }

    public void Present() => Frames++;

    public int CreateTexture(int width, int height, ReadOnlySpan<byte> rgba, bool smooth = false, bool repeat = false)
    {
        textures_.Add(KeepsPixels ? new Pixels(width, height) : null);
        if (!rgba.IsEmpty) textures_[^1]?.Write(0, 0, width, height, rgba);
        return textures_.Count - 1;
    }

    public int CreateTarget(int width, int height, bool smooth = false) => CreateTexture(width, height, default);

    public void UpdateTexture(int id, int x, int y, int width, int height, ReadOnlySpan<byte> rgba) =>
        textures_[id]?.Write(x, y, width, height, rgba);

    public void ReadTexture(int id, int x, int y, int width, int height, Span<byte> rgba)
    {
        if (textures_[id] is { } pixels) pixels.Read(x, y, width, height, rgba);
        else rgba.Clear();
    }

    /// <summary>Does nothing with a number that this host hasn't given out. It may come from an earlier host of the same process.</summary>
    public void DeleteTexture(int id)
    {
        if (id < textures_.Count) textures_[id] = null;
    }

    public void SetTarget(int id) => target_ = id;

    public void Clear(uint? rgba, bool stencil)
    {
        if (rgba is { } color) textures_[target_]?.Fill(color);
    }

    /// <summary>Does nothing with numbers that this host hasn't given out. They may come from an earlier host of the same process.</summary>
    public void Blur(int source, int destination)
    {
        if (source < textures_.Count && destination < textures_.Count && textures_[destination] is { } blurred) textures_[source]?.CopyTo(blurred);
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Material material, in Matrix4x4 transform)
    {
        Draws++;
        if (IsLogging) Log.Add(new Drawn(target_, material, vertices.ToArray(), indices.ToArray(), transform));
    }

    public IReadOnlyList<InputEvent> Poll() => Events = Script.TryDequeue(out InputEvent[]? next) ? next : [];

    public IReadOnlyList<InputEvent> Events { get; private set; } = [];

    public (float X, float Y)? Dragging { get; set; }

    /// <summary>The held buttons of a gamepad; null without one.</summary>
    public HashSet<int>? Pad { get; set; }

    public int PadCount => Pad == null ? 0 : 1;

    public string PadName(int pad) => "";

    public bool PadButton(int pad, int button) => Pad?.Contains(button) == true;

    /// <summary>The gamepad's sticks and triggers.</summary>
    public float[] PadAxes { get; } = new float[6];

    public float PadAxis(int pad, int axis) => PadAxes[axis];

    public void BeginText(int x, int y, int width, int height) { }

    public void EndText() { }

    public bool Available => false;

    public bool Muted { get; set; }

    public bool RunsAhead { get; set; }

    private readonly List<SilentSound> sounds_ = [];

    /// <summary>What would be heard now.</summary>
    public SilentSound[] Heard
    {
        get
        {
            lock (sounds_) return [.. sounds_.Where(sound => sound.Playing)];
        }
    }

    public ISound Load(ReadOnlySpan<byte> wavOrOgg)
    {
        var sound = new SilentSound();
        lock (sounds_) sounds_.Add(sound);
        return sound;
    }

    /// <summary>
    /// A temporary folder of this host alone. It's deleted when the host is disposed of, or else when the program ends. Most tests don't dispose of the host,
    /// as the game may be started once more with the same host and its saves.
    /// </summary>
    public string DataFolder => folder_ ??= TemporaryFolder.Create();

    public string Locale { get; set; } = "en-US";

    public string Clipboard { get; set; } = "";

    public (int Percent, bool Charging) Battery => (100, false);

    public bool OpenUrl(string url)
    {
        if (HasBrowser) OpenedUrl = url;
        return HasBrowser;
    }

    public bool HasBrowser { get; set; }
    /// <summary>The page that was opened last.</summary>
    public string? OpenedUrl { get; set; }

    public int Message(string title, string text, params string[] buttons) => -1;

    public void Dispose()
    {
        if (folder_ != null) Directory.Delete(folder_, recursive: true);
        folder_ = null;
    }
}
