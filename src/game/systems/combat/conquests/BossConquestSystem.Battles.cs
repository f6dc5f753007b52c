using game.ui;
using model.conquest;
using resource;
using State = model.conquest.BossConquest.State;

namespace ecs;

// From the discovery of a boss to the battle and back.
public sealed partial class BossConquestSystem
{
    private const string OtherConquestText = "別のボス討伐が進行中です。";
    /// <summary>How long the player can read that the fight begins, in updates.</summary>
    private const int NoticeTime = 4 * Define.UPDATES_PER_SECOND;

    /// <summary>The conquest whose party is complete, the notice that tells so, and for how many updates the player has known.</summary>
    [NotSerialized] private (BossConquest Conquest, game.popupBar.PopupBar? Notice, int Known)? ready_;
    /// <summary>Where the view's corner was before a fight, and where the fight was.</summary>
    [NotSerialized] private (BossConquest Conquest, Location Place, int X, int Y)? home_;

    public void OnBossFound(Entity boss)
    {
        if (SearchConquest(boss) is not { state: (int)State.Hidden } conquest) return;
        ChangeState(conquest, State.Found);
        world_.GetSystem<CameraScrollSystem>().Glance(
            boss.cell.xi, boss.cell.yi, () => InfoSystem.AddPopup(world_, Language.LT("ボスを見つけました。")));
    }

    public bool ExistsStartedConquest() => bossConquestTable_.Values.Any(conquest => conquest.state > (int)State.Found);

    public void StartConquest(BossConquest conquest)
    {
        if (conquest.state != (int)State.Found) return;
        if (ExistsStartedConquest())
        {
            Toast.Add(Language.LT(OtherConquestText));
            return;
        }
        ChangeState(conquest, State.WaitingForMember);
        ConquestParty.Send(conquest);
        apdat_.save.ints![AppData.SAVEI_BOSS_BATTLE_SORTIE_COUNT]++;
    }

    public int CountArrivedMember(Conquest conquest) => ConquestParty.CountArrived(conquest);

    public bool CheckAllMemberArrived(Conquest conquest) => ConquestParty.AreAllThere(conquest);

    public void OnArrivedAtConquestPlace(Entity member)
    {
        if (ConquestParty.GetConquestId(member, Conquest.Type.Boss) is { } id && SearchConquest(id) is { } conquest)
            FightIfComplete(conquest);
    }

    private void FightIfComplete(BossConquest conquest)
    {
        if (!CanFight(conquest) || !CheckAllMemberArrived(conquest) || ready_?.Conquest == conquest) return;
        InfoSystem info = world_.GetSystem<InfoSystem>();
        var notice = info.CreatePopup(Language.LT("All are at the landlord's door.<br>The fight begins!"), header: null);
        info.AddPopupBar(notice);
        ready_ = (conquest, notice, 0);
    }

    private static bool CanFight(BossConquest conquest) =>
        conquest is { state: (int)State.WaitingForMember, membersNum: > 0, boss.isDestroyed: false };

    /// <summary>
    /// Leads the player to a fight whose party is ready, once there was time to read the notice of it. The player isn't interrupted while reading about
    /// something that was touched.
    /// </summary>
    private void CallPlayer()
    {
        if (ready_ is not var (conquest, notice, known)) return;
        if (!CanFight(conquest) || !CheckAllMemberArrived(conquest)) ForgetNotice();
        else if (known < NoticeTime) ready_ = (conquest, notice, known + 1);
        else if (!world_.GetSystem<InfoSystem>().IsInfoOpen) StartBossBattle(conquest);
    }

    /// <summary>Notices stand still during a fight: if this one stayed, it would announce the same fight again afterwards.</summary>
    private void ForgetNotice()
    {
        if (ready_ is { Notice: not null } ready) world_.GetSystem<InfoSystem>().RemovePopupBar(ready.Notice);
        ready_ = null;
    }

    public void StartBossBattle(BossConquest conquest)
    {
        CameraScrollSystem camera = world_.GetSystem<CameraScrollSystem>();
        Location place = new(conquest.xi, conquest.yi);
        home_ ??= camera.IsInSight(place.x, place.y) ? null : (conquest, place, apdat_.frmGame.camX_, apdat_.frmGame.camY_);
        camera.StartScrollCamera(place.x, place.y, () => EnterBattle(conquest), CameraScrollSystem.FLAG_BOSS);
    }

