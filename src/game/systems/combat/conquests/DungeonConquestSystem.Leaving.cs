using model.conquest;
using system.friend;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// The ways out of a cave.
public sealed partial class DungeonConquestSystem
{
    private const int AppearFrames = 10;

    /// <summary>Throws a fallen member out of the cave.</summary>
    private static void ThrowOut(GameObject member, MonsterData victor)
    {
        if (GetEntity(member) is not { } entity) return;
        Param.SetValue(entity, Param.HP, 0, force: false);
        Param.SetValue(entity, Param.MP, member.battler.mp, force: false);
        if (entity.hasHuman)
        {
            ConquestParty.Release(entity);
            ConquestParty.LieDown(entity, FireMember(entity), victor);
        }
        else
        {
            entity.Show();
            AISystem.ChangeState(entity, MonsterComponent.STATE_RECOVERY, 0);
        }
        Appear(entity);
    }

    private static void Appear(Entity e) => ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.ShowAndFadeIn, AppearFrames);

    /// <summary>Throws a member out of a cave. Answers how many frames the flight takes.</summary>
    public static int FireMember(Entity entity) => ConquestParty.Throw(entity);

    public static int FireTreasure(DungeonConquest conquest, int treasureDataId)
    {
        // Raiders may have torn down an endless dungeon meanwhile. Then the chests lie where somebody of the party has come out.
        if ((conquest.isThere ? conquest.dungeon : ConquestParty.GetMembers(conquest).LastOrDefault()) is not { position: { } position } door) return 0;
        return ConquestParty.Throw(door.world.CreateTreasure(position.x, position.y, position.z, treasureDataId));
    }

    private static void FireTreasures(DungeonConquest conquest)
    {
        while (conquest.gotTreasureDataIds?.TryDequeue(out int id) == true) FireTreasure(conquest, id);
    }

    /// <summary>Called when no resident of the party is left. The chests found in an endless dungeon still come out of it.</summary>
    private void Lose(DungeonConquest conquest)
    {
        if (conquest.isEndlessDungeon) FireTreasures(conquest);
        ResetConquest(conquest);
        if (conquest.isEndlessDungeon) removalConquests_.Add(conquest);
    }

    /// <summary>First the chests come out, then the members, one after the other.</summary>
    private static void Leave(DungeonConquest conquest)
    {
        bool isTurn = conquest.frame % LeaveInterval == 0;
        if (conquest.gotTreasureDataIds!.Count > 0)
        {
            if (isTurn) FireTreasure(conquest, conquest.gotTreasureDataIds.Dequeue());
        }
        else if (conquest.memberQueue!.Count == 0)
        {
            if (!conquest.isEndlessDungeon) MissionSystem.CheckAndAddPoint(MissionData.TYPE_CONQUEST_DUNGEON, 1, target: -1);
            ChangeState(conquest, State.Completed);
        }
        else if (isTurn) ComeOut(conquest, conquest.memberQueue.Dequeue());
    }

    private static void ComeOut(DungeonConquest conquest, GameObject member)
    {
        if (GetEntity(member) is not { } entity) return;
        if (entity.hasOwnerPlayer)
        {
            int friendId = entity.ownerPlayer.GetFrindIdInt();
            if (MyFriend.GetInstance().IsFriend(friendId))
                apdat_.Show(SubForm.CreateFriendThank(friendId, conquest.town));
            return;
        }
        Param.SetValue(entity, Param.HP, member.battler.hp, force: false);
        Param.SetValue(entity, Param.MP, member.battler.mp, force: false);
        if (entity.hasHuman)
        {
            ConquestParty.Release(entity);
            if (entity.ai.state != HumanComponent.STATE_DOWN)
                entity.ai.AddCommandState(HumanComponent.STATE_GATHER, 0);
            Appear(entity);
        }
        else entity.Show();
    }

    /// <summary>Makes the cave ready for a new party. What the last party has found but not brought out is lost.</summary>
    public void ResetConquest(DungeonConquest conquest)
    {
        if (!conquest.isEndlessDungeon && conquest.state == (int)State.Lose)
        {
            apdat_.save.ints![AppData.SAVEI_DUNGEON_LOSE_COUNT]++;
            if (ConquestParty.GetMembers(conquest).FirstOrDefault() is { } member)
                InfoSystem.AddPopup(world_, Language.LT(Define.DUNGEON_LOSE_POPUP_TEXT, member.human.name));
        }
        // Monsters whose owners have died in the cave are still hidden, so they're shown again.
        foreach (GameObject member in conquest.memberQueue ?? [])
            if (member.hasMonster && GetEntity(member) is { } monster) monster.Show();
        conquest.travelDistance = 0;
        conquest.travelDepth = 1;
        conquest.memberIds?.Clear();
        conquest.memberQueue?.Clear();
        conquest.dungeonObjectQueue?.Clear();
        conquest.effectList.effects.Clear();
        conquest.gotTreasureDataIds?.Clear();
        ChangeState(conquest, State.None);
        PlaceDungeonObjects(conquest);
    }

    /// <summary>The conquered cave falls in.</summary>
    public void CompleteConquest(DungeonConquest? conquest)
    {
        if (conquest == null) return;
        apdat_.save.ints![AppData.SAVEI_DUNGEON_VICTORY_COUNT]++;
        world_.GetSystem<HighSpeedModeSystem>().Reward();
        if (ConquestParty.GetMembers(conquest).FirstOrDefault(member => Param.GetValue(member, Param.HP) > 0) is { } hero)
            InfoSystem.AddPopup(world_, Language.LT(Define.DUNGEON_VICTORY_POPUP_TEXT, hero.human.name));
        if (conquest.dungeon is not { isDestroyed: false } dungeon) return;
        MapChipRectComponent rect = dungeon.mapChipRect;
        DestructSystem.DestructChip(world_, dungeon.cell.xi, dungeon.cell.yi, CellUtil.GetRange(rect.xi, rect.yi, rect.width, rect.height, Direction.DOWN));
    }
}
