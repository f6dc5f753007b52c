/*
 * Answers simple questions about the player's state and empties a port by its index.
 */
using java.util;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class SoundPlayer
{
    public void PlayJingle(SoundBase? sound) => PlayJingle(sound, 1000);

    public int GetVolume(int type) => volume_[type];

    public bool IsMute(int type) => mute_[type];

    public bool IsSilentMode() => false;

    public bool IsOtherAudioPlay() => isOtherAudioPlay_;

    public void UpdateOtherAudioPlay() { }

    /// <summary>
    /// A looping sound stays in the playing list, so volume changes still visit it.
    /// </summary>
    public void RemovePort(int port) => port_[port].Clear();

    public Vector<SoundBase> GetPlayingList() => playingList_;
}
