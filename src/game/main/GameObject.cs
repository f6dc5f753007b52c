using lumet.tarn.ui;

namespace main;

/// <summary>A sprite that flies about in a menu. Its place has 12 bits behind the point.</summary>
public sealed class GameObject
{
    public const int DIR_UP = 0;
    public const int DIR_RIGHT = 1;
    public const int DIR_DOWN = 2;
    public const int DIR_LEFT = 3;

    public int x_, y_;
    public float h_;
    public float vx_, vy_;
    public int dir_;
    public int depth_;
    public Seb? seb_;
    public int sebFrame_, sebFrame2_;
    public int sebLine_;
    public int speed_;
}
