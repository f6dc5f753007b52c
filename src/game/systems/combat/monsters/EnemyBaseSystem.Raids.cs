using resource;

namespace ecs;

// The raids on towns.
public sealed partial class EnemyBaseSystem
{
    public const int MAX_ATTACK_ENEMIES = 128;

    private const int FirstRaidHour = 20;
    private const int BlinkFrames = 15;

    private void UpdateRaid()
    {
        if (!apdat_.IsFullMoon() || apdat_.GetHour() < FirstRaidHour)
        {
            attacked_ = false;
            return;
        }
        if (attacked_) return;
        attacked_ = true;
        foreach (Entity town in Towns.towns) town.town.BitOff(TownComponent.FLAG_TODAY_ATTACK_NOTICED);
        if (attackEnemies_.Count < MAX_ATTACK_ENEMIES) AttackTown();
    }

    private void AttackTown()
    {
        foreach (Entity monster in subset_.entities.ToArray())
            if (monster.IsAlive() && monster.ai.state != MonsterComponent.STATE_BATTLE
                && monster.monster is { data: { type: not MonsterData.TYPE_ANIMAL, size: <= MonsterData.SIZE_L }, isBoss: false, isAura: false })
                Attack(monster);
    }

    /// <summary>Sends a monster against the nearest town, if one is near enough.</summary>
    public void Attack(Entity monster)
    {
        if (attackEnemies_.Contains(monster) || Towns.SearchNearestTown(monster.cell.xi, monster.cell.yi, limitsOfDistance: true) is not { } town)
            return;
        monster.ai.bl[BKL.ATTACK_TARGET_TOWN_ENTITY_ID] = town.id;
        if (monster.hasColor) monster.RemoveColor();
        monster.AddColor(255, 128, 128, 128);
        if (monster.hasAnimation) monster.animation.rate = 4;
        monster.ai.RemoveAllCommands();
        monster.ai.priorityState = MonsterComponent.STATE_ATTACK;
        AISystem.ChangeState(monster, MonsterComponent.STATE_ATTACK, 0);
        attackEnemies_.Add(monster);
    }

    public void OnTownAttack(Entity town)
    {
        bool isFirst = !showsAttackEnemyNumBox_ || Towns.towns.Count(other => other.town.Check(TownComponent.FLAG_TODAY_ATTACK_NOTICED)) == 1;
        if (isFirst) raidTune_ = RaidBegins;
        showsAttackEnemyNumBox_ = true;
    }

    /// <summary>
    /// For how many updates the raid's tune is heard: when the raid begins, and after a raider was last in the picture. Many raiders only cross the picture's
    /// edge, so the tune doesn't end at once when they leave it.
    /// </summary>
    internal const int RaidBegins = 60 * Define.UPDATES_PER_SECOND, RaiderPasses = 15 * Define.UPDATES_PER_SECOND;

    [NotSerialized] internal int raidTune_;

    public bool IsRaidHeard => showsAttackEnemyNumBox_ && raidTune_ > 0;

    private void UpdateRaidTune()
    {
        if (!showsAttackEnemyNumBox_) return;
        raidTune_--;
        if (raidTune_ < RaiderPasses && attackEnemies_.Exists(static raider => apdat_.IsInOffscreen(raider, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP)))
            raidTune_ = RaiderPasses;
    }

    internal const int RaidButton = GameView.VALUE_UI_BUTTON | ButtonIds.Raider;

    /// <summary>A touch on the count of raiders leads to them, one after another.</summary>
    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: RaidButton } }) return;
        Entity[] raiders = [.. attackEnemies_.Where(raider => raider.IsAlive() && Param.GetValue(raider, Param.HP) > 0)];
        if (raiders.Length == 0) return;
        CellComponent place = raiders[shownRaider_++ % raiders.Length].cell;
        world_.GetSystem<CameraScrollSystem>().StartScrollCamera(place.xi, place.yi);
    }

    public bool IsTownBeingAttacked(Entity town)
    {
        foreach (Entity e in attackEnemies_)
            if (Threatens(e, town)) return true;
        return false;
    }

    private static bool Threatens(Entity raider, Entity town) =>
        raider.IsAlive() && raider.ai.bl.Get(BKL.ATTACK_TARGET_TOWN_ENTITY_ID, defaultValue: -1) == town.id;

    /// <summary>The raider who has come closest to a town's hall.</summary>
    internal Entity? FindRaider(Entity town) => attackEnemies_.Where(raider => Threatens(raider, town) && Param.GetValue(raider, Param.HP) > 0)
        .MinBy(raider => Math.Abs(raider.cell.xi - town.town.townhall.cell.xi) + Math.Abs(raider.cell.yi - town.town.townhall.cell.yi));

    /// <summary>Ends the raid at once: the raiders vanish.</summary>
    public void AnnihilateAttackEnemies()
    {
        foreach (Entity raider in attackEnemies_)
        {
            if (raider.IsNullOrDestroyed()) continue;
            Param.SetValue(raider, Param.HP, 0, force: false);
            raider.speed.vx = raider.speed.vz = 0;
            raider.ai.RemoveAllCommands();
            if (raider.hasAnimation) raider.animation.rate = 0;
            ModifyAnimatinSystem.Play(raider, ModifyAnimationComponent.Type.Blink, BlinkFrames, destroy: true);
        }
        attackEnemies_.Clear();
    }
}
