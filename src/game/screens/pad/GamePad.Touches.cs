/*
 * Turns touches on the pad into keys for the canvas, a pause, another mode of the pad, or a
 * developer's switch. OnTouchEvent chooses by the id of the touched component: some keys are held
 * from touch to release, others act on a click, and two groups also react to a long press. Both
 * kinds of long press are timed with pressBegin_, where 0 means that none is being timed.
 */
using java.lang;
using lumet.tarn.native;
using lumet.tarn.system;

namespace surface;

// What the keys do.
public sealed partial class GamePad
{
    private const long LongPressMs = 5000, PadPressMs = 1000;

    /// <summary>When the left soft key went down: a long press of it leads to the support.</summary>
    private long pressBegin_;

    protected override void OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { } c) return;
        switch (c.id)
        {
            case ID_SKIP or ID_SLOW or ID_HIGH_SKIP or ID_DIALOG:
                Hold(e.type, c);
                break;
            case ID_SOFT1 or ID_WEB:
                CheckLongPress(e.type, c.id);
                if (e.type == TouchEvent.TYPE_CLICK) canvas_.KeyClick(c.value);
                break;
            // Pause acts as soon as the finger goes down. Its other events match the group with
            // ID_HITTEST below, where Switch has no case for it, so its click doesn't reach the
            // default branch and become a key.
            case ID_PAUSE when e.type == TouchEvent.TYPE_DOWN:
                FormManager.GetInstance().SetPause(!FormManager.GetInstance().IsPause());
                TouchEffectManager.GetInstance().Clear();
                break;
            case ID_PAD_ON or ID_PAD_OFF:
                CheckPadPress(e.type, c.id);
                if (e.type == TouchEvent.TYPE_CLICK) ChooseMode(c.id == ID_PAD_ON ? MODE_FULL : MODE_PLAIN);
                break;
            case ID_HITTEST or ID_OPTION or ID_LAYOUT or ID_PAUSE or ID_CAPTCHA or ID_HIDE or ID_TEXTRECT or ID_SAVE:
                if (e.type == TouchEvent.TYPE_CLICK) Switch(c.id);
                break;
            default:
                if (e.type == TouchEvent.TYPE_CLICK) canvas_.KeyClick(c.value);
                break;
        }
        if (e.type == TouchEvent.TYPE_CLICK && c.paintX != int.MaxValue && c.id is not (ID_PAD_ON or ID_PAD_OFF)) AddPressEffect(c);
    }

    // For developers

    private void Switch(int id)
    {
        switch (id)
        {
            case ID_HITTEST:
                visibleTouchRange_ = !visibleTouchRange_;
                break;
            case ID_OPTION:
                optionPage_ = (optionPage_ + 1) % OptionPages;
                break;
            case ID_LAYOUT:
                // Set through the method and not the field, as SurfaceManager keeps a flag of its
                // own that has to follow.
                SetLayoutMode((layoutMode_ + 1) % Layouts);
                break;
            case ID_CAPTCHA:
                Capture();
                break;
            case ID_HIDE:
                hide_ = !hide_;
                break;
            case ID_TEXTRECT:
                TextLayout.SetRenderRectVisible(!TextLayout.GetRenderRectVisible());
                break;
            case ID_SAVE:
                AppData.GetInstance().SaveGame(auto: true, immediate: true);
                LumetPlugin.ShowToast(Language.LT("セーブ開始"), 0);
                break;
        }
    }

    private void CheckPadPress(int type, int id)
    {
        if (!Config.DEBUG || Config.PTW) return;
        if (type == TouchEvent.TYPE_DOWN) pressBegin_ = JSystem.CurrentTimeMillis();
        else if (type == TouchEvent.TYPE_LOST) pressBegin_ = 0;
        // Exactly 1000 ms isn't enough yet. Setting pressBegin_ to 0 afterwards makes the buttons
        // change once per press, however many TYPE_ON events still come.
        if (type != TouchEvent.TYPE_ON || pressBegin_ == 0 || JSystem.CurrentTimeMillis() - pressBegin_ <= PadPressMs || !CheckFirstTouch(id)) return;
        pressBegin_ = 0;
        hideDebugButton_ = !hideDebugButton_;
        ClearTouchComponent();
    }

    private void ChooseMode(int mode)
    {
        // SurfaceManager reads the mode when it next lays out the surfaces. The copy in sysSave
        // has to be set before the settings are saved, and its array must exist by now.
        mode_ = mode;
        AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_PADMODE] = mode;
        AppData.GetInstance().SaveSettings();
    }

    private void Hold(int type, TouchComponent c)
    {
        // TYPE_ON presses the key only if the canvas doesn't have it down already, and only for
        // the first touch, so a held finger doesn't press it again and again. Loss and cancel both
        // release it.
        if (type == TouchEvent.TYPE_DOWN || (type == TouchEvent.TYPE_ON && !canvas_.CheckKeyState(c.value) && CheckFirstTouch(c.id)))
            canvas_.KeyDown(c.value, pulse: true);
        else if (type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL) canvas_.KeyUp(c.value);
    }

    /// <summary>A long press of the left key leads to the support, on the title and in the coin shop.</summary>
    private void CheckLongPress(int type, int id)
    {
        if (type == TouchEvent.TYPE_DOWN) pressBegin_ = JSystem.CurrentTimeMillis();
        else if (type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL) pressBegin_ = 0;
        if (type != TouchEvent.TYPE_ON || pressBegin_ == 0 || JSystem.CurrentTimeMillis() - pressBegin_ <= LongPressMs || !CheckFirstTouch(id)) return;
        string[] labels = SoftLabels.Names;
        // The left key opens SpForm only from the title. In the coin shop it only changes the
        // labels of the soft keys, and only while the left one still reads SOFT_RIREKI.
        if (id == ID_WEB && FormManager.GetInstance().GetTopForm() is BootForm && SpForm.IsAvailable) FormManager.GetInstance().Push(new SpForm());
        else if (!LumetBase.OfflineMode && FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_COIN_SHOP } shop
            && canvas_.GetSoftLabelL() == labels[AppData.SOFT_RIREKI])
            shop.SetSoftLabel(labels[AppData.SOFT_SUPPORT], labels[AppData.SOFT_MODORU], null, null);
        // Cleared even if neither form matched, so the forms are examined once per press.
        pressBegin_ = 0;
    }

    private static void Capture()
    {
        var forms = FormManager.GetInstance();
        // The game and the battle have a capture of their own; with another form on top, the
        // general one takes GameView.
        if (forms.GetTopForm() is GameForm game) game.CaptureMode(captureDirectly: false, sharing: false, shopItemId: -1, GameForm.CAPTURE_MODE_HIGHSCORE);
        else if (forms.GetTopForm() is BattleForm battle) battle.CaptureMode();
        else forms.Capture(GameView.GetInstance(), null, null!, fullscreen: false);
    }

    private void AddPressEffect(TouchComponent c)
    {
        (int index, int u, int v, int w, int h) = TEXTURES[c.id >= ID_DEBUG ? TEX_SBUTTON_L : TEX_BUTTON_L];
        if (images_[index] is not { } image) return;
        // With a picture 582 wide the scale is 2: the rectangle 160, 0, 80, 56 is read from 320,
        // 0, 160, 112, while the effect is still given 80 by 56 as its size.
        float scale = (float)image.GetWidth() / IMAGE_WIDTH[index];
        TouchEffectManager.GetInstance().AddEffect(
            this, TouchEffect.ID_BUTTON, c.paintX, c.paintY, c, new TouchEffect.Picture(image, w, h, scale * u, scale * v, scale * w, scale * h));
    }
}
