using lumet.tarn.surface;

namespace lumet.tarn.ui;

// Texts, balloons and touch areas of what was drawn into this picture: they're only drawn and registered where the picture is shown.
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
        public Balloon Balloon = balloon;
        public float X = x, Y = y;
        public Offscreen? Offscreen = offscreen;
    }

    public readonly struct TouchTask
    {
        public readonly SurfaceBase Surface;
        public readonly TouchComponent Component;

        /// <summary>Turns the area from the surface's units into pixels.</summary>
        public TouchTask(SurfaceBase surface, TouchComponent component)
        {
            Surface = surface;
            Component = component;
            float scale = surface.GetScaleRatio() / 100f;
            component.x = (int)(component.x * scale + 0.01f);
            component.y = (int)(component.y * scale + 0.01f);
            component.width = (int)(component.width * scale + 0.01f);
            component.height = (int)(component.height * scale + 0.01f);
        }
    }

    internal TextRenderTask[] textRenderTasks_ = [];
    internal BalloonRenderTask[] balloonRenderTasks_ = [];
    internal TouchTask[] touchTasks_ = [];
    internal int textRenderTasksNum_, balloonRenderTasksNum_, touchTasksNum_;

    /// <summary>Whether the speech balloons are shown that were drawn into this picture.</summary>
    public bool IsRenderBalloon { get; set; } = true;

    /// <summary>The font of a task that's long done, to be used again; null when there's none.</summary>
    internal Font? SpareFont => textRenderTasksNum_ < textRenderTasks_.Length ? textRenderTasks_[textRenderTasksNum_].Font : null;

    /// <summary>The balloon of a task that's long done, to be used again; null when there's none.</summary>
    internal Balloon? SpareBalloon => balloonRenderTasksNum_ < balloonRenderTasks_.Length ? balloonRenderTasks_[balloonRenderTasksNum_].Balloon : null;

    public void AddTextRenderTask(TextRenderTask task) => Add(ref textRenderTasks_, ref textRenderTasksNum_, task);

    public void AddBalloonRenderTask(BalloonRenderTask task) => Add(ref balloonRenderTasks_, ref balloonRenderTasksNum_, task);

    private static void Add<T>(ref T[] tasks, ref int count, T task)
    {
        if (count == tasks.Length) Array.Resize(ref tasks, Math.Max(4, count * 2));
        tasks[count++] = task;
    }

    private void DropTasks()
    {
        for (int i = 0; i < touchTasksNum_; i++)
        {
            TouchComponent component = touchTasks_[i].Component;
            component.hasCount--;
            if (component.option != null) component.option.hasCount--;
        }
        touchTasksNum_ = 0;
    }
}
