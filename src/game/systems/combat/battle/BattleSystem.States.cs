/*
 * Runs a battle as a chain of states: start, an optional bonus chance, the fight, the ending and,
 * after a victory for a conquest, the experience. Update advances frame_ and calls the current
 * state's function from updateStateTable_; ChangeState resets frame_ and calls the matching
 * function from enterStateTable_. The state numbers are indexes into both tables, and their order
 * counts too, since comparisons with STATE_ENDING tell whether the battle is decided. Finish
 * closes the battle. Fighters are copies, so health and experience are carried over to their
 * originals on the main map here.
 */
using model.conquest;

namespace ecs;

// The stages of a battle.
public sealed partial class BattleSystem
{
    public const int ENTER_PROC_MOVE_LENGTH = 250;
    public const int ENTER_PROC_MOVE_FRAME = 20;
    public const int BONUS_CHANCE_FRAME_LENGTH = 60;

    /// <summary>
    /// The team arrives at frame 20 and stands for a moment; the state changes at frame 30.
    /// </summary>
    private const int StartingFrames = 29;
    /// <summary>From this frame on, the whole picture of the result is shown.</summary>
    private const int ResultShownFrame = 80;

    /// <summary>
    /// Where each member belongs after running in, noted before EnterStarting moves them away.
    /// </summary>
    private readonly List<(Entity Member, int X, int Z)> enterProcArray_ = [];
    /// <summary>
    /// Set when the player declines another try, so that UpdateBattling ends the battle instead of
    /// asking again.
    /// </summary>
    private bool isAsked_;

    public bool NeedsUpdate(int frameCount) => enabled_ && teams_.Length > 0;

    public void Update(int frameCount)
    {
        // The remainder prevents an overflow: after int.MaxValue - 1 comes 0.
        frame_ = (frame_ + 1) % int.MaxValue;
        updateStateTable_[state_]();
    }

    /// <summary>
    /// frame_ is 0 while the enter function runs, and the first update after it already sees 1.
    /// State and frame are set first because an enter function may itself finish the battle.
    /// </summary>
    private void ChangeState(int state)
    {
        state_ = state;
        frame_ = 0;
        enterStateTable_[state]();
    }

    /// <summary>The own team comes running from outside.</summary>
    private void EnterStarting()
    {
        enterProcArray_.Clear();
        foreach (Entity member in OwnTeam.Member.Entities)
        {
            if (member.IsNullOrDestroyed()) continue;
            // Must come before MoveTo, which overwrites the position.
            enterProcArray_.Add((member, (int)member.position.x, (int)member.position.z));
            MoveTo(member, member.position.x - ENTER_PROC_MOVE_LENGTH, member.position.z + ENTER_PROC_MOVE_LENGTH);
        }
    }

    private void UpdateStarting()
    {
        if (frame_ == 2) apdat_.PlaySe(Sounds.SeBtlRunaway);
        // Frame 20 is included, because only then does the easing reach x and z exactly.
        if (frame_ <= ENTER_PROC_MOVE_FRAME)
            foreach ((Entity member, int x, int z) in enterProcArray_)
                MoveTo(
                    member, Graph.Easing(x - ENTER_PROC_MOVE_LENGTH, x, ENTER_PROC_MOVE_FRAME, frame_, 100),
                    Graph.Easing(z + ENTER_PROC_MOVE_LENGTH, z, ENTER_PROC_MOVE_FRAME, frame_, 100));
        if (frame_ > StartingFrames)
            ChangeState(bonusChance_ == BONUS_CHANCE_NONE ? STATE_BATTLING : STATE_BONUS_CHANCE);
    }

    /// <summary>
    /// Position and cell have to change together. If x goes from 95 to 105 with a stepX of 100, xi
    /// goes from 0 to 1, and listeners are told of the change.
    /// </summary>
    private void MoveTo(Entity e, float x, float z)
    {
        (e.position.x, e.position.z) = (x, z);
        // Taken before the indexes are overwritten, as the event has to name the cell that was
        // left.
        int oldKey = CellCullingSystem.GetCellKey(world_.map, e.cell.xi, e.cell.yi);
        (e.cell.xi, e.cell.yi) = ((int)x / world_.map.stepX, (int)z / world_.map.stepZ);
        if (CellCullingSystem.GetCellKey(world_.map, e.cell.xi, e.cell.yi) != oldKey)
            world_.Send(EventType.CellChange, e, oldKey);
    }

    private void UpdateBonusChance()
    {
        if (frame_ >= BONUS_CHANCE_FRAME_LENGTH) ChangeState(STATE_BATTLING);
    }

    private void UpdateBattling()
    {
        // The own team is checked first: if both sides fall in the same frame, it's a defeat.
        // EnterEnding decides the same way.
        bool isLost = IsAnnihilated(OwnTeam);
        if (!isLost && !IsAnnihilated(OpponentTeam)) return;
        // Another try is offered only in fights for an area, while tries are left and the player
        // hasn't declined.
        if (isLost && IsForArea && retryCount_ < Define.BOSS_BATTLE_MAX_RETRY_TIMES && !isAsked_)
            PushRetryConfirmDialog();
        else
        {
            isAsked_ = false;
            ChangeState(STATE_ENDING);
        }
    }

