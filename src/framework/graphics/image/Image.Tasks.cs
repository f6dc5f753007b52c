namespace lumet.tarn.ui;

// What was written while somebody drew into this picture: it's done where the picture is shown.
public sealed partial class Image
{
    public struct TextRenderTask(string text, float x, float y, int anchor, int color, Font font)
    {
        public string Text = text;
        public float X = x, Y = y;
        public int Anchor = anchor, Color = color;
        public Font Font = font;
    }

    public struct BalloonRenderTask(Balloon balloon, float x, float y, Offscreen? offscreen)
    {
        public Balloon Balloon = new(balloon);
        public float X = x, Y = y;
        public Offscreen? Offscreen = offscreen;
    }

    internal TextRenderTask[] textRenderTasks_ = [];
    internal BalloonRenderTask[] balloonRenderTasks_ = [];
    internal int textRenderTasksNum_, balloonRenderTasksNum_;

    /// <summary>Off hides the balloons.</summary>
    public bool IsRenderBalloon { get; set; } = true;

    public void AddTextRenderTask(TextRenderTask task) => Add(ref textRenderTasks_, ref textRenderTasksNum_, task);

    public void AddBalloonRenderTask(BalloonRenderTask task) => Add(ref balloonRenderTasks_, ref balloonRenderTasksNum_, task);

    private static void Add<T>(ref T[] tasks, ref int count, T task)
    {
        if (count == tasks.Length) Array.Resize(ref tasks, Math.Max(4, count * 2));
        tasks[count++] = task;
    }
}
