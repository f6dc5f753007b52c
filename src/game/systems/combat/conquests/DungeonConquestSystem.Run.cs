/*
 * Moves conquests on as state machines, one step per update: Update copies the table, lets Step
 * act on each conquest's state and frame, and removes finished ones afterwards. StartAdvancing
 * queues the party and starts the walk. Advance brings the dungeon's objects nearer until the
 * first one starts a fight or yields a treasure; Charge and Strike then take turns until a fighter
 * falls. The heads of memberQueue and dungeonObjectQueue are the two who fight, so dequeuing
 * decides who comes next. With nothing left ahead, a cave ends in Victory, while an endless
 * dungeon fades over to its next floor.
 */
using model.battle;
using model.conquest;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// What a party does inside, an update at a time.
public sealed partial class DungeonConquestSystem
{
    private const int EntranceX = 40;
    private const int FrontX = 35;
    private const int MemberDistance = 33;
    private const int BlowFrame = 11;
    private const int BlowFrames = 19;
    private const int FallFrames = 20;
    private const int DefeatFrames = 21;
    private const int FormationFrames = 30;
    private const int TreasureFrames = 51;
    private const int FadeFrames = 20;
    private const int LeaveInterval = 10;

    /// <summary>The conquests of this update. Their table may change meanwhile, as a step can begin or end one.</summary>
    private readonly List<DungeonConquest> running_ = [];

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // The remainder keeps the counter between 0 and int.MaxValue - 1, so the addition can't
        // overflow and the directions derived from it don't turn negative.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        buttons_.Update();
        running_.Clear();
        running_.AddRange(conquestTable_.Values);
        foreach (DungeonConquest conquest in running_)
        {
            if (ForgetIfLost(conquest)) continue;
            conquest.effectList.Update();
            Step(conquest);
        }
        // AddConquestTable can put a new conquest under the same id. Comparing the instances keeps
        // a finished conquest from taking its successor out of the table.
        foreach (DungeonConquest conquest in removalConquests_)
            if (SearchConquest(conquest.id) == conquest) conquestTable_.Remove(conquest.id);
        removalConquests_.Clear();
    }

    /// <summary>
    /// Step raises the frame before it looks at it, so the first step in a new state sees frame 1.
    /// Without the reset, the thresholds in Step would be met too early.
    /// </summary>
    private static void ChangeState(DungeonConquest conquest, State state)
    {
        conquest.state = (int)state;
        conquest.frame = 0;
    }

    /// <summary>Lets the party enter the cave. Each resident follows the monsters that live in their house, and friends' characters come last.</summary>
    public void StartAdvancing(DungeonConquest conquest)
    {
        var party = conquest.memberQueue = new Queue<GameObject>();
        foreach (Entity member in ConquestParty.GetMembers(conquest))
        {
            foreach (Entity monster in MonsterSystem.SearchAllyMonstersInHouse(member))
            {
                party.Enqueue(GameObject.CreateMonster(monster, monster.monster.dataId, monster.monster.level, 0, GetNextX(), FloorY, 0));
                monster.Hide();
            }
            party.Enqueue(GameObject.CreateHuman(member, GetNextX(), FloorY));
        }
        // A friend who has been dropped, or whose character can't be had, is passed over. That
        // leaves no gap, as places are counted by the queue's length.
        foreach (int friendId in conquest.friendIds ?? [])
            if (system.friend.MyFriend.GetInstance().IsFriend(friendId)
                && game.friend.GameFriendManager.GetInstance().GetGameFriend(friendId)?.GetFriendCharaEntity() is { } friend)
                party.Enqueue(GameObject.CreateHuman(friend, GetNextX(), FloorY));
        foreach (Entity member in ConquestParty.GetMembers(conquest))
            world_.Send(EventType.ConquestStartAdvance, member);
        ChangeState(conquest, State.Advancing);
        Log.Info("[ダンジョンレベル] " + conquest.level);

        // Must be called before the newcomer is enqueued: with 0, 1 and 2 in the queue it gives
        // 40, 7 and -26.
        int GetNextX() => EntranceX - MemberDistance * party.Count;
    }

    private void Step(DungeonConquest conquest)
    {
        if ((State)conquest.state is State.None or State.WaitingForMember) return;
        int frame = ++conquest.frame;
        switch ((State)conquest.state)
        {
            // Tested only while the party walks, so a fight that is under way when the stairs
            // vanish is fought out first.
            case State.Advancing when conquest is { isEndlessDungeon: true, isThere: false }:
                // Stairs that were taken down can't be climbed: the party comes out of them.
                ChangeState(conquest, State.Victory);
                break;
            case State.Advancing:
                Advance(conquest);
                break;
            case State.EnemyAppearing:
                ChangeState(conquest, State.Battling);
                break;
            case State.Battling:
                Charge(conquest, conquest.memberQueue!.Peek(), conquest.dungeonObjectQueue!.Peek());
                break;
            case State.MemberAttacking:
                Strike(conquest, conquest.memberQueue!.Peek(), conquest.dungeonObjectQueue!.Peek(), allysAttack: true);
                break;
            case State.EnemyAttacking:
                Strike(conquest, conquest.dungeonObjectQueue!.Peek(), conquest.memberQueue!.Peek(), allysAttack: false);
                break;
            // Up to frame 19 no case matches and the state just lasts. The loser is dequeued
            // before the count is tested, so 0 means that nobody is left; otherwise the next
            // member moves up against the same enemy, which is still at the head of its queue.
            case State.MemberKnockedOut when frame >= FallFrames:
                ThrowOut(conquest.memberQueue!.Dequeue(), conquest.dungeonObjectQueue!.Peek().monster.data);
                ChangeState(conquest, conquest.memberQueue.Count == 0 ? State.Lose : State.FormationToFront);
                break;
            case State.EnemyKnockedOut when frame >= DefeatFrames:
                DecideExp(conquest, conquest.dungeonObjectQueue!.Dequeue());
                break;
            case State.FormationToFront:
                StepForward(conquest);
                break;
            case State.GettingTreasure when frame >= TreasureFrames:
                conquest.gotTreasureDataIds!.Enqueue(conquest.dungeonObjectQueue!.Dequeue().treasure.dataId);
                ChangeState(conquest, State.Advancing);
                break;
            case State.Lose:
                Lose(conquest);
                break;
            case State.Victory:
                Leave(conquest);
                break;
            case State.Completed:
                if (!conquest.isEndlessDungeon) CompleteConquest(conquest);
                removalConquests_.Add(conquest);
                break;
            case State.FadeShift:
                // Frame 20 comes once in a fade, so the party goes just one floor deeper; with >=
                // it would sink further at each update. The walk resumes at frame 41.
                if (frame == FadeFrames) ReStartEndlessDungeon(conquest);
                else if (frame > 2 * FadeFrames) ChangeState(conquest, State.Advancing);
                break;
            case State.GettingExp:
                GainExp(conquest);
                break;
        }
    }

    private void Advance(DungeonConquest conquest)
    {
        conquest.travelDistance++;
        PriorityQueue<GameObject> ahead = conquest.dungeonObjectQueue!;
        // The members keep their places and the objects come to them, by 1 per update like
        // travelDistance, which also shifts the background.
        foreach (GameObject thing in ahead) thing.x--;
        if (ahead.Count > 0)
        {
            GameObject next = ahead.Peek();
            if (next.hasMonster && next.monster.distanceRate <= conquest.progressRate)
                ChangeState(conquest, State.EnemyAppearing);
            else if (next.hasTreasure && next.treasure.distanceRate <= conquest.progressRate)
                ChangeState(conquest, State.GettingTreasure);
            return;
        }
        if (conquest.progressRate < 100) return;
        // Reached once per floor, as the state changes right below. Several friends' characters
        // still count as one point, and those knocked out have already left the queue.
        if (conquest.memberQueue!.Any(member => member.hasHuman && member.human.entity is { isDestroyed: false, hasOwnerPlayer: true }))
            MissionSystem.CheckAndAddPoint(MissionData.TYPE_FRIEND_CONQUEST, 1, target: -1);
        ChangeState(conquest, conquest.isEndlessDungeon ? State.FadeShift : State.Victory);
    }

    /// <summary>If both are ready for a blow in the same update, the party's fighter at the front strikes.</summary>
    private static void Charge(DungeonConquest conquest, GameObject front, GameObject enemy)
    {
        // Gauges grow only here, so both rest during a blow. An enemy that loses a tie keeps its
        // full gauge and strikes at the next charge for which the front isn't ready.
        front.battler.attackGauge++;
        enemy.battler.attackGauge++;
        if (IsReady(front)) ChangeState(conquest, State.MemberAttacking);
        else if (IsReady(enemy)) ChangeState(conquest, State.EnemyAttacking);
    }

    private static int GetInterval(GameObject fighter) => BattleHelper.CalcAttackIntervalFrame(Math.Max(fighter.battler.agility, 1));

    private static bool IsReady(GameObject fighter) => fighter.battler.attackGauge >= GetInterval(fighter);

    private void Strike(DungeonConquest conquest, GameObject attacker, GameObject receiver, bool allysAttack)
    {
        // The equality makes the blow land once, at frame 11; the motion then runs on to frame 19.
        // Only the attacker's gauge is emptied, so the receiver keeps what it has charged.
        if (conquest.frame == BlowFrame) Attack(conquest, attacker, receiver, allysAttack);
        if (conquest.frame < BlowFrames) return;
        attacker.battler.attackGauge = 0;
        if (receiver.battler.isAlive) ChangeState(conquest, State.Battling);
        else if (allysAttack)
        {
            world_.GetSystem<MonsterSystem>().OnMonsterDefeated(receiver.monster.data);
            ChangeState(conquest, State.EnemyKnockedOut);
        }
        else ChangeState(conquest, State.MemberKnockedOut);
    }

    private static void StepForward(DungeonConquest conquest)
    {
        int place = 0;
        foreach (GameObject member in conquest.memberQueue!)
        {
            // The places are 35, 2, -31 and so on. Each member glides in from one place further
            // back, the second from -31 to 2, and the fight resumes at frame 31.
            int x = FrontX - MemberDistance * place++;
            member.x = (int)Easing.CubicInOut(x - MemberDistance, x, FormationFrames, conquest.frame);
        }
        if (conquest.frame > FormationFrames) ChangeState(conquest, State.Battling);
    }

    /// <summary>The next floor of an endless dungeon, one deeper and stronger. False for a cave.</summary>
    public bool ReStartEndlessDungeon(DungeonConquest conquest)
    {
        DungeonData[] floors = conquest.isEndlessDungeon ? Array.FindAll(Data.dungeonData, row => row.Check(DungeonData.FLAG_ENDLESS)) : [];
        if (floors.Length == 0) return false;
        DungeonData floor = Random.Pick(floors);
        conquest.travelDistance = 0;
        // The depth has to rise before the level and the record are taken from it.
        // PlaceDungeonObjects comes last, so that it gets the conquest with the new floor, level
        // and distance.
        conquest.travelDepth++;
        conquest.dataId = floor.id;
        conquest.level = Graph.Easing(floor.minExtraLv, floor.maxExtraLv, Define.ENDLESS_DUNGEON_LV_MAX_DEPTH, conquest.travelDepth);
        if (Config.DEBUG) Log.Info("[無限ダンジョン レベルアップ] " + conquest.level);
        ref int best = ref apdat_.save.ints![AppData.SAVEI_BEST_ENDLESS_DUNGEON];
        best = Math.Max(best, conquest.travelDepth);
        conquest.effectList.effects.Clear();
        PlaceDungeonObjects(conquest);
        return true;
    }
}
