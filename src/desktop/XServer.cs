using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using static SDL.SDL3;

namespace desktop;

/// <summary>When the X server ends, the X11 library ends the program, too, as soon as it notices. The game is saved just before.</summary>
internal static unsafe partial class XServer
{
    private static Action? save_;
    private static int thread_;

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    /// <summary>
    /// Sets what saves the game when the X server ends. Must be called on the thread that has the window: if another thread notices the end, nothing is saved.
    /// </summary>
    public static void BeforeItsEnd(Action save)
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        (save_, thread_) = (save, Environment.CurrentManagedThreadId);
        XSetIOErrorHandler(&Save);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Save(nint display)
    {
        if (Environment.CurrentManagedThreadId != thread_) return 0;
        try
        {
            // The saving itself can notice the server's end and call this method again: only the first call saves.
            Interlocked.Exchange(ref save_, null)?.Invoke();
        }
        catch (Exception e)
        {
            lumet.tarn.util.Log.Error("The game couldn't be saved when the screen was gone.", e);
        }
        return 0;
    }
}
