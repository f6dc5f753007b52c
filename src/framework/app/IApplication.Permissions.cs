namespace lumet.tarn.ui;

// Phones ask their owner before a program may do some things. A computer permits them all: whoever asks is answered at once.
public abstract partial class IApplication
{
    /// <summary>Receives the player's answer to a request. After a refusal it returns true if the player should be told why the program asks.</summary>
    public delegate bool OnRequestPermissionResult(bool permited);

    public static class Permissions
    {
        public const int WRITE_EXTERNAL_STORAGE = 0;

        // Offered, but not used by this game.
        public static string GetPermissionName(int permission) => permission == WRITE_EXTERNAL_STORAGE ? "android.permission.WRITE_EXTERNAL_STORAGE" : "";
    }
}
