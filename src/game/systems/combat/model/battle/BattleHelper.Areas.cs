namespace model.battle;

// Blows and skills that reach everybody on a cell.
public static partial class BattleHelper
{
    private const int FadeFrames = 20;

    public static bool CanDamage(Entity attacker, Entity receiver, SkillData? skill) =>
        CanReach(receiver, skill) && attacker.hasAlly != receiver.hasAlly;

    /// <summary>
    /// Whether a skill can weaken somebody, who mustn't be weakened already. A skill with FLAG_INVALID_FOR_ALLY spares the user's own side.
    /// </summary>
    public static bool CanBuff(Entity user, Entity opponent, SkillData skill) =>
        CanReach(opponent, skill) && opponent.hasAI && !IsAfflicted(opponent)
        && (!skill.Check(SkillData.FLAG_INVALID_FOR_ALLY) || user.hasAlly != opponent.hasAlly);

    /// <summary>Skills spare buildings; neither skills nor blows reach animals, or the bosses outside their own battles.</summary>
    private static bool CanReach(Entity e, SkillData? skill) =>
        e.hasParameter && Param.Get(e, Param.HP) != null && !(skill != null && e.hasMapChip) && Param.GetValue(e, Param.HP) > 0
        && !(e.hasMonster && (e.monster.data.type == MonsterData.TYPE_ANIMAL || e.monster.isBoss && e.world == Worlds.Instance.Main));

    public static void DamageEntitiesOnCell(int xi, int yi, Entity attacker, SkillData? skill)
    {
        // All blows are worked out before the event is sent, as its handlers may change who stands on the cell.
        AttackResult<Entity>[] results =
        [
            .. GetEntities(attacker, xi, yi).Where(e => CanDamage(attacker, e, skill)).ToArray().Select(e => Attack(attacker, e, skill)),
        ];
        if (results.Length > 0) attacker.world.Send(EventType.Attack, results);
    }

    public static bool ReachesAnybody(int xi, int yi, Entity attacker, SkillData skill)
    {
        foreach (Entity e in GetEntities(attacker, xi, yi))
            if (CanDamage(attacker, e, skill)) return true;
        return false;
    }

    public static void BuffEntitiesOnCell(int xi, int yi, Entity user, SkillData skill)
    {
        foreach (Entity e in GetEntities(user, xi, yi).Where(e => CanBuff(user, e, skill)).ToArray())
            Buff(user, e, skill);
    }

    private static IReadOnlyList<Entity> GetEntities(Entity e, int xi, int yi) =>
        e.world.GetSystem<CellCullingSystem>().GetCellEntities(xi, yi);

    /// <param name="enabledAttackToHuman">Makes no difference: the sides alone decide who is hit.</param>
    public static void ProcessProjectileImpact(Entity? projectile, bool enabledAttackToHuman)
    {
        if (projectile.IsNullOrDestroyed() || !projectile.hasCell) return;
        World world = projectile.world;
        PositionComponent position = projectile.position;
        SkillData? skill = projectile.hasAttack ? projectile.attack.skill : null;
        if (projectile.hasAttack && projectile.projectile?.parent is { isDestroyed: false } launcher && (launcher.hasHuman || launcher.hasMonster))
        {
            Location cell = world.GetSystem<CellSystem>().calcCell((int)position.x, (int)position.z, world.map.stepX, world.map.stepZ);
            DamageEntitiesOnCell(cell.x, cell.y, launcher, skill);
        }
        if (MapSystem.GetMapChip(world.map, projectile.cell.xi, projectile.cell.yi, building: true) is { } chip)
        {
            bool isBare = chip.mapChip.data.category
                is MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_SAND or MapChipData.CATEGORY_WASTELAND;
            world.CreateEffect(position.x, position.y + 10, position.z, isBare ? EffectIds.GROUND_DIG : EffectIds.GRASS_MOW);
        }
        if (!projectile.hasAttack) return;
        if (skill is { impactImg: not -1 })
            world.CreateEffect(position.x, position.y + 15, position.z, skill.impactImg);
        if (projectile.hasImage && projectile.image.texId == ResEffect.Images.ArrowPicture && projectile.hasSeb && projectile.seb.id == ResEffect.Arrow)
            ModifyAnimatinSystem.Play(projectile, ModifyAnimationComponent.Type.FadeOut, FadeFrames, destroy: true);
        else if (!projectile.hasGarbage) projectile.AddGarbage(0);
    }
}
