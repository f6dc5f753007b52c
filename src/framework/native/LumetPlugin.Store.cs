namespace lumet.tarn.native;

// What only phones and consoles have: clouds, arcades, stores.
public static partial class LumetPlugin
{
    public static bool iCloudCheckUpdateSync() => false;

    public static void StartArcadeSplash(int type, int color1, int color2, bool skipEnable) { }

    public static bool IsEndArcadeSplash() => true;

    public static void JumpUpgrade() { }
}
