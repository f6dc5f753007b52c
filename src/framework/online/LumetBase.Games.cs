/*
 * Carries the upper 16 bits of flag_ and a subclass's own data through a game's save: WriteGame
 * puts out the flags, then what OnWriteGame adds, and LoadGame reads both in that order.
 */
using java.io;
using lumet.tarn.util;

namespace lumet.tarn.system;

// What the client keeps with each game.
public partial class LumetBase
{
    private const int SYSTEM_FLAGS = 0xFFFF;

    /// <summary>The lower half belongs to the device, the upper one to the game.</summary>
    private int flag_;

    public bool Check(int bit) => (flag_ & bit) != 0;
    public void On(int bit) => flag_ |= bit;
    public void Off(int bit) => flag_ &= ~bit;

    public void NewGame(bool take)
    {
        // Runs before the hook, so flags that OnNewGame sets survive.
        flag_ &= SYSTEM_FLAGS;
        OnNewGame(take);
        SetGameState(true);
    }

    public void LoadGame(byte[] data)
    {
        if (data is { Length: > 0 })
        {
            using var stream = new ByteArrayInputStream(data);
            // WriteGame leaves the saved lower half zero, so the device's current bits stay:
            // 0x00030000 loaded over 0x00010005 gives 0x00030005.
            flag_ = StreamUtil.ReadInt(stream) | (flag_ & SYSTEM_FLAGS);
            OnLoadGame(stream);
        }
        SetGameState(true);
    }

    public byte[] WriteGame()
    {
        using var stream = new ByteArrayOutputStream();
        StreamUtil.WriteInt(stream, flag_ & ~SYSTEM_FLAGS);
        OnWriteGame(stream);
        return stream.ToByteArray();
    }

    protected virtual void OnNewGame(bool take) { }
    protected virtual void OnLoadGame(InputStream stream) { }
    protected virtual void OnWriteGame(OutputStream os) { }
}
