namespace ext.util;

/// <summary>A rectangle of cells or dots. It's an object that several owners may share and change.</summary>
public class Rect : ISerializable
{
    public int x, y, width, height;

    public Rect()
    {
    }

    public Rect(int x, int y, int width, int height)
    {
        this.x = x;
        this.y = y;
        this.width = width;
        this.height = height;
    }

    public Rect(Rect other) : this(other.x, other.y, other.width, other.height)
    {
    }

    public bool Contains(int x, int y) => x >= this.x && x < this.x + width && y >= this.y && y < this.y + height;

    public void Serialize(OutputStream os)
    {
        StreamUtil.WriteInt(os, x);
        StreamUtil.WriteInt(os, y);
        StreamUtil.WriteInt(os, width);
        StreamUtil.WriteInt(os, height);
    }

    public void Deserialize(InputStream stream)
    {
        x = StreamUtil.ReadInt(stream);
        y = StreamUtil.ReadInt(stream);
        width = StreamUtil.ReadInt(stream);
        height = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    /// <summary>The rectangle whose lower right pixel is at this one's position.</summary>
    public Rect ToUpLeftAnchor() => new(x - width + 1, y - height + 1, width, height);

    /// <summary>The rectangle whose upper left pixel is at this one's lower right pixel.</summary>
    public Rect ToDownRightAnchor() => new(x + width - 1, y + height - 1, width, height);
}
