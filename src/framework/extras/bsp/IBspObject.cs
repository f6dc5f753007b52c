using System.Drawing;

namespace lfw.bsp;

/// <summary>What a <see cref="BspMap{T}"/> can hold.</summary>
public interface IBspObject
{
    /// <summary>False for an object that takes no room.</summary>
    bool GetBspRect(out RectangleF rect);
    BspKey? GetBspKey();
    void SetBspKey(BspKey key);
}