    /// <summary>The battle stands still until the question is answered.</summary>
    private void PushRetryConfirmDialog() => apdat_.Show(SubForm.MakeDialog(
        Language.LT(Define.BOSS_BATTLE_RETRY_DIALOG_TEXT, Define.BOSS_BATTLE_RETRY_COSTS[retryCount_]),
        Language.LT("あきらめる\t再開(あと<0>回)", Define.BOSS_BATTLE_MAX_RETRY_TIMES - retryCount_), method: result =>
        {
            // Who says yes but can't pay the glints is asked again.
            if (result != SubForm.Yes) isAsked_ = true;
            else if (apdat_.PayCoin(Define.BOSS_BATTLE_RETRY_COSTS[retryCount_]))
            {
                // Raised only after paying, since it is the index of the price just paid. The next
                // question then names the next price.
                retryCount_++;
                world_.GetSystem<FighterSystem>().OnRetry();
                ChangeState(STATE_BATTLING);
            }
        }));

    /// <summary>
    /// The music that plays now. After a victory it's the tune that follows the fanfare, after a defeat the one that's also heard on the map at night.
    /// </summary>
    public int Tune => state_ < STATE_ENDING ? Sounds.Battle : result_ == BattleResult.Victory ? Sounds.JingleFanfareUshiro : Sounds.Melancholic;

    private void EnterEnding()
    {
        world_.GetSystem<FighterSystem>().OnEnd();
        // Set before the music and the conquest's state, which both depend on it.
        result_ = IsAnnihilated(OwnTeam) ? BattleResult.Defeat : BattleResult.Victory;
        apdat_.StopAllBGM();
        apdat_.PlayJingle(result_ == BattleResult.Victory ? Sounds.JingleFanfareMae : Sounds.JingleSad);
        if (IsForArea)
            Worlds.Instance.Main.GetSystem<BossConquestSystem>().ChangeState(
                conquest_, result_ == BattleResult.Victory ? BossConquest.State.Victory : BossConquest.State.Lose);
        if (!IsForArea || result_ != BattleResult.Victory) return;
        // Health goes back to the originals before saving, so that the saved game has the state
        // after the fight. Members that belong to other players are left out.
        foreach (Entity member in OwnTeam.Member.Entities)
            if (GetOrigin(member) is { hasOwnerPlayer: false } origin) ReturnHealth(member, origin);
        // If the game is closed from here on, its next start hands over what the victory has brought.
        apdat_.Save();
    }

    /// <summary>A first tap hurries the picture of the result, the next one goes on.</summary>
    private void UpdateEnding()
    {
        // Without a key or tap the result stays on screen for as long as the player likes.
        if (!Canvas.GetInstance().CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (frame_ < ResultShownFrame) frame_ = ResultShownFrame;
        else if (result_ == BattleResult.Victory && conquest_ != null) ChangeState(STATE_GETTING_EXP);
        else Finish();
    }

    private void EnterGettingExp()
    {
        Prize[] exps = [.. prizes_.Where(prize => prize.type == PrizeType.Exp)];
        // With no experience to hand out there is no window to wait for, so the battle finishes at
        // once.
        if (exps.Length == 0)
        {
            Finish();
            return;
        }
        List<Entity> residents = [];
        // Each monster gets the sum of all experience divided by a fixed value, rounded down but
        // at least 1.
        int gain = Math.Max(exps.Sum(prize => prize.value) / Define.MONSTER_GAIN_EXP_DIVIDE_VALUE, 1);
        bool hasMonsters = false;
        foreach (Entity member in OwnTeam.Member.Entities)
        {
            if (GetOrigin(member) is not { hasOwnerPlayer: false } origin) continue;
            // Comes before the health check below, so that check sees how the monster came out of
            // the fight. Visitors get their health back too, but no experience.
            ReturnHealth(member, origin);
            if (origin.hasVisitor) continue;
            if (!origin.hasMonster) residents.Add(origin);
            else if (Param.GetValue(origin, Param.HP) > 0)
            {
                MonsterSystem.Learn(origin, gain);
                hasMonsters = true;
            }
        }
        if (hasMonsters) apdat_.Show(SubForm.CreateMessageBox(Language.LT(Define.MONSTER_GET_EXP_TEXT, gain), Sounds.SeKiran1));
        // UpdateGettingExp looks for this window in every frame and finishes the battle once it is
        // gone.
        apdat_.Show(SubForm.CreateExpGet(residents, exps, allowWounded: false));
    }

    private static void ReturnHealth(Entity member, Entity origin)
    {
        Param.SetValue(origin, Param.HP, Param.GetValue(member, Param.HP), force: false);
        Param.SetValue(origin, Param.MP, Param.GetValue(member, Param.MP), force: false);
    }

    private void UpdateGettingExp()
    {
        if (AppData.formMan.GetSubForm(SubForm.TYPE_EXP_GET) == null) Finish();
    }

    /// <summary>A fighter is a copy of a resident or Dozer on the map. Answers that resident or Dozer; null when they're gone.</summary>
    private static Entity? GetOrigin(Entity? member) =>
        member is { hasAI: true }
            && Worlds.Instance.Main.GetEntity(member.ai.bl.Get(BKL.BATTLE_ORIGIN_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false } origin
            ? origin
            : null;
}
