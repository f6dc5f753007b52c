using game.friend;
using game.multiplay;
using model.battle;
using model.conquest;
using system.friend;
using ComponentType = ecs.ComponentType;
using DungeonConquestSystem = ecs.DungeonConquestSystem;

namespace tests.online;

/// <summary>Where players measure themselves with others: the arena, hunts with friends, and the score of a day.</summary>
public sealed class ContestTests : IDisposable
{
    private const int Bo = 78, Cy = 79, Prize = 7;

    private readonly OnlineRun run_ = new();
    private readonly string gameHost_ = Deployment.GameHost;

    public void Dispose()
    {
        Deployment.GameHost = gameHost_;
        run_.Dispose();
        ClockTime.Destroy();
    }

    private Realm Game => run_.Realm;

    private static AppData State => Realm.State;

    private static int[] Ints => State.save.ints!;

    /// <summary>Presses the select key until a condition holds; what a scene has to give is taken at once.</summary>
    private void GoOn(Func<bool> until) => Assert.True(Game.Run.Await(() =>
    {
        if (until()) return true;
        if (Realm.Top?.HandOver() != true) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        Game.Run.Step(5);
        return false;
    }, 4000), $"{Realm.Top} {Game.Run.Errors}");

    /// <summary>Chests of a kind hold so many glints, for certain.</summary>
    private static void FillChests(int kind, Func<TreasureData, int> count)
    {
        ItemData glint = Data.itemData.First(item => item is { category: ItemData.CATEGORY_DIA, type: ItemData.TYPE_DIA });
        foreach (TreasureData chest in Data.treasureData)
            if (chest.Check(kind))
            {
                chest.treasureChanceList.Clear();
                chest.treasureChanceList.Add(new(new((int)DataTypes.Item, glint.id), 100, count(chest), count(chest)));
            }
    }

