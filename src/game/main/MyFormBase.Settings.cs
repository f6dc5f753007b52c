/*
 * Connects the controls on a form with the integer arrays in which the settings are kept.
 * GetTouchValue and SetTouchValue strip the value from a control's number and let FindSetting turn
 * the remaining type into an array and an index, either of the shared values or of the current
 * save. A write stores the value first and then goes to Apply, which carries it over to the sound,
 * the map, the screen or the world. A setting without a case in Apply is only stored.
 */
namespace form;

// Controls that read and write the player's settings. A control's value carries its type in the upper half.
public partial class MyFormBase
{
    /// <summary>How much louder each level of loudness is than the one below it. The highest, 5, is the full volume of 255.</summary>
    internal const int VolumeStep = 51;
    /// <summary>How much smaller than usual the map can be made, in percent, for players who want it.</summary>
    protected const int ZoomOut = 20;
    private const int RecolourFrames = 20;
    /// <summary>
    /// Mask that keeps the type in the upper 16 bits and clears the value below it.
    /// </summary>
    private const int Kind = ~0xFFFF;

    /// <summary>
    /// The type must have its lower 16 bits clear, or they would mix with the value. Cutting the
    /// value to 16 bits protects the type from negative numbers: -1 becomes 0xFFFF in the lower
    /// half.
    /// </summary>
    public static int Tv(int type, int value) => type | (value & 0xFFFF);

    /// <summary>Where a setting is kept: among the values that all saves share, or among those of the current save.</summary>
    private (int[] Ints, int Index)? FindSetting(int type) => type switch
    {
        GameView.VALUE_QUALITY => Game(AppData.SAVEI_QUALITY),
        GameView.VALUE_GAMESPEED => System(AppData.SYSSAVEI_GAME_SPEED),
        GameView.VALUE_BGM_VOLUME => System(AppData.SYSSAVEI_BGM_LEVEL),
        GameView.VALUE_SE_VOLUME => System(AppData.SYSSAVEI_SE_LEVEL),
        GameView.VALUE_CURRENCY => System(AppData.SYSSAVEI_CURRENCY),
        GameView.VALUE_ORIENTATION => System(AppData.SYSSAVEI_SCREEN_ORIENTATION),
        GameView.VALUE_DRAW_WALL => Game(AppData.SAVEI_DRAW_WALL),
        GameView.VALUE_DRAW_FUKIDASHI_HUMAN => Game(AppData.SAVEI_DRAW_FUKIDASHI_HUMAN),
        GameView.VALUE_DRAW_FUKIDASHI_BUILD => Game(AppData.SAVEI_DRAW_FUKIDASHI_BUILD),
        GameView.VALUE_DRAW_INFO => Game(AppData.SAVEI_DRAW_INFO),
        GameView.VALUE_RESOLUTION => Game(AppData.SAVEI_RESOLUTION),
        GameView.VALUE_HUMAN_DRAW_CUT_RATE => System(AppData.SYSSAVEI_HUMAN_DRAW_CUT_RATE),
        GameView.VALUE_DRAW => System(AppData.SYSSAVEI_DRAW),
        GameView.VALUE_AUTO_SAVE => System(AppData.SYSSAVEI_AUTO_SAVE),
        GameView.VALUE_EVENT_CUT => System(AppData.SYSSAVEI_EVENT_CUT),
        GameView.VALUE_DRAW_NIGHT => System(AppData.SYSSAVEI_DRAW_NIGHT),
        GameView.VALUE_SCREEN => System(AppData.SYSSAVEI_SCREEN),
        GameView.VALUE_ZOOM_OUT => System(AppData.SYSSAVEI_ZOOM_OUT),
        GameView.VALUE_RESIDENT_LIST_SORT_ORDER_1 => System(AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1),
        GameView.VALUE_RESIDENT_LIST_SORT_ORDER_2 => System(AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_2),
        GameView.VALUE_RESIDENT_LIST_SORT_ORDER_3 => System(AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_3),
        _ => null,
    };

    /// <summary>
    /// The tuple carries a reference to the save's own array, so a write through it changes the
    /// save data directly.
    /// </summary>
    private (int[], int) System(int index) => (apdat_.sysSave.ints!, index);
    private (int[], int) Game(int index) => (apdat_.save.ints!, index);

    public override int GetTouchValue(int type, int index)
    {
        // FindSetting compares the whole number with its constants, so a value left in the lower
        // half would keep every case from matching.
        type &= Kind;
        // The player can also switch between window and full screen by a key, without this control.
        if (type == GameView.VALUE_SCREEN) return apdat_.ReadScreenMode();
        if (FindSetting(type) is { } setting) return setting.Ints[setting.Index];
        // These controls have no stored value and answer 0. Other unknown types throw while
        // Config.PRINT is set and answer 0 otherwise.
        if (type is GameView.VALUE_KEY or GameView.VALUE_SCROLL or GameView.VALUE_SCROLL2 || !Config.PRINT) return 0;
        throw new ArgumentException("getTouchValue() : not found value type (" + type + ")");
    }