    /// <summary>
    /// Leads the view back to where it was before the fight, once all that the fight has brought is over, unless the player has been led elsewhere.
    /// </summary>
    private void GoBack()
    {
        if (home_ is not var (conquest, place, x, y) || (State)conquest.state is State.WaitingForMember or State.Battling) return;
        home_ = null;
        CameraScrollSystem camera = world_.GetSystem<CameraScrollSystem>();
        if (camera.IsInSight(place.x, place.y)) camera.GoBack(x, y);
    }

    private void EnterBattle(BossConquest conquest)
    {
        ForgetNotice();
        // Much can happen while the camera is on its way.
        if (!CanFight(conquest)) return;
        // If the game is closed during the fight, the fight begins again from this save.
        apdat_.Save();
        foreach (Entity member in ConquestParty.GetMembers(conquest)) member.Hide();
        ChangeState(conquest, State.Battling);
        var battle = new World(Systems.Battle);
        Worlds.Instance.Battle = battle;
        var screen = BattleForm.CreateBossBattle(battle, conquest, guerrilla: false);
        apdat_.Push(screen);
        // The landlord's words belong to the battle's screen, not to the map's, so the battle waits until they have been read.
        FormManager.GetInstance().Push(screen, SubForm.CreateBossBattleStart(conquest.boss!));
    }

    /// <summary>
    /// If the game was closed right after a victory over a landlord, hands over what the victory has brought. Never called while a fight goes on.
    /// </summary>
    private void TellOfVictory()
    {
        foreach (BossConquest conquest in bossConquestTable_.Values)
            if (conquest is { state: (int)State.Victory, boss: { isDestroyed: false } boss })
            {
                BattleSystem.HandOver(conquest, boss);
                return;
            }
    }

    public void OnBossConquestVictory(BossConquest conquest) => CompleteConquest(conquest);

    public void OnBossConquestDefeat(BossConquest conquest)
    {
        apdat_.save.ints![AppData.SAVEI_BOSS_BATTLE_LOSE_COUNT]++;
        ResetConquest(conquest);
    }

    /// <summary>Frees the area that the boss kept. Does nothing for a surprise dungeon, which lies in no such area.</summary>
    public void CompleteConquest(BossConquest? conquest)
    {
        if (conquest is not { areaDataId: not -1 }) return;
        if (conquest.boss is { isDestroyed: false } boss)
            world_.GetSystem<AreaSystem>().CompleteArea(boss.enemy.areaIndex, ConquestParty.GetMembers(conquest).FirstOrDefault(), showEvent: true);
        bossConquestTable_.Remove(conquest.id);
        world_.GetSystem<HighSpeedModeSystem>().Reward();
    }

    public void CancelConquest(BossConquest conquest)
    {
        if ((State)conquest.state is not (State.WaitingForMember or State.Battling)) return;
        ChangeState(conquest, State.Found);
        foreach (Entity member in ConquestParty.GetMembers(conquest))
        {
            ConquestParty.SendHome(member);
            member.Show();
        }
    }

    public void CancelMemberConquest(Entity member) => ConquestParty.Release(member);

    public void OnHumanDown(HumanDiedEventArgs args)
    {
        if (ConquestParty.Bury(args.Human, Conquest.Type.Boss, bossConquestTable_) is not { } conquest) return;
        ConquestParty.RemoveMissing(conquest);
        if (conquest.membersNum == 0) ResetConquest(conquest);
        else FightIfComplete(conquest);
    }

    public void OnButtonTouch(TouchEvent touch, Entity entity)
    {
        if (buttons_.GetTouched(touch) is not { } id || SearchConquest(id) is not { } conquest) return;
        switch (touch.component!.value)
        {
            case ButtonIds.Boss:
                Open(conquest);
                break;
            case ButtonIds.StartConquestNow when (State)conquest.state == State.WaitingForMember && CountArrivedMember(conquest) > 0:
                StartNow(conquest);
                break;
            case ButtonIds.CancelConquest when (State)conquest.state == State.WaitingForMember:
                ConquestButtons.AskToCancel(() => CancelConquest(conquest));
                break;
        }
    }

    internal void StartNow(BossConquest conquest)
    {
        ConquestParty.LeaveOthersBehind(conquest);
        // If something else calls the camera away, the party still counts as ready, and the camera comes back for the fight.
        ready_ = (conquest, ready_?.Notice, NoticeTime);
        StartBossBattle(conquest);
    }

    /// <summary>The player has touched the landlord, or the swords over its head.</summary>
    internal void Open(BossConquest conquest)
    {
        if ((State)conquest.state == State.WaitingForMember) buttons_.Focus(conquest);
        else if ((State)conquest.state != State.Found) return;
        else if (ExistsStartedConquest()) Toast.Add(Language.LT(OtherConquestText));
        else apdat_.Show(SubForm.CreateConquestMemberSelect(conquest));
    }
}
