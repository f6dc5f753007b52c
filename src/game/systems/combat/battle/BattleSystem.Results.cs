using model.conquest;
using system.friend;

namespace ecs;

// What the realm gets of a battle.
public sealed partial class BattleSystem
{
    private const int ReturnDelay = 10;
    private const int FadeFrames = 10;

    /// <summary>When the program ends: if the battle is decided, the realm still gets its outcome. False while the battle goes on.</summary>
    internal bool Conclude()
    {
        if (state_ < STATE_ENDING) return false;
        if (state_ == STATE_ENDING && result_ == BattleResult.Victory && conquest_ != null) ChangeState(STATE_GETTING_EXP);
        if (!isFinished_) Finish();
        return true;
    }

    private void Finish()
    {
        isFinished_ = true;
        bool isWon = result_ == BattleResult.Victory;
        Entity? prize = null;
        if (isGuerrilla_)
        {
            if (isWon && conquest_ != null)
            {
                if (conquest_.spBossDataId != -1) Data.specialBossData[conquest_.spBossDataId].AddDefeatCount(1);
                prize = FireTreasures(conquest_);
            }
        }
        else if (conquest_ != null) HandBack(conquest_, isWon);

        if (FindForm() is { } form) AppData.formMan.Pop(form);
        if (isPvP_) apdat_.Show(SubForm.CreateArenaResultReward(isWon));
        if (isGuerrilla_ && conquest_?.boss is { isDestroyed: false } boss) boss.Destroy();
        if (prize != null) ShowPrize(prize);
    }

    /// <summary>Shows the map with the prize in the middle. The assistant says whether the player opens the prize or somebody carries it home.</summary>
    private static void ShowPrize(Entity chest)
    {
        Pos pos = AppData.ToScreenPos(chest, offsetsByCamera: false);
        apdat_.frmGame_?.SetCursor(pos.x, pos.y);
        // The focus frame of the arrow keys was on the map's sign for this fight, which is over.
        view_.LeaveFocus(apdat_.frmGame_);
        InfoSystem.Explain(chest.world, AreaSystem.IsForPlayer(chest)
            ? "You've won a chest! Touch it to open it." : "You've won a chest! Whoever passes by carries it home.");
    }

    private void HandBack(BossConquest conquest, bool isWon)
    {
        if (isWon && OwnTeam.Member.Entities.Any(member => member.hasOwnerPlayer))
            MissionSystem.CheckAndAddPoint(MissionData.TYPE_FRIEND_CONQUEST, 1, target: -1);
        FireTreasures(conquest);
        int delay = 0;
        foreach (Entity member in OwnTeam.Member.Entities)
        {
            if (isWon && member.hasOwnerPlayer && member.ownerPlayer.GetFrindIdInt() is var friendId && MyFriend.GetInstance().IsFriend(friendId))
                apdat_.Show(SubForm.CreateFriendThank(friendId, conquest.town));
            if (GetOrigin(member) is { hasHuman: true } origin) SendBack(origin, delay, conquest.boss?.monster.data);
            delay += ReturnDelay;
        }
        ClearPrizes();
        Worlds.Instance.Main.Send(isWon ? EventType.BossConquestVictory : EventType.BossConquestDefeat, conquest);
    }

    /// <summary>Gives the realm what a won fight has brought, if the last game ended before the player had read the news of it.</summary>
    internal static void HandOver(BossConquest conquest, Entity boss)
    {
        MonsterData landlord = boss.monster.data;
        Prize[] prizes =
        [
            .. RollPrizes(landlord, boss.monster.level, BONUS_CHANCE_NONE),
            .. (conquest.followerDataIds ?? []).SelectMany(id => RollPrizes(Data.monsterData[id], conquest.level, BONUS_CHANCE_NONE)),
        ];
        foreach (Prize prize in prizes)
            if (prize.type == PrizeType.Treasure) FireTreasure(conquest, prize.dataId);
        Entity[] party = [.. ConquestParty.GetMembers(conquest)];
        for (int i = 0; i < party.Length; i++) SendBack(party[i], i * ReturnDelay, landlord);
        apdat_.Show(SubForm.CreateExpGet([.. party], Array.FindAll(prizes, prize => prize.type == PrizeType.Exp), allowWounded: false));
        Worlds.Instance.Main.Send(EventType.BossConquestVictory, conquest);
    }

    /// <returns>The last chest; null when there was none.</returns>
    private Entity? FireTreasures(BossConquest conquest)
    {
        Entity? last = null;
        foreach (Prize prize in prizes_)
            if (prize.type == PrizeType.Treasure && FireTreasure(conquest, prize.dataId) is { } chest) last = chest;
        return last;
    }

    private static void SendBack(Entity human, int delay, MonsterData? landlord)
    {
        bool isDown = Param.GetValue(human, Param.HP) < 1;
        if (human.hasVisitor)
        {
            if (!isDown) return;
            VisitorSystem.LeaveBed(human, BKL.ADVENTURER_STAYING_INN_ENTITY_ID);
            InfoSystem.AddPopup(human.world, Language.LT(Define.ADVENTURER_DOWN_POPUP_TEXT, human.human.name));
            return;
        }
        Worlds.Instance.Main.GetSystem<BossConquestSystem>().CancelMemberConquest(human);
        AIComponent ai = human.ai;
        ai.AddCommandWait(delay);
        ai.AddCommandFadeIn(FadeFrames);
        if (isDown) ConquestParty.LieDown(human, FireMember(human), landlord);
        else ai.AddCommandState(HumanComponent.STATE_GATHER, 0);
    }

    /// <summary>Throws a chest from where the boss stood. The player can open a special one at once: no explorer has to find it first.</summary>
    private static Entity? FireTreasure(BossConquest conquest, int treasureDataId)
    {
        if (conquest.boss is not { hasPosition: true } boss) return null;
        PositionComponent position = boss.position;
        Entity chest = boss.world.CreateTreasure(position.x, position.y, position.z, treasureDataId);
        chest.treasure.isOpenable = true;
        // A prize waits, however long the stores are full.
        if (chest.hasGatherable) chest.gatherable.lifeFrame = int.MaxValue;
        ConquestParty.Throw(chest);
        return chest;
    }

    private static int FireMember(Entity entity) => ConquestParty.Throw(entity);
}
