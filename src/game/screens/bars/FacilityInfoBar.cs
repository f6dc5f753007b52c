using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace game.popupBar;

/// <summary>What the player should know of a building that was touched.</summary>
public sealed class FacilityInfoBar(int id, Entity facility) : EntityBar(id, facility)
{
    public readonly Entity facility = facility;

    public override int Type => PopupBarIds.TypeFacilityInfo;

    public override void Draw(Graphics g) { }
}
