/*
 * Draws a board of coloured cells with one white stone on it, using only the host's input, window
 * and GPU. Update moves the stone by keys from the host's event list, while Gui moves it by the
 * mouse event it is handed. Both only change the stone's cell; Repaint reads that cell and paints
 * everything anew through Draw.
 */
using System.Numerics;
using lumet.host;

namespace desktop;

/// <summary>Shown while there's no game: a board of colours and a stone that follows arrow keys and clicks.</summary>
internal sealed class TestScene(IHost host) : IHostApp
{
    private const int Cell = 24, Columns = 10, Rows = 13;

    private int column_ = 4, row_ = 6;

    public int FrameRate => 20;

    public bool IsQuitting { get; private set; }

    public void Wake() { }

    public void Start() { }

    public void Update()
    {
        foreach (InputEvent e in host.Input.Events)
        {
            if (e.Kind != InputKind.KeyDown) continue;
            switch ((KeyCode)e.Code)
            {
                case KeyCode.Escape: IsQuitting = true; break;
                case KeyCode.LeftArrow: column_--; break;
                case KeyCode.RightArrow: column_++; break;
                case KeyCode.UpArrow: row_--; break;
                case KeyCode.DownArrow: row_++; break;
            }
        }
    }

    public void LateUpdate() { }

    public void Gui(in InputEvent e)
    {
        if (e.Kind != InputKind.MouseDown) return;
        // Undoes the mapping in Draw by whole-number division: at scale 3, a click 200 pixels
        // right of the area's edge gives 200 / 3 = 66 dots, and 66 / 24 = column 2.
        ScreenArea screen = ScreenArea.Current;
        (column_, row_) = ((int)(e.X - screen.X) / screen.Scale / Cell, (int)(e.Y - screen.Y) / screen.Scale / Cell);
    }

    public void Repaint()
    {
        // The largest products, 12 * 18 = 216 and 9 * 25 = 225, fit in a byte, so neither spills
        // into its neighbour.
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
                Draw(column, row, 0, 0xFF000000 | (uint)(row * 18 << 16 | column * 25 << 8 | 64));
        // Must come after the cells: without a depth test, what's drawn last covers the rest.
        Draw(column_, row_, 4, 0xFFFFFFFF);
    }

    private void Draw(int column, int row, int margin, uint rgba)
    {
        ScreenArea screen = ScreenArea.Current;
        // The margin counts in dots, before scaling: 4 on each side leaves the stone 16 of a
        // cell's 24.
        float left = screen.X + (column * Cell + margin) * screen.Scale, right = screen.X + ((column + 1) * Cell - margin) * screen.Scale;
        float top = screen.Y + (row * Cell + margin) * screen.Scale, bottom = screen.Y + ((row + 1) * Cell - margin) * screen.Scale;
        // Bottom is the height and top is 0, so y grows downwards as it does for clicks.
        Matrix4x4 pixels = Matrix4x4.CreateOrthographicOffCenter(0, host.Window.Width, host.Window.Height, 0, -1, 1);
        host.Gpu.Draw([new(left, top, 0, 0, 0, rgba), new(right, top, 0, 0, 0, rgba), new(right, bottom, 0, 0, 0, rgba), new(left, bottom, 0, 0, 0, rgba)],
            [0, 1, 2, 0, 2, 3], new Material(0, Blend.Off, DepthTest: false), pixels);
    }

    public void Focus(bool on) { }

    public void Pause(bool on) { }

    public bool WantsToQuit() => true;

    public void Quit() { }
}
