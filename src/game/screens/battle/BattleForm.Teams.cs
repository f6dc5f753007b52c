/*
 * Gathers both sides of a boss battle and hands them to a new BattleForm. The own side takes
 * members, friends, monsters from the members' houses and, if the conquest has a town, the
 * adventurers staying there. Fighters from the realm go through AddCopy, which notes the
 * original's id; friends and the boss are cloned without that note.
 */
using game.friend;
using model.battle;
using model.conquest;
using system.friend;

namespace form;

// Who fights a boss. All are copies, so that the realm learns of the battle only at its end.
public sealed partial class BattleForm
{
    /// <summary>
    /// Both flags set here are static, and Init passes them on to the BattleSystem only later, so
    /// no other battle may be created in between.
    /// </summary>
    public static BattleForm CreateBossBattle(World world, BossConquest conquest, bool guerrilla)
    {
        (isPvP_, isGuerrilla_) = (false, guerrilla);
        var own = new List<Entity>();
        Entity? leader = null;
        // The leader comes from this loop alone, so the conquest needs at least one member that
        // isn't null.
        foreach (Entity? member in conquest.EnumerateMembers())
            if (member != null) leader = AddCopy(own, world, member);
        foreach (int friendId in conquest.friendIds ?? [])
            if (MyFriend.GetInstance().IsFriend(friendId) && GameFriendManager.GetInstance().GetGameFriend(friendId)?.GetFriendCharaEntity() is { } friend)
                own.Add(friend.Clone(world, isDraft: false));
        foreach (Entity? member in conquest.EnumerateMembers())
            if (member != null)
                foreach (Entity monster in MonsterSystem.SearchAllyMonstersInHouse(member))
                    AddCopy(own, world, monster);
        if (conquest.town is { } town)
            foreach (Entity adventurer in Worlds.Instance.Main.GetSystem<VisitorSystem>().SearchStayingAdventurers(town))
                AddCopy(own, world, adventurer);
        // Runs after all own fighters have been gathered, so friends, monsters and adventurers are
        // refilled too, but not the opponents.
        if (guerrilla)
            foreach (Entity fighter in own)
            {
                Param.AddValue(fighter, Param.HP, Param.GetMaxValue(fighter, Param.HP));
                Param.AddValue(fighter, Param.MP, Param.GetMaxValue(fighter, Param.MP));
            }

        var opponents = new List<Entity>();
        foreach (int monsterId in conquest.followerDataIds ?? [])
            opponents.Add(world.CreateEnemyMonster(0, 0, 0, Direction.UP, monsterId, enemybase: null, conquest.level, conquest.level,
                maxLevel: Define.MAX_MONSTER_LEVEL));
        Entity boss = conquest.boss!.Clone(world, isDraft: false);
        // The list and the leader's place share this one boss object.
        opponents.Add(boss);
        return new BattleForm(world, new TeamMember(leader!, [.. own]), new TeamMember(boss, [.. opponents]), conquest);
    }

    /// <summary>The copy remembers whom it stands for.</summary>
    private static Entity AddCopy(List<Entity> team, World world, Entity original)
    {
        Entity copy = original.Clone(world, isDraft: false);
        copy.ai.bl.Set(BKL.BATTLE_ORIGIN_ENTITY_ID, original.id);
        team.Add(copy);
        return copy;
    }
}