    public override void SetTouchValue(int type, int value)
    {
        type &= Kind;
        // The value is a bit position here: 3 clicks the key with the mask 8.
        if (type == GameView.VALUE_KEY) canvas_.KeyClick(1 << value);
        else if (type == GameView.VALUE_ORIENTATION && Config.ADMOB_ENABLE) return;
        else if (FindSetting(type) is { } setting)
        {
            // Has to be compared before the array is overwritten. Only the two volume cases look
            // at the result; the other cases run again even for an equal value.
            bool isChanged = setting.Ints[setting.Index] != value;
            // Stored before Apply, because ChangeResolution and ApplyScreenMode get no value as an
            // argument.
            setting.Ints[setting.Index] = value;
            Apply(type, value, isChanged);
        }
        else if (type is not (GameView.VALUE_SCROLL2 or GameView.VALUE_HIGH_SPEED_MODE_BUTTON) && Config.PRINT)
            throw new ArgumentException("setTouchValue() : not found value type (" + type + ")");
    }

    private void Apply(int type, int value, bool isChanged)
    {
        GameForm map = apdat_.frmGame;
        switch (type)
        {
            case GameView.VALUE_QUALITY:
                // Any value other than PRIORITY_DRAW counts as fast.
                ApplyQuality(map, value != AppData.PRIORITY_DRAW);
                break;
            case GameView.VALUE_BGM_VOLUME when isChanged:
                SetVolume(SoundPlayer.TYPE_BGM, value);
                break;
            case GameView.VALUE_SE_VOLUME when isChanged:
                SetVolume(SoundPlayer.TYPE_SE, value);
                // Comes after SetVolume, so the sample is heard at the new level.
                apdat_.PlaySe(Sounds.SeKiran1);
                break;
            case GameView.VALUE_ORIENTATION:
                // -1 is handed on as it is. For any other value the orientation that the
                // application reports at this moment is set, not the number itself.
                app_.SetOrientation(value == -1 ? -1 : app_.GetOrientation());
                Redraw(map);
                canvas_.GetSurfaceManager()?.DoAdjustSurfaceLayout();
                break;
            case GameView.VALUE_RESOLUTION:
                apdat_.ChangeResolution();
                break;
            case GameView.VALUE_DRAW:
                map.UpdateStaticRender();
                break;
            case GameView.VALUE_DRAW_NIGHT:
                Worlds.Instance.Main.GetSystem<MapChipColorSystem>().ChangeDrawNight(value, RecolourFrames);
                formMan_.DrawAllForms();
                break;
            case GameView.VALUE_SCREEN:
                apdat_.ApplyScreenMode();
                break;
            case GameView.VALUE_ZOOM_OUT:
                // The sense is inverted: 0 turns the smaller map on and gives 20, any other value
                // gives 0.
                map.SetZoomOutScale(value == 0 ? ZoomOut : 0);
                Redraw(map);
                break;
        }
    }

    private void ApplyQuality(GameForm map, bool isFast)
    {
        map.SetScaleMin(isFast ? GameForm.PINCH_SCALE_MIN_PRIORITY_PERFORMANCE : GameForm.PINCH_SCALE_MIN_PRIORITY_DRAWING);
        // The atlas switch is kept among the shared values, although the quality itself belongs to
        // the current save.
        apdat_.sysSave.ints![AppData.SYSSAVEI_IMAGE_ATLAS_ENABLE] = isFast ? 0 : 1;
        // There's no such system yet when the setting is applied before the first world has begun.
        if (Worlds.Instance.Main.GetSystem<WarehouseSystem>() is { } warehouses)
        {
            if (isFast) warehouses.AddInvisibleToAllItems();
            else warehouses.RemoveInvisibleFromAllItems();
        }
        // The message appears only for the fast quality and while a form of TYPE_CONFIG is on top,
        // so applying the setting from elsewhere shows none.
        if (isFast && formMan_.GetTopForm() is SubForm { type_: SubForm.TYPE_CONFIG }) game.ui.Toast.Add("アイテム倉庫表示を変更");
        Redraw(map);
    }

    private void Redraw(GameForm map)
    {
        map.UpdateStaticRender();
        map.ResetOffscreen();
        formMan_.DrawAllForms();
    }

    /// <summary>A level from 0, which is silence, to 5.</summary>
    internal static void SetVolume(int channel, int level)
    {
        var player = SoundPlayer.GetInstance();
        // Level 3 gives 153 and level 5 gives 255. Level 0 also mutes the channel, and any higher
        // level lifts the mute again.
        player.SetVolume(channel, level * VolumeStep);
        player.SetMute(channel, level == 0);
        player.ReflectVolumeAndMute();
    }
}
