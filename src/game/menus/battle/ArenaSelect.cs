/*
 * Runs the choice of an arena opponent from the search to the start of the fight. OnInit takes the
 * opponent cached for this mode or searches for one; SetArenaTeamAndTresure then makes the team
 * readable and settles the reward. Input is ignored while isSearching_ is set. A fight costs
 * stamina, clones the player's team into a separate battle world and puts the opponent into the
 * Versus cache for the result menus. The battle opens from the callback of the connection that may
 * also upload the team.
 */
using game.ui;
using lumet.tarn.system;
using model.battle;
using system;

namespace form;

/// <summary>The arena: the team of another player to fight.</summary>
[Menu(SubForm.TYPE_ARENA_SELECT, SoftLeft = AppData.SOFT_RIREKI, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed partial class ArenaSelect(int opponents = ArenaSelect.MODE_AREANA_SELECT, int friendId = 0) : ArenaMenu
{
    /// <summary>
    /// cacheType casts these numbers straight to PvPCache, so they have to stay in step with that
    /// enum.
    /// </summary>
    public const int MODE_AREANA_SELECT = 0, MODE_AREANA_RANDOM = 1, MODE_AREANA_TARGET = 2;

    /// <summary>
    /// More than one opponent is asked for because the previous one and those that aren't alive are
    /// passed over.
    /// </summary>
    private const int SearchedOpponents = 3, LeastSearchFrames = 5, LeadersOrder = 4;

    private List<Entity> team_ = [];
    private Queue<TreasureData.TreasureResult> resultQueue_ = [];
    private PvPBattleSystem.PvPUserData PvPData_ = new() { friendId = -1 };
    private bool isSearching_;
    private readonly int targetFriendId_ = friendId;
    /// <summary>Where the other team comes from: one of MODE_AREANA_….</summary>
    private readonly int opponents_ = opponents;

    /// <summary>Where the opponent is kept after the menu has closed.</summary>
    private PvPBattleSystem.PvPCache cacheType =>
        opponents_ is MODE_AREANA_SELECT or MODE_AREANA_RANDOM or MODE_AREANA_TARGET ? (PvPBattleSystem.PvPCache)opponents_ : PvPBattleSystem.PvPCache.Select;

    /// <summary>The buttons of this menu pay without another question, so a press counts only after the player has had time to read.</summary>
    public override bool IsAsking => true;

    protected override void OnInit()
    {
        apdat_.SetStartFlag((int)AppData.StartFlag.ArenaStart, on: true);
        team_ = Arena.GetPvPMember(ArenaSelectGetTownId());
        PvPBattleSystem.PvPUserData kept = PvPBattleSystem.GetPvPCacheData(cacheType);
        if (opponents_ == MODE_AREANA_TARGET) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_MODORU);
        // In target mode a kept opponent serves only if it's the same friend. Random mode doesn't
        // search here: without a kept opponent, OnUpdate reports after LeastSearchFrames that none
        // was found.
        if (kept.IsAlive && (opponents_ != MODE_AREANA_TARGET || kept.friendId == targetFriendId_))
        {
            PvPData_ = kept;
            SetArenaTeamAndTresure();
        }
        else if (opponents_ != MODE_AREANA_RANDOM) ReflashArenaSelect(cacheType, first: true);
    }

    /// <param name="first">False when the player has paid for another opponent.</param>
    private void ReflashArenaSelect(PvPBattleSystem.PvPCache type, bool first)
    {
        bool isAnswered = false;
        // Remembered so that the search can't offer the same opponent again.
        int previous = PvPBattleSystem.GetPvPCacheData(type).friendId;
        PvPBattleSystem.PvPUserData? found = null;
        PvPData_ = new PvPBattleSystem.PvPUserData { friendId = -1 };
        (page_, isSearching_) = (0, true);
        Connect(() =>
        {
            if (type == PvPBattleSystem.PvPCache.Select)
            {
                List<PvPBattleSystem.PvPUserData>? opponents = GameNetwork.GetInstance().GetSearchPvPDataList(SearchedOpponents);
                isAnswered = opponents != null;
                // No answer means null here, which FirstOpponent treats as an empty list.
                found = FirstOpponent(opponents?.Where(opponent => opponent.friendId != previous));
            }
            else if (type == PvPBattleSystem.PvPCache.Target) found = FirstOpponent(GameNetwork.GetInstance().GetSearchPvPUsers([targetFriendId_]));
            Arena.SetNextRandomPvPData();
            if (first) Arena.UpdateServerMatchLog();
        }, () =>
        {
            isSearching_ = false;
            if (found is { } opponent) PvPBattleSystem.SetPvPCacheData(PvPData_ = opponent, type);
            // Comes before the check of IsAlive, because an unreadable team clears PvPData_ and
            // has to end in the same message.
            SetArenaTeamAndTresure();
            if (PvPData_.IsAlive) return;
            // The player paid for another opponent, but the server didn't answer: the stamina comes back.
            if (!first && !isAnswered) apdat_.AddStamina(Define.PVP_BATTLE_CHANGE_COST);
            TellNoOpponent();
        });
    }

    private static PvPBattleSystem.PvPUserData? FirstOpponent(IEnumerable<PvPBattleSystem.PvPUserData>? opponents)
    {
        foreach (PvPBattleSystem.PvPUserData opponent in opponents ?? [])
            if (opponent.IsAlive) return opponent;
        return null;
    }

    private void TellNoOpponent()
    {
        apdat_.Push(MakeDialog(LT("対戦相手が見つかりませんでした。<br>時間をおいてお試しください")));
        Pop();
    }

    /// <summary>What comes from another player may be damaged: nobody pays to fight a team that can't be read.</summary>
    private void SetArenaTeamAndTresure()
    {
        if (!PvPData_.IsAlive) return;
        if (PvPData_.dispTeam_.Leader == null)
            try
            {
                // Built only when there's no leader yet, in the menu's own world and for display;
                // StartArenaFight reads the same data again into the battle world.
                PvPData_.dispTeam_ = new TeamMember(world_, PvPData_.data ?? [], isDraft: true);
            }
            catch (Exception e) when (e is not OutOfMemoryException)
            {
                Log.Error(e);
                // Removed from the cache as well, or the next visit would take up the same
                // unreadable team again.
                PvPBattleSystem.ClearPvPCacheData(cacheType);
                PvPData_.Clear();
                return;
            }
        if (!PvPData_.isValidReward)
        {
            // Drawn once for a cached opponent and stored with it, so that opening the menu again
            // doesn't give another reward.
            PvPData_.rewardId = Arena.LotPvPReward(PvPData_);
            PvPData_.isValidReward = true;
            PvPBattleSystem.SetPvPCacheData(PvPData_, cacheType);
        }
        resultQueue_ = Data.treasureData[PvPData_.rewardId].LotContents();
    }

    protected override void OnUpdate()
    {
        if (isSearching_) return;
        frame_++;
        if (!PvPData_.IsAlive)
        {
            if (frame_ >= LeastSearchFrames) TellNoOpponent();
            return;
        }
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_PVP_SELECT, members: team_, townSwitch: true));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ChangeOpponent();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) PayArenaFight();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_RIREKI)) apdat_.Push(CreateArenaHistory(0));
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void ChangeOpponent()
    {
        // A searched opponent costs stamina to change. A random one is sent away after a question,
        // which closes the menu and prepares the next one. A target can't be changed.
        if (opponents_ == MODE_AREANA_SELECT)
            apdat_.PayCost(Define.PVP_BATTLE_CHANGE_COST, AppData.CURRENCY_STAMINA, _ =>
            {
                frame_ = 0;
                ReflashArenaSelect(cacheType, first: false);
            });
        else if (opponents_ == MODE_AREANA_RANDOM)
            apdat_.Push(MakeDialog(LT(Define.PVP_BATTLE_RANDOM_KICK), LT("いいえ\tはい"), method: result =>
            {
                if (result != Yes) return;
                PvPBattleSystem.ClearRandomPvPEntity();
                Pop();
                Connect(Arena.SetNextRandomPvPData, () => { });
            }));
    }

    private void PayArenaFight()
    {
        // Stored and read back, so the fight uses the members that the arena system returns for
        // this town.
        Arena.SetPvPMember(ArenaSelectGetTownId(), [.. team_.Select(member => member.id)]);
        Entity[] team = [.. Arena.GetPvPMember(ArenaSelectGetTownId())];
        if (team.Length == 0) Toast.Add(LT("出場メンバーを選択してください"), Toast.COLOR_AQUA);
        else apdat_.PayCost(PvPBattleSystem.CalcCost(team_, opponents_ == MODE_AREANA_RANDOM), AppData.CURRENCY_STAMINA, _ => StartArenaFight(team));
    }

    private void StartArenaFight(Entity[] team)
    {
        var battle = new World(Systems.Battle);
        PvPBattleSystem arena = Arena;
        PvPBattleSystem.PvPUserData opponent = PvPData_;
        var enemies = new TeamMember(battle, opponent.data!, isDraft: false);
        // Has to be set before the opponent goes into the Versus cache, where ArenaResultPoint
        // reads it to apply the revenge rate.
        opponent.isRevengeAtk |= opponents_ == MODE_AREANA_TARGET && arena.IsRevengeTarget(targetFriendId_);
        Pop();
        PvPBattleSystem.CountFight();
        // The fighters are clones in the battle's own world, with allied monsters from the
        // members' houses added, so the residents themselves don't take part.
        Entity[] own = [.. team.Concat(team.SelectMany(MonsterSystem.SearchAllyMonstersInHouse)).Select(member => CloneForBattle(member, battle))];
        // The first human with skills leads whose TYPE_BOSS_BATTLE_ORDER entry is missing or has
        // the value 4. If nobody fits, own[0] does; it exists because PayArenaFight turns an empty
        // team away.
        Entity leader = own.FirstOrDefault(e => e is { hasHuman: true, hasSkill: true }
            && e.skill.SearchSkillTypeOf(SkillData.TYPE_BOSS_BATTLE_ORDER) is null or { value: LeadersOrder }) ?? own[0];
        arena.AddMatchOffenceLog(new TeamMember(leader, own), opponent);
        if (opponents_ == MODE_AREANA_TARGET) arena.ProcessPvPRevenge(targetFriendId_);
        apdat_.sysSave.ints![AppData.SYSSAVEI_LAST_PVP_FRIEND_ID] = opponent.friendId;
        PvPBattleSystem.SetPvPCacheData(opponent, PvPBattleSystem.PvPCache.Versus);
        PvPData_.Clear();
        foreach (Entity fighter in own.Concat(enemies.Entities))
        {
            Param.Full(fighter, Param.HP);
            Param.Full(fighter, Param.MP);
        }
        LumetBase.GetInstance()?.AccessCounter(0, "pvp_battle");
        UploadArenaTeam(new TeamMember(leader, own), () => apdat_.Push(BattleForm.CreatePvPBattle(battle, leader, own, enemies.Leader, enemies.Entities)));
    }

    private static Entity CloneForBattle(Entity member, World battle)
    {
        Entity clone = member.Clone(battle, isDraft: false);
        // Links the clone to the resident it was made from, since the clone is a different entity.
        clone.ai.bl.Set(BKL.BATTLE_ORIGIN_ENTITY_ID, member.id);
        return clone;
    }

    /// <summary>The server keeps the strongest team, for others to fight.</summary>
    private void UploadArenaTeam(TeamMember team, Action start)
    {
        PvPBattleSystem arena = Arena;
        int[] ints = apdat_.save.ints!;
        // Summed as long and capped, so a strong team can't wrap into a negative power.
        int power = (int)Math.Min(team.Entities.Sum(e => (long)ResidentEvaluation(e)), int.MaxValue);
        if (Config.DEBUG) Log.Info("power = " + AppData.Comma(power) + ", highest = " + AppData.Comma(ints[AppData.SAVEI_PVP_HIGHEST_POWER]));
        // Equal power isn't enough: with 5000 on record, 5000 stays and 5001 goes. The second
        // condition sends a weaker team too, when usersPvPData is null and nothing has been marked
        // as sent.
        bool isUploading = power > ints[AppData.SAVEI_PVP_HIGHEST_POWER] || arena.usersPvPData == null && !arena.isSentUsersPvPData;
        if (!isUploading) apdat_.Save();
        Connect(() =>
        {
            LumetBase.GetInstance()?.ConnectTime();
            if (!isUploading) return;
            bool isSent = GameNetwork.GetInstance().SendPvPTeamData(team.UploadSerialize());
            // Recorded only on success, so after a failed send the next fight with this team tries
            // again.
            if (isSent) (ints[AppData.SAVEI_PVP_HIGHEST_POWER], arena.isSentUsersPvPData) = (power, true);
            if (Config.DEBUG) Log.Info(isSent ? "メンバーデータ送信成功" : "メンバーデータ送信失敗");
        }, start);
    }
}
