/*
 * Holds the state of one battle: its phase, the two teams, the prizes gathered so far and the
 * bonus. Start resets that state, hands the teams to FighterSystem, aims the camera and only then
 * enters the first phase. Each phase has one action for its entry and one for its updates, kept in
 * two tables. While the fight goes on, FighterSystem reads the phase, the bonus and the kind of
 * battle from here, and adds prizes as beaten monsters leave.
 */
using lumet.tarn.form;
using model.battle;
using model.conquest;

namespace ecs;

/// <summary>Runs a battle from the entry of the teams to its end, and hands what came of it back to the realm.</summary>
[NotSerialized]
public sealed partial class BattleSystem : BaseSystem, IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    public const int STATE_STARTING = 0;
    public const int STATE_BONUS_CHANCE = 1;
    public const int STATE_BATTLING = 2;
    public const int STATE_ENDING = 3;
    public const int STATE_GETTING_EXP = 4;

    public const int BONUS_CHANCE_NONE = 0;
    public const int BONUS_CHANCE_EXP = 1;
    public const int BONUS_CHANCE_TREASURE = 2;

    private enum BattleResult
    {
        None = 0,
        Victory = 1,
        Defeat = 2,
        GiveUp = 3,
    }

    private readonly Action[] enterStateTable_;
    private readonly Action[] updateStateTable_;

    private int state_;
    private int frame_;
    private Team[] teams_ = [];
    private BossConquest? conquest_;
    private BattleResult result_;
    private readonly List<Prize> prizes_ = [];
    private int retryCount_;
    private bool isPvP_;
    private bool isGuerrilla_, isFinished_;
    private int bonusChance_;

    public BattleSystem(World world) : base(world)
    {
        // The place in both arrays is the STATE_ number: EnterEnding stands at 3, which is
        // STATE_ENDING. A new state needs an entry at the same index in each, even if that's only
        // DoNothing.
        enterStateTable_ = [EnterStarting, DoNothing, DoNothing, EnterEnding, EnterGettingExp];
        updateStateTable_ = [UpdateStarting, UpdateBonusChance, UpdateBattling, UpdateEnding, UpdateGettingExp];
    }

    public int state => state_;

    public int bonusChance => bonusChance_;

    public bool isPvP => isPvP_;

    public bool isGuerrilla => isGuerrilla_;

    /// <summary>
    /// Holds only after Start: until then teams_ is empty and the index throws.
    /// </summary>
    public Team OwnTeam => teams_[0];

    public Team OpponentTeam => teams_[1];

    /// <summary>Whether the boss of an area is fought: only then can the team try again.</summary>
    private bool IsForArea => conquest_ is { areaDataId: not -1 };

    private static void DoNothing()
    {
    }

    public void Init(World world)
    {
        world.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack, OnAttack);
        world.AddEventHandler<CureResult<Entity>[]>(EventType.Cure, OnCure);
        world.AddEventHandler<TouchEvent>(EventType.TouchEvent, OnTouchEvent);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <param name="conquest">Null in the arena.</param>
    public void Start(TeamMember ownMember, TeamMember opponentMember, BossConquest? conquest, bool isPvP, bool isGuerrilla)
    {
        (isPvP_, isGuerrilla_, conquest_) = (isPvP, isGuerrilla, conquest);
        // A team's id equals its index. FighterSystem relies on this when it finds a fighter's
        // team by id and the other one as 1 - id.
        teams_ = [new Team(0, ownMember), new Team(1, opponentMember)];
        result_ = BattleResult.None;
        prizes_.Clear();
        retryCount_ = 0;
        apdat_.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_NORMAL;
        FighterSystem fighters = world_.GetSystem<FighterSystem>();
        fighters.OnStart(teams_);
        // Must follow OnStart, as the row offset is worked out from the number of rivals: 12
        // rivals give 12 / 5 + 1 = 3, 15 give 4.
        SetCamera(fighters.GetRowOffset());
        MakeCommands();
        RollBonusChance();
        // Comes last, so that the first phase begins with teams, commands and bonus in place.
        ChangeState(STATE_STARTING);
    }

    private void SetCamera(int rowOffset)
    {
        if (FindForm() is not { } form) return;
        // With the smallest row offset, 3, z is 0. Each further row of rivals moves the camera
        // along by one stepZ.
        int x = -6 * world_.map.stepX, z = world_.map.stepZ * (rowOffset - 3);
        form.SetCameraPosition(AppData.TransormIsometricViewX(x, z) - 16, AppData.TransormIsometricViewY(x, z) + 3);
    }

    private static BattleForm? FindForm()
    {
        foreach (FormBase form in AppData.formMan.EnumerateForms())
            if (form is BattleForm battle) return battle;
        return null;
    }

    /// <summary>Each battle without a bonus makes a bonus in the next battle likelier.</summary>
    private void RollBonusChance()
    {
        bonusChance_ = BONUS_CHANCE_NONE;
        // These battles return before the extra rate is touched, so they neither use it up nor
        // raise it.
        if (isPvP_ || isGuerrilla_) return;
        // A ref into the save data: the changes below are written straight to it and so carry over
        // to later battles. After two battles without a bonus the extra rate is twice the raise,
        // and a bonus sets it back to 0.
        ref int extraRate = ref apdat_.save.ints![AppData.SAVEI_BOSS_BATTLE_BONUS_CHANCE_EXTRA_RATE];
        if (Random.Hits(extraRate + Define.BOSS_BATTLE_BONUS_CHANCE_RATE))
        {
            bonusChance_ = Random.Hits(50) ? BONUS_CHANCE_EXP : BONUS_CHANCE_TREASURE;
            extraRate = 0;
        }
        else extraRate += Define.EXTRA_RAISING_RATE_WHEN_BOSS_BATTLE_NO_BONUS_CHANCE;
    }

    /// <summary>The ground of the battle, -1 for none in particular.</summary>
    public int GetTerrain() => IsForArea ? conquest_!.data.terrain : -1;

    /// <summary>Whether nobody of a team is left.</summary>
    public static bool IsAnnihilated(Team team) =>
        team.Member.Entities.All(member => member.isDestroyed || FighterSystem.GetState(member) == FighterSystem.State.Leaving);

    public void AddPrize(Prize prize) => prizes_.Add(prize);

    public void ClearPrizes() => prizes_.Clear();

    /// <summary>Adds one of the treasures that the boss of a surprise dungeon guards.</summary>
    public void AddGuerrillaPrize()
    {
        if (conquest_ is not { spBossDataId: not -1 }) return;
        int group = Data.specialBossData[conquest_.spBossDataId].rewardGroupId;
        TreasureData[] treasures = Array.FindAll(Data.treasureData, treasure => treasure.group == group);
        // Without a treasure in the boss's group nothing is added, which also keeps the index
        // below off an empty array.
        if (treasures.Length > 0)
            AddPrize(new Prize(PrizeType.Treasure, treasures[Random.Rand(treasures.Length)].id, parameter.Param.Treasure, 0));
    }

    /// <summary>Leaves the battle without its prizes.</summary>
    public void GiveUp()
    {
        // The prizes go and the result is set before Finish is called, so that it already finds
        // both settled.
        ClearPrizes();
        result_ = BattleResult.GiveUp;
        Finish();
    }

    // Offered, but not used by this game.

    public static IEnumerable<Entity> GetAllMembers(Team[] teams) => teams.SelectMany(team => team.Member.Entities);
}
