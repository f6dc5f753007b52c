/*
 * Shows a list of achievements with their state and lets a developer switch each one, or all at
 * once. Init collects the ids, and select_ runs through them and on into the three commands, so
 * Update, Select and Draw all have to count in that order. Draw also adds a touch area for each
 * row. Select reports what it did through Show, and Update takes the message away after a while.
 */
using lumet.tarn.io;
using lumet.tarn.native;
using lumet.tarn.surface;

namespace lumet.tarn.form;

/// <summary>For developers: unlocks and resets the achievements that consoles and desktop stores keep.</summary>
public class TrophyManagementForm() : LibraryFormBase(FORMID_TROPHY_MANAGER)
{
    private const int Ids = 100, STEP = 11, Rows = 14, ColumnW = 150, LEFT = 25, Top = 10, LogFrames = 20, Shade = 192, Pass = 16;
    private const string BACK = "戻る", PrefThanks = "@STEAM_THANKS";

    /// <summary>
    /// The order has to match the case numbers in Select.
    /// </summary>
    private static readonly string[] commands_ = ["All Unlock", "All Reset", "Thanks Reset"];

    private string[] trophyList_ = [];
    private string log_ = "";
    private int logTime_;

    public override bool Init()
    {
        base.Init();
        SetSoftLabel("", BACK, null, null);
        List<string> ids = [];
        // Numbers without an id are skipped, so a place in trophyList_ needn't be the
        // achievement's index; the other methods look that up by id.
        for (int i = 0; i < Ids; i++)
            if (Trophy.GetAchievementId(i) is { } id) ids.Add(id);
        trophyList_ = [.. ids];
        return true;
    }

    public override bool Update()
    {
        base.Update();
        // Clears the message as the count reaches 0, after LogFrames updates.
        if (logTime_ > 0 && --logTime_ == 0) log_ = "";
        // The commands make this at least 3, so the remainder works without achievements too.
        int rows = trophyList_.Length + commands_.Length;
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + rows - 1) % rows;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % rows;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Select();
        else if (IsPushSoftLabel(BACK, 0)) Pop();
        return true;
    }

    private void Select()
    {
        // With 20 achievements, row 21 gives 1 and resets all. Rows of achievements give a
        // negative number, match no case and go on below the switch.
        switch (select_ - trophyList_.Length)
        {
            case 0:
                foreach (string each in trophyList_) Trophy.Unlock(Trophy.GetAchievementIndex(each), checkOnetime: false);
                Show(LT("全ての実績をアンロックしました"));
                return;
            case 1:
                Trophy.Clear();
                Show(LT("全ての実績をリセットしました"));
                return;
            case 2:
                PlayerPrefs.DeleteKey(PrefThanks);
                PlayerPrefs.Save();
                // The flag is kept in memory as well as in the preferences, so both are set back.
                SteamInputManager.steamThanksState_ = -1;
                Show(LT("フラグをリセットしました"));
                return;
        }
        string id = trophyList_[select_];
        int trophy = Trophy.GetAchievementIndex(id);
        if (Trophy.IsUnlock(trophy))
        {
            Trophy.Lock(trophy);
            Show(LT("[<0>] をリセットしました", id));
        }
        else
        {
            Trophy.Unlock(trophy, checkOnetime: true);
            Show(LT("[<0>] をアンロックしました", id));
        }
    }

    private void Show(string text) => (log_, logTime_) = (text, LogFrames);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        DrawShade(g, Shade);
        (int width, int height) = GetScreenSize();
        g.PushFont(8);
        g.SetColor(Graphics.WHITE);
        // The widest id, but at least 80, sets where the states start, so that they line up. It's
        // measured in the small font pushed above.
        int idWidth = 80;
        foreach (string id in trophyList_) idWidth = Math.Max(idWidth, g.StringWidth(id));
        for (int i = 0; i < trophyList_.Length; i++)
        {
            // Fills columns from top to bottom, 14 to each: number 15 lands at x = 25 + 150 = 175
            // and y = 10 + 11 = 21.
            int x = LEFT + i / Rows * ColumnW, row = Top + i % Rows * STEP;
            g.DrawString($"No.{i,2} {trophyList_[i]}", x, row);
            g.DrawString(Trophy.IsUnlock(Trophy.GetAchievementIndex(trophyList_[i])) ? "[UNLOCK]" : "[------]", x + idWidth + 20, row);
            Mark(i, x, row, 16);
        }
        // The commands start below the longest column: 5 achievements give 10 + 55 = 65, and 14 or
        // more give 164.
        int y = Top + Math.Min(trophyList_.Length, Rows) * STEP;
        for (int i = 0; i < commands_.Length; i++, y += STEP + 3)
        {
            // No line above the second command, so the first two form a group.
            if (i != 1) g.FillRect(LEFT, y, width - 2 * LEFT, 1, Graphics.WHITE);
            g.SetColor(Graphics.WHITE);
            g.DrawString(commands_[i], LEFT, y + 3);
            Mark(trophyList_.Length + i, LEFT, y + 3, 14);
        }
        if (log_ != "") g.DrawString(log_, width / 2, height - 10, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM, Graphics.GetColorOfRGB(255, 255, 0));
        g.PopFont();
        g.PopOrigin();

        void Mark(int index, int x, int top, int h)
        {
            if (index == select_) g.DrawString("○", x - 15, top);
            // The index shares the value with its kind VALUE_SELECT, so it has to stay within the
            // lower 16 bits.
            AddTouch(ID_DLGCMD, 0, top, width, h, VALUE_SELECT | index, TouchOption.Create(Pass));
        }
    }

    protected override bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is { id: ID_DLGCMD } component) OnTouchDlgCmd(e.type, component.value, e);
        return false;
    }
}
