/*
 * Feeds scripted events through a NullHost and checks what KInput, Canvas, KeyConfig and
 * ActionReplay make of them. One call of Step is one frame: the events are queued, the host polls
 * them, and KInput.Update turns them into the state that is then read. That state is static, so it
 * is reset before and after each test.
 */
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.io;
using lumet.tarn.ui;

namespace tests.app;

public sealed class InputTests : IDisposable
{
    private readonly NullHost host_ = new();
    private readonly bool hasPads_ = Config.JOYSTICK_ENABLE;

    public InputTests()
    {
        Platform.Host = host_;
        Canvas.Clear();
        KInput.Reset();
    }

    public void Dispose()
    {
        KInput.Reset();
        Config.JOYSTICK_ENABLE = hasPads_;
    }

    private void Step(params InputEvent[] events)
    {
        // Without arguments an empty batch is queued, which makes a frame in which nothing
        // happens.
        host_.Script.Enqueue(events);
        host_.Poll();
        KInput.Update();
    }

    [Fact]
    public void A_tap_between_two_frames_begins_and_ends()
    {
        // Three events in one batch still take two frames to report: first the beginning, then the
        // end with the whole way of 14 - 10 = 4. In the third frame the touch is gone.
        Step(new(InputKind.TouchDown, 7, 10, 20), new(InputKind.TouchMove, 7, 14, 20), new(InputKind.TouchUp, 7, 14, 20));
        Assert.Equal([TouchPhase.Began], KInput.Touches.Select(t => t.Phase));
        Step();
        Assert.Equal([(TouchPhase.Ended, 4f)], KInput.Touches.Select(t => (t.Phase, t.DeltaX)));
        Step();
        Assert.Empty(KInput.Touches);

        Step(new(InputKind.TouchDown, 1, 5, 5), new(InputKind.KeyDown, (int)KeyCode.W));
        // Losing the focus cancels the touch and releases the key, though neither got an event of
        // its own.
        Step(new InputEvent(InputKind.FocusLost));
        Assert.Equal((TouchPhase.Canceled, false), (KInput.Touches[0].Phase, KInput.GetKey(KeyCode.W)));
    }

    /// <summary>Only the fingers 0 and 1 zoom, and a screen may have new numbers for them each time.</summary>
    [Fact]
    public void Two_fingers_that_land_as_two_others_leave_are_counted_from_0_again()
    {
        Step(new(InputKind.TouchDown, 7, 10, 20), new(InputKind.TouchDown, 8, 30, 40));
        // The new fingers land in the same batch in which the old ones leave, so both pairs
        // overlap for a frame. Counting on would give them 2 and 3.
        Step(new(InputKind.TouchUp, 7, 10, 20), new(InputKind.TouchUp, 8, 30, 40), new(InputKind.TouchDown, 9, 10, 20), new(InputKind.TouchDown, 10, 30, 40));
        Step();
        Assert.Equal([0, 1], KInput.Touches.Select(t => t.FingerId));
    }

    /// <summary>As who types fast does while a frame takes its time.</summary>
    [Fact]
    public void A_key_pressed_twice_within_a_frame_comes_up_again()
    {
        InputEvent down = new(InputKind.KeyDown, (int)KeyCode.N), up = new(InputKind.KeyUp, (int)KeyCode.N);
        Step(down);
        // The key is already down, so this batch holds three changes, and they are spread over
        // three frames: up, down, up.
        Step(up, down, up);
        bool[] held = new bool[4];
        foreach (ref bool state in held.AsSpan())
        {
            // Read before the next Step, so the first entry belongs to the frame of the batch
            // itself.
            state = KInput.GetKey(KeyCode.N);
            Step();
        }
        Assert.Equal([false, true, false, false], held);
        Assert.False(KInput.anyKey);
    }

    /// <summary>No stick stands at exactly 0; one that counted as moved would hold up all that waits for the player to let go.</summary>
    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(-0.3f, true)]
    public void A_stick_counts_once_it_is_moved(float tilt, bool counts)
    {
        // An empty list is a pad with no button pressed; null, as set in the test of recordings,
        // is none at all.
        host_.Pad = [];
        host_.PadAxes[1] = tilt;
        Step();
        // A tilt that is too small is reported as exactly 0, a larger one unchanged. The limit
        // lies somewhere between 0.1 and 0.3.
        Assert.Equal((counts, counts ? tilt : 0), (KInput.anyJoystick, Canvas.GetInstance().GetJoystickAxis(Canvas.JOYSTICK_INDEX_StickLUp)));
    }

    /// <summary>The file of the settings can be edited by hand, and the game must start all the same.</summary>
    [Fact]
    public void Stored_numbers_that_name_no_key_change_nothing()
    {
        PlayerPrefs.SetInt(KeyConfig.PREF_KEYCONFIG_KEYBOARD_TYPE, 7);
        // An unknown type of keyboard makes the whole loading fail, unlike the single bad numbers
        // below.
        Assert.False(KeyConfig.LoadKeyboard("en", "us"));
        PlayerPrefs.SetInt(KeyConfig.PREF_KEYCONFIG_KEYBOARD_TYPE, KeyConfig.KEYBOARD_TYPE_QWERTY);
        PlayerPrefs.SetInt(KeyConfig.PREF_KEYCONFIG_KEYBOARD_NUMBER, -3);
        PlayerPrefs.SetInt("_keyconfig_key_up", -1);
        PlayerPrefs.SetInt("_keyconfig_key_left", (int)KeyCode.J);
        Assert.True(KeyConfig.LoadKeyboard("en", "us"));
        // Each bad number is replaced by itself: -3 becomes keyboard 0 and the key -1 leaves W for
        // up, while the valid J is kept.
        Assert.Equal((0, KeyCode.W, KeyCode.J),
            (KeyConfig.GetKeyboardNumber(), KeyConfig.GetKeySetting(KeyConfig.COMMAND_UP), KeyConfig.GetKeySetting(KeyConfig.COMMAND_LEFT)));
        // The key settings are static, so J must not remain for other tests.
        KeyConfig.DefaultKeyConfig();
    }

    [Fact]
    public void Recordings_keep_fingers_and_gamepads()
    {
        host_.Pad = [2, 12];
        host_.PadAxes[4] = 0.75f;
        Step(new(InputKind.TouchDown, 7, 10, 20), new(InputKind.TouchDown, 3, 30, 40));
        // Taken after the Step, so it holds the frame with both touches and the pad.
        ActionReplay.Push(false);
        byte[] recording = ActionReplay.Save();
        (host_.Pad, host_.PadAxes[4]) = (null, 0);
        // Pad and fingers are gone before the record is played, so what is read afterwards can
        // only come from the recording.
        Step(new(InputKind.TouchUp, 7, 10, 20), new(InputKind.TouchUp, 3, 30, 40));
        Step();
        Assert.False(ActionReplay.Load(recording));
        KInput.TakeRecord(ActionReplay.Pop()!);
        var canvas = Canvas.GetInstance();
        // Finger 3 landed second and so has the number 1.
        Assert.Equal((1, 30f, TouchPhase.Began), (KInput.Touches[1].FingerId, KInput.Touches[1].X, KInput.Touches[1].Phase));
        // The buttons 2 and 12 of the host come back as Y and Down.
        Assert.True(canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_Y, ignoreKeyCode: false)
            && canvas.GetJoystickButton(Canvas.JOYSTICK_INDEX_Down, ignoreKeyCode: false));
        Assert.Equal(0.75f, canvas.GetJoystickAxis(Canvas.JOYSTICK_INDEX_ZL));
        ActionReplay.Restore();
    }
}
