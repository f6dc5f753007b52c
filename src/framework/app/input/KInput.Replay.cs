using lumet.host;

namespace lumet.tarn.ui;

// What a recording keeps of the input in a frame, and how a replay puts it back.
public static partial class KInput
{
    private static IReadOnlyList<InputEvent>? replayed_;

    /// <summary>What an open text box gets in this frame.</summary>
    internal static IReadOnlyList<InputEvent> TypedEvents => replayed_ ?? (Platform.HasHost ? Platform.Host.Input.Events : []);

    internal static ActionReplay.Record MakeRecord(bool capture)
    {
        var record = new ActionReplay.Record
        {
            position_ = [MouseX, ScreenArea.Current.Height - MouseY, 0],
            scrollDelta_ = [0, WheelAxis / WheelStep],
            wheel_ = WheelAxis,
            capture_ = capture,
            typed_ = IApplication.GetCurrentApp() is { IsGuiOpen: true } ? [.. TypedEvents] : [],
            touches_ = [.. touches_],
            pad_ = pad_,
        };
        for (int i = 0; i < record.button_.Length; i++)
        {
            KeyCode button = KeyCode.Mouse0 + i;
            record.button_[i] = GetKey(button);
            record.buttonDown_[i] = GetKeyDown(button);
            record.buttonUp_[i] = GetKeyUp(button);
        }
        var keys = new List<short>();
        for (int key = 0; key < (int)KeyCode.Mouse0; key++)
            if (held_[key]) keys.Add((short)key);
        record.keys_ = [.. keys];
        return record;
    }

    /// <summary>Replaces what the player does in this frame by what was recorded.</summary>
    internal static void TakeRecord(ActionReplay.Record record)
    {
        Array.Clear(held_);
        touches_.Clear();
        touches_.AddRange(record.touches_);
        pad_ = record.pad_;
        replayed_ = record.typed_;
        MouseX = record.position_[0];
        MouseY = ScreenArea.Current.Height - record.position_[1];
        WheelAxis = record.wheel_;
        for (int i = 0; i < record.button_.Length; i++) held_[(int)KeyCode.Mouse0 + i] = record.button_[i];
        foreach (short key in record.keys_)
            if (key is > 0 and < Keys) held_[key] = true;
    }
}