    [Fact]
    public void A_fight_in_the_arena_is_paid_and_who_wins_gets_a_chest_and_points_and_forgets_the_opponent()
    {
        Entity fighter = Game.People[0];
        byte[] team = new TeamMember(fighter, [fighter]).UploadSerialize();
        run_.Replies["gamedata"] = body => body.Length == 0
            ? OnlineRun.Pieces(((int[])[Bo, Cy]).Select(id => (byte[])[0, 0, 0, (byte)id, .. new byte[4 + 3 * 4]]))
            : OnlineRun.Pieces(((int[])[Bo, Cy]).Where(id => body.AsSpan().IndexOf<byte>([0, 0, 0, (byte)id]) >= 0)
                .Select(id => OnlineRun.Row(id, ("t_user.name", "Bo"u8.ToArray()), ("v4", "1"u8.ToArray()), ("d2", team))));
        FillChests(TreasureData.FLAG_PVP_REWARD, _ => Prize);
        foreach (int id in (int[])[Param.HP, Param.Attack, Param.Defense, Param.Agility, Param.Dexterity])
            fighter.parameter[id].Set(5000, 5000, force: true);
        Param.SetValue(fighter, Param.HP, 1, force: true);
        PvPBattleSystem arena = Realm.World.GetSystem<PvPBattleSystem>();
        arena.SetPvPMember(Game.Town.id, [fighter.id]);
        Game.Open(SubForm.CreateArenaSelect());
        Assert.True(Game.Run.Await(() => GetOpponent(PvPBattleSystem.PvPCache.Select) == Bo));
        Game.Run.Step(5);
        Game.Town.town.townhall.parameter[Param.Stamina].Set(1000, 1000, force: true);
        int pep = State.GetStamina() - 80;
        Game.Press(Canvas.KEY_USER2);
        Assert.True(Game.Run.Await(() => GetOpponent(PvPBattleSystem.PvPCache.Select) == Cy));
        // Who wants another opponent in the arena pays 80 pep for it.
        Assert.Equal(pep, State.GetStamina());
        Game.Run.Step(5);
        // The fight costs pep, too.
        Game.Press(Canvas.KEY_USER3);
        Assert.True(Game.Run.Await(() => FormManager.GetInstance().GetTopForm() is BattleForm));
        Assert.Equal(pep - Define.PVP_BATTLE_START_COST_SELECT, State.GetStamina());
        BattleSystem battle = FormManager.GetInstance().EnumerateForms().OfType<BattleForm>().First().battleSystem_!;
        // Everybody begins a fight in the arena in full health.
        Assert.All(battle.OwnTeam.Member.Entities, member => Assert.Equal(100, Param.GetRate(member, Param.HP)));

        (int glints, int points) = (State.GetCoin(), Ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT]);
        GoOn(() => Realm.Top is ArenaResultPoint);
        // A victory in the arena is counted.
        Assert.Equal((1, 0), (Ints[AppData.SAVEI_PVP_ATK_WIN_COUNT], Ints[AppData.SAVEI_PVP_ATK_LOSE_COUNT]));
        // Who wins in the arena gets a chest, and what it holds.
        Assert.Equal(glints + Prize, State.GetCoin());
        // Who wins in the arena gets points.
        Assert.True(Ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT] > points);
        // The list of fights tells them, too.
        BattleLog told = PvPBattleSystem.GetPvPLogData(PvPBattleSystem.MatchLog.offence)[^1];
        Assert.Equal((1, Ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT] - points), (told.result_, told.myScore_));
        GoOn(() => State.IsTopFormGame());
        // After the fight the opponent is forgotten.
        Assert.Equal(-1, GetOpponent(PvPBattleSystem.PvPCache.Versus));

        static int GetOpponent(PvPBattleSystem.PvPCache slot) => PvPBattleSystem.GetPvPCacheData(slot).friendId;
    }

    [Fact]
    public void Each_class_of_the_arena_brings_its_bonus_once_and_revenge_counts_double()
    {
        ref int points = ref Ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT];
        foreach (PvPBattleData row in Data.pvPBattleData) (row.bonusItem, row.levelUpBorder) = ([[(int)Script.Type.Coin, Prize]], 1000);
        int glints = State.GetCoin();
        for (int i = 0; i < 2; i++)
        {
            (Ints[AppData.SAVEI_PVP_BATTLE_RANK_STAGE], points) = (1, 999);
            Win(isRevenge: false);
            // Enough points lead to the next arena rank.
            Assert.Equal(2, Ints[AppData.SAVEI_PVP_BATTLE_RANK_STAGE]);
            // The bonus of an arena rank comes the first time, and only then.
            Assert.Equal(glints + Prize, State.GetCoin());
        }
        points = 0;
        Win(isRevenge: false);
        int plain = points;
        Win(isRevenge: true);
        // Revenge brings double the points.
        Assert.Equal(3 * plain, points);
        // Each defence that was won brings two points; one that was lost takes none.
        Game.Open(SubForm.CreateArenaResultPointSrever(3, 1));
        Assert.Equal(3 * plain + 3 * 2, points);

        void Win(bool isRevenge)
        {
            PvPBattleSystem.SetPvPCacheData(new() { friendId = Bo, name = "Bo", battleRank = 1, isRevengeAtk = isRevenge }, PvPBattleSystem.PvPCache.Versus);
            Game.Open(SubForm.CreateArenaResultPoint(true));
            GoOn(() => State.IsTopFormGame());
        }
    }

    [Fact]
    public void A_friends_helper_costs_pep_fights_along_and_rests_afterwards()
    {
        Entity fighter = Game.People[0];
        run_.Reply("friend_get", $"{Bo}|%42%6F|3|90|0");
        run_.Replies["gamedata"] = body => OnlineRun.Pieces(((int[])[Bo, Cy]).Where(id => body.AsSpan().IndexOf<byte>([0, 0, 0, (byte)id]) >= 0).Select(id =>
            OnlineRun.Row(id, ("t_user.name", "Bo"u8.ToArray()), ("d0", GameFriend.UploadSerialize(fighter)))));
        MyFriend.GetInstance().RefreshFriendList();
        var helpers = GameFriendManager.GetInstance();
        helpers.RefreshFriends([Bo]);
        // Those who have played for longer ask for more.
        int price = helpers.GetGameFriend(Bo)!.callCost;
        run_.Reply("friend_get", $"{Bo}|%42%6F|3|2000|0");
        MyFriend.GetInstance().RefreshFriendList();
        Assert.True(helpers.GetGameFriend(Bo)!.callCost > price);
        DungeonConquest cave = combat.ConquestTests.PlaceCave(Game);
        Game.Live(20);

        // One of them may come along, and a second press calls them off.
        run_.Reply("friend_get", $"{Bo}|%42%6F|3|2000|0,{Cy}|Cy|3|90|0");
        MyFriend.GetInstance().RefreshFriendList();
        helpers.RefreshFriends([Bo, Cy]);
        Assert.Equal([1, 1, 0], Call(0, 1, 0));
        run_.Reply("friend_get", $"{Bo}|%42%6F|3|2000|0");
        MyFriend.GetInstance().RefreshFriendList();
        int alone = Conquest.CalcCost(cave, Game.Town, [fighter], []), pep = State.GetStamina();
        Game.Open(SubForm.CreateConquestMemberSelect(cave));
        Game.Press(Canvas.KEY_USER2);
        ((ResidentList)Realm.Top!).party_.Add(fighter);
        Realm.Top.Pop();
        Game.Run.Step(3);
        Game.Press(Canvas.KEY_USER3);
        Game.Press(Canvas.KEY_SELECT);
        Realm.Top!.Pop();
        Game.Run.Step(3);
        Game.Press(Canvas.KEY_USER1);
        // A friend's helper costs pep on top of what the town's own people cost.
        Assert.InRange(pep - State.GetStamina(), alone + 35, alone + 150);
        // Afterwards the helper rests and can't be called.
        Assert.True(helpers.IsFriendCoolingdownConquest(Bo));
        Assert.Equal([0], Call(0));
        // In the cave the helper fights beside the town's own people.
        Realm.World.GetSystem<DungeonConquestSystem>().StartAdvancing(cave);
        Assert.Equal([-1, Bo], cave.memberQueue!.Select(member => member.human.ownerFriendId));
        State.PopAllSubForms();
        foreach (GameObject member in cave.memberQueue!) (member.battler.hp, member.battler.attack) = (1_000_000, 1_000_000);
        combat.ConquestTests.GoOn(Realm.World.GetSystem<DungeonConquestSystem>(), () => cave.state == (int)DungeonConquest.State.Completed);
        AssertIsThanked();

        // Against a landlord, too, a friend's helper fights along.
        BossConquest landlord = combat.ConquestTests.OpenDistrict(Game);
        (landlord.townId, landlord.memberIds, landlord.friendIds) = (Game.Town.town.id, [fighter.id], [Bo]);
        State.PopAllSubForms();
        var fight = BattleForm.CreateBossBattle(new World(Systems.Battle), landlord, guerrilla: false);
        State.Push(fight);
        Game.Run.Step(3);
        Assert.Single(fight.battleSystem_.OwnTeam.Member.Entities, member => member.hasOwnerPlayer);
        foreach (Entity rival in fight.battleSystem_.OpponentTeam.Member.Entities) rival.ai.bi[global::ai.BKI.BATTLE_STATE] = FighterSystem.State.Leaving;
        GoOn(() => !FormManager.GetInstance().EnumerateForms().Contains(fight));
        AssertIsThanked();

        // Thanks cost the town something, no thanks nothing.
        Game.FillStores(10);
        Assert.Equal(5, Thank());
        Assert.Equal(0, Thank(Canvas.KEY_USER2));
        // Who lacks the goods may thank with a glint.
        Game.FillStores(0);
        int glints = State.GetCoin();
        Assert.Equal(0, Thank());
        Assert.Equal(glints - 1, State.GetCoin());
        Game.FillStores(10);
        run_.Replies["gamedata"] = _ => throw new InvalidOperationException("closed");
        // When the thanks to a friend can't be sent, the town pays nothing for them.
        Assert.Equal(0, Thank());
        // Each town thanks with another good.
        int number = Game.Town.town.id;
        Assert.Distinct(FriendThank.TOWN_PARAMS.Select((_, i) =>
        {
            Game.Town.town.id = number + i;
            Game.Open(SubForm.CreateFriendThank(Bo, Game.Town));
            int good = GetShownGood();
            State.PopAllSubForms();
            return good;
        }));
        Game.Town.town.id = number;

        // How much the town has less of the good that the page shows
        int Thank(int answer = Canvas.KEY_USER1)
        {
            Game.Open(SubForm.CreateFriendThank(Bo, Game.Town));
            int good = GetShownGood(), before = State.GetPoint(good, Game.Town);
            Game.Press(answer);
            if (before == 0) Game.Agree();
            // The page for thanking a friend closes once the player has answered, with thanks or without.
            Assert.True(Game.Run.Await(() => State.IsTopFormGame() || Realm.Top is MessageDialog), Game.Run.Errors);
            State.PopAllSubForms();
            return before - State.GetPoint(good, Game.Town);
        }

        // The page for thanking a friend shows which material the thanks cost.
        int GetShownGood() => Assert.Single(FriendThank.TOWN_PARAMS, good => Game.CountSigns(ResCom.MaterialIcons, good) == 1);

        // How many are called after each press
        int[] Call(params int[] presses)
        {
            List<int> called = [];
            Game.Open(SubForm.CreateFriendCallSelect(called, cave));
            int[] counts = [.. presses.Select(friend =>
            {
                Game.Choose(friend);
                return called.Count;
            })];
            State.PopAllSubForms();
            return counts;
        }

        void AssertIsThanked()
        {
            Game.Run.Step(10);
            // After the fight the friend can be thanked.
            Assert.Contains(FormManager.GetInstance().EnumerateForms(), form => form is FriendThank);
            State.PopAllSubForms();
        }
    }

    [Fact]
    public void Who_has_lost_a_defence_may_take_revenge_once()
    {
        List<BattleLog> defences = PvPBattleSystem.GetPvPLogData(PvPBattleSystem.MatchLog.defence);
        foreach ((int attacker, int result) in ((int, int)[])[(Bo, 0), (Cy, 1)])
        {
            var log = new BattleLog(BattleLog.LogType.Defence)
            {
                vsFriendid_ = attacker,
                vsInfo_ = BattleLog.MakeInfo(Game.People[0], [Game.People[0]], "Bo", 1, 0, 0),
                timestamp_ = AppData.GetTimeMillis(),
                result_ = result,
            };
            log.UnpackInfo();
            defences.Add(log);
        }
        Game.Open(SubForm.CreateArenaHistory(1));
        string offer = Language.LT("リベンジ");
        Assert.Single(Game.Read(), offer);
        PvPBattleSystem.SetPvPCacheData(new()
        {
            friendId = Bo,
            name = "Bo",
            battleRank = 1,
            data = new TeamMember(Game.People[0], [Game.People[0]]).UploadSerialize(),
        }, PvPBattleSystem.PvPCache.Target);
        Realm.World.GetSystem<PvPBattleSystem>().SetPvPMember(Game.Town.id, [Game.People[0].id]);
        State.PopAllSubForms();
        Game.Open(SubForm.CreateTargetArena(Bo));
        Game.Press(Canvas.KEY_USER3);
        Assert.True(Game.Run.Await(() => FormManager.GetInstance().GetTopForm() is BattleForm));
        // Whoever has taken revenge isn't offered it again.
        Game.Open(SubForm.CreateArenaHistory(1));
        Assert.DoesNotContain(offer, Game.Read());
    }

    [Fact]
    public void The_list_of_fights_counts_defences_attacks_and_both()
    {
        Game.Open(SubForm.CreateArenaHistory(1));
        int[] ints = State.save.ints!;
        (ints[AppData.SAVEI_PVP_DEF_WIN_COUNT], ints[AppData.SAVEI_PVP_DEF_LOSE_COUNT]) = (1, 2);
        (ints[AppData.SAVEI_PVP_ATK_WIN_COUNT], ints[AppData.SAVEI_PVP_ATK_LOSE_COUNT]) = (30, 10);
        foreach ((int won, int lost) in new[] { (1, 2), (30, 10), (31, 12) })
        {
            Assert.Contains(SubForm.LT("<0>戦<1>勝<2>敗", [won + lost, won, lost]), Game.Read());
            Game.Press(Canvas.KEY_RIGHT);
        }
    }

    [Fact]
    public void An_opponent_waits_on_the_map_until_the_fight()
    {
        State.SetStartFlag((int)AppData.StartFlag.ArenaStart, on: true);
        byte[] team = new TeamMember(Game.People[0], [Game.People[0]]).UploadSerialize();
        PvPBattleSystem.SetPvPCacheData(new() { friendId = Bo, name = "Bo", battleRank = 1, data = team }, PvPBattleSystem.PvPCache.NextRand);
        Assert.True(Game.Live(() => CountStands() == 1, 100));
        PvPBattleSystem.ClearRandomPvPEntity();
        Game.Live(20);
        // When there's no opponent any more, the stand goes from the map, too.
        Assert.Equal(0, CountStands());

        static int CountStands() => Realm.World.GetSubSet(ComponentType.Seb).entities.Count(e =>
            e is { isDestroyed: false, seb.id: ResGame.ChallengerStand, seb.res: AppData.RSRES_GAME });
    }

    [Fact]
    public void Friends_hunt_together_for_one_prize()
    {
        State.SetStartFlag((int)AppData.StartFlag.Campaign, on: true);
        FriendCampaignSystem hunts = Realm.World.GetSystem<FriendCampaignSystem>();
        CampaignData hunt = hunts.GetCurrentCampaignData()!;
        int prey = hunt.clearTerm[0][1];
        hunts.AddDefeat(prey, 4);
        byte[] theirs = hunt.GetSendByteData();
        hunt.ResetData();
        run_.Reply("friend_get", $"{Bo}|%42%6F|3|90|0");
        run_.Replies["gamedata"] = _ => OnlineRun.Pieces(OnlineRun.Row(Bo, ("t_user.name", "Bo"u8.ToArray()), ("d1", theirs)));
        MyFriend.GetInstance().RefreshFriendList();
        GameFriendManager.GetInstance().CgiGetCampaignData([Bo]);
        Realm.World.GetSystem<MonsterSystem>().OnMonsterDefeated(Data.monsterData[prey]);
        // Dozers that friends have beaten count towards the shared hunt, too.
        Assert.Equal(5, hunts.GetDefeatForMonsterId(prey));
        // What they did in a hunt of the same name long ago doesn't count.
        GameFriendManager.GetInstance().GetCampaignFriend(Bo)!.dayNum_ -= 100;
        Assert.Equal(1, hunts.GetDefeatForMonsterId(prey));

        // The page tells what is left for all, and what the player has done of it.
        hunts.AddDefeat(prey, 22);
        hunt.clearTerm[0][2] = 100;
        Deployment.GameHost = run_.Server.Address;
        run_.Reply("time", AppData.GetTimeMillis().ToString());
        SubForm page = Game.Open(SubForm.CreateCampaign());
        Assert.True(Game.Run.Await(() => Realm.Top == page || hunt.IsRewardGet), Realm.Top?.text_);
        Assert.False(hunt.IsRewardGet, "The prize comes before all prey has been beaten.");
        Assert.True(Game.Run.Await(() => Game.Read().Contains(Language.LT("残り<0>体", 100 - 23 - 4)), 100, seconds: 0));
        Assert.Contains("23", Game.Read());
        State.PopAllSubForms();

        foreach (int[] term in hunt.clearTerm) hunts.AddDefeat(term[1], term[2]);
        // Once all prey has been beaten, a sign on the map tells that a prize waits.
        Assert.True(Game.Live(() => FriendCampaignSystem.clearAnnounce, 200));
        int glints = State.GetCoin();
        hunt.bonusScript = [[(int)Script.Type.Coin, Prize]];
        for (int i = 0; i < 2; i++)
        {
            Game.Open(SubForm.CreateCampaign());
            // Who opens the page of a hunt when all prey has been beaten gets the prize.
            Assert.True(Game.Run.Await(() => hunt.IsRewardGet));
            // The news that a hunt is over comes only the first time.
            Assert.Equal(i == 0, FormManager.GetInstance().EnumerateForms().Any(form => form is MessageBox { text_: var news }
                && news == Language.LT("今週の討伐が達成されました!")));
            for (int frame = 0; frame < 60; frame++)
            {
                if (Realm.Top is not Campaign && Realm.Top?.HandOver() != true) Realm.Top?.Pop();
                Game.Run.Step(1);
            }
            // The prize is given only once.
            Assert.Equal(glints + Prize, State.GetCoin());
            State.PopAllSubForms();
        }
        // Once the prize of a hunt is given, nothing on the map tells of one any more.
        Assert.True(Game.Run.Await(State.IsTopFormGame));
        Assert.True(Game.Live(() => !FriendCampaignSystem.clearAnnounce, 200));
    }

    [Fact]
    public void The_score_of_a_day_is_sent_and_brings_a_chest_once_the_next_day()
    {
        const int Noon = 12 * 3600, Place = 100, Players = 340;
        int today = AppData.GetDayNumber();
        Deployment.GameHost = run_.Server.Address;
        SetDay(today);
        State.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        BattleScoreSystem scores = Realm.World.GetSystem<BattleScoreSystem>();
        Entity fighter = Game.People[0], dozer = Realm.World.CreateEnemyMonster(0, 0, 0, 1, 1, enemybase: null, 1, 50, maxLevel: 100);
        dozer.parameter[Param.HP].Set(10_000, 10_000, force: true);
        Realm.World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(fighter, dozer, Hit: true, Critical: false, 500, null)]);
        // A tenth of the damage to a Dozer counts as score.
        Assert.Equal(50, scores.GetBattleScore());

        run_.Reply("set_battle_score_ranking", "1|50|340");
        run_.Reply("get_battle_score_ranking", $"{Place}|50|{Players}");
        // The same score is sent only once, a better one again.
        Assert.Equal([1, 1, 2], new[] { 50, 50, 60 }.Select(score =>
        {
            scores.AddBattleScore(score - scores.GetBattleScore());
            Game.Open(SubForm.CreateBattleScoreRankingSend());
            Game.Press(Canvas.KEY_SELECT);
            Game.Agree();
            Assert.True(Game.Run.Await(() => Realm.Top is MessageDialog { text_: { } text } && text == Language.LT("登録しました。<br>結果は明日発表されます")));
            State.PopAllSubForms();
            // The list of scores keeps what was sent.
            Assert.Contains(scores.GetBattleScoreLog(), log => log.point == score);
            lock (run_.Asked) return run_.Asked.Count(asked => asked.StartsWith("set_battle_score"));
        }));

        SetDay(today + 1);
        // Each weekday and each place has its own chest.
        FillChests(TreasureData.FLAG_SCORE_RANKING,
            chest => chest.week + 1 == State.GetRealDayOfWeek() && chest.rank == SubForm.GetTreasureRank(Place, Players) ? Prize : 1);
        int glints = State.GetCoin();
        scores.CheckRanking(force: true);
        GoOn(() => Realm.Top is TreasureBoxOpen);
        Assert.Equal(glints + Prize, State.GetCoin());
        // The list of scores tells the place of that day.
        Assert.Equal(Place, scores.GetBattleScoreLog()[0].rank);
        State.PopAllSubForms();
        scores.CheckRanking(force: true);
        Game.Run.Step(100);
        // The result is shown only once.
        Assert.DoesNotContain(FormManager.GetInstance().EnumerateForms(), form => form is BattleScoreResult);
        // Each day the score begins anew.
        Assert.True(Game.Live(() => scores.GetBattleScore() == 0));

        void SetDay(int day)
        {
            long time = (AppData.GetDateForDayNumber(day) + Noon) * 1000;
            run_.Reply("time", time.ToString());
            ClockTime.SetTime(time, 0);
        }
    }
}
