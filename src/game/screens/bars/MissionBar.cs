/*
 * Shows the current mission either as progress with a cancel button or, from 100 percent on, as a
 * reward to collect. Draw looks the mission up in the save data each time, so the bar follows its
 * changes without being told. The text given to the constructor is used only to compare bars. Draw
 * sets the font for both layouts and restores it afterwards.
 */
namespace game.popupBar;

/// <summary>The mission of the day.</summary>
public sealed class MissionBar(int id, string text) : PopupBar(id)
{
    private const int HintFrames = 40;

    private readonly string text_ = text;

    /// <summary>
    /// The save holds -1 while there's no mission, which gives null here and makes Draw paint
    /// nothing. Other values are an index into Data.missionData.
    /// </summary>
    public static MissionData? Mission => apdat_.save.ints![AppData.SAVEI_CHALLENGE_MISSION_ID] is var id and not -1 ? Data.missionData[id] : null;

    public override int Category => PopupBarIds.CategoryMissionBar;
    public override int Type => PopupBarIds.TypeMission;
    public override int Priority => 99;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 26;
    /// <summary>
    /// The bar never leaves by itself, while frame goes on counting and times the hint in
    /// DrawProgress.
    /// </summary>
    public override int Duration => DURATION_INFINITE;
    public override bool Emphatic => false;

    public override void Draw(Graphics g)
    {
        if (Mission is not { } mission) return;
        g.PushFont(10);
        // The cast to float avoids a whole-number division, and the cast to int cuts the fraction
        // off: 199 of 200 gives 99, so the reward can't appear early.
        int percent = (int)((float)mission.nowValue / mission.clearBorder * 100);
        if (percent >= 100) DrawReward(g);
        else DrawProgress(g, mission, percent);
        g.PopFont();
    }

    private void DrawReward(Graphics g)
    {
        apdat_.resCom.DrawSeb(g, x, y - 4, ResCom.MissionDoneBar);
        g.DrawString(Language.LT("ミッション達成!"), x + 70, y + 9, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        g.DrawString(Language.LT("報酬を受取"), x + 195, y + 9, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        GameView.AddTouch(
            g, GameView.ID_BUTTON, x + 148, y, 90, 24, GameView.VALUE_MISSION_COMPLETE, TouchOption.Create(TouchOption.FLAG_TOUCH_LIGHT));
    }

    private void DrawProgress(Graphics g, MissionData mission, int percent)
    {
        ResourceManager res = apdat_.resCom;
        res.DrawSeb(g, x, y, ResCom.MissionBar);
        string day = Lib.FormatDateString(AppData.GetTimeMillis(), Language.DayFormat.StartsWith('M') ? "M/d" : "d/M");
        int width = apdat_.DrawNumImage(g, day, ResCom.DigitsDate, x + 4, y + 2, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        res.DrawSeb(g, x + width + 5, y + 2, ResCom.DateSign);
        apdat_.DrawHorizontalMeter(g, res, ResCom.MissionMeter, x + 22, y + 14, percent);
        g.DrawString(mission.nowValue + "/" + mission.clearBorder, x + Width / 2, y + 15, Graphics.ANCHOR_CENTER, AppData.ColorYellow);
        // Title and hint change places every 40 updates: frames 0 to 39 show the title, 40 to 79
        // the hint if the store is full. The stores are checked only in the hint's turn.
        string title = frame / HintFrames % 2 == 1 && IsStoreFull(mission) ? Language.LT("The store is full") : mission.GetMissionTitle();
        g.DrawString(title, x + Width - 28, y + 3, Graphics.ANCHOR_RIGHT, AppData.ColorWhite);
        ButtonSystem.DrawButton(
            g, x + 230, y + 4, AppData.RSRES_COM, ResCom.RemoveSmall, 0, GameView.VALUE_MISSION_CANCEL_BUTTON, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP,
            dynamic: false,
            option: TouchOption.Create().Margin(10));
    }

    /// <summary>
    /// Whether every town's store is full of the material that the mission asks for. The mission only counts what a store takes in, so it can't go on then.
    /// </summary>
    private static bool IsStoreFull(MissionData mission)
    {
        // The test for a target of at least 0 also guards the index in the next line.
        if (mission is not { condType: MissionData.TYPE_MATERIAL_GET, condTarget: >= 0 }) return false;
        int material = Data.materialData[mission.condTarget].type;
        // One town with room left is enough to answer false. With no towns, the answer is true.
        foreach (Entity town in apdat_.frmGame.world_.GetSystem<TownSystem>().townsCache)
            if (apdat_.GetPoint(material, town) < apdat_.GetMaxPoint(material, town)) return false;
        return true;
    }

    public override bool Equals(PopupBar? other) => other is MissionBar bar && bar.text_ == text_;
}
