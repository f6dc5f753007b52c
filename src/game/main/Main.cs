using lumet.tarn.ui;

namespace main;

/// <summary>The game as the framework runs it.</summary>
public sealed partial class Main : IApplication
{
    private static SoundBase? jingle_;
    private static int jingleWait_;

    public static Main GetInstance() => (Main)IApplication.GetCurrentApp()!;

    public static SoundBase? GetJingle() => jingle_;

    /// <summary>The music is silent while a jingle plays, and for some frames afterwards.</summary>
    public static void SetJingle(SoundBase? sound, int wait)
    {
        jingle_ = sound;
        jingleWait_ = wait;
        int level = AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_BGM_LEVEL];
        SoundPlayer.GetInstance().SetVolume(SoundPlayer.TYPE_BGM, sound != null ? 0 : level * 51);
    }

    protected override void OnUpdate()
    {
    }

    protected override void OnDraw()
    {
    }
}
