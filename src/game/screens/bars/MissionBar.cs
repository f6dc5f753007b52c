using data;
using lumet.tarn.ui;
using main;

namespace game.popupBar;

/// <summary>The mission of the day.</summary>
public sealed class MissionBar(int id, string text) : PopupBar(id)
{
    private readonly string text_ = text;

    public static MissionData? Mission => apdat_.save.ints![AppData.SAVEI_CHALLENGE_MISSION_ID] is var id and not -1 ? Data.missionData[id] : null;

    public override int Category => PopupBarIds.CategoryMissionBar;
    public override int Type => PopupBarIds.TypeMission;
    public override int Priority => 99;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 26;
    public override int Duration => DURATION_INFINITE;
    public override bool Emphatic => false;

    public override void Draw(Graphics g) { }

    public override bool Equals(PopupBar? other) => other is MissionBar bar && bar.text_ == text_;
}
