using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace game.popupBar;

/// <summary>What the player should know of a monster that was touched.</summary>
public sealed class MonsterInfoBar(int id, Entity monster) : EntityBar(id, monster)
{
    public readonly Entity monster = monster;

    public override int Type => PopupBarIds.TypeMonsterInfo;

    public override void Draw(Graphics g) { }
}
