using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace game.popupBar;

/// <summary>What the player should know of a resident that was touched.</summary>
public sealed class ResidentInfoBar(int id, Entity resident) : EntityBar(id, resident)
{
    public readonly Entity resident = resident;

    public override int Type => PopupBarIds.TypeResidentInfo;

    public override void Draw(Graphics g) { }
}
