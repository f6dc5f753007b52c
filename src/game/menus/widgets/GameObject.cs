namespace game;

/// <summary>Something that moves freely over a menu, such as a falling piece of paper. Each effect uses what it needs.</summary>
public sealed class GameObject
{
    public const int DIR_UP = 0, DIR_RIGHT = 1, DIR_DOWN = 2, DIR_LEFT = 3;

    /// <summary>In 4096ths of a dot.</summary>
    public int x_, y_, speed_;
    public float h_, vx_, vy_;
    public int dir_, depth_;
    public Seb? seb_;
    public int sebFrame_, sebFrame2_, sebLine_;

    // Offered, but not used by this game.

    /// <param name="x">Has no effect, and neither has <paramref name="y"/>.</param>
    public void SetPosition(int x, int y, int dir) => dir_ = dir;
}
