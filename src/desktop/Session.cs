using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>When Windows is shut down, or its user logs off, it tells the window and then ends the program: no signal comes.</summary>
internal static unsafe partial class Session
{
    private const int WindowProcedure = -4;
    private const uint EndSession = 0x16;

    private static Action? save_;
    private static nint before_;

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint procedure, nint window, uint message, nint what, nint more);

    /// <summary>Lets Windows call <paramref name="save"/> before it ends the session. Must be called on the thread that has the window.</summary>
    public static void BeforeItsEnd(SDL_Window* window, Action save)
    {
        if (!OperatingSystem.IsWindows()) return;
        nint handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        if (handle == 0) return;
        save_ = save;
        before_ = SetWindowLongPtr(handle, WindowProcedure, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Take);
    }

    /// <summary>
    /// Gets the window's messages from Windows, and saves the game when the session ends: Windows can stop the program as soon as this returns.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Take(nint window, uint message, nint what, nint more)
    {
        if (message == EndSession && what != 0)
        {
            try
            {
                save_!();
            }
            catch (Exception e)
            {
                lumet.tarn.util.Log.Error("The game couldn't be saved when the session ended.", e);
            }
        }
        return CallWindowProc(before_, window, message, what, more);
    }
}
