using game.ui;
using model.conquest;
using resource;
using State = model.conquest.BossConquest.State;

namespace ecs;

// From the discovery of a boss to the battle and back.
public sealed partial class BossConquestSystem
{
    private const string OtherConquestText = "別のボス討伐が進行中です。";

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
        if (conquest is { state: (int)State.WaitingForMember, membersNum: > 0 } && CheckAllMemberArrived(conquest))
            StartBossBattle(conquest);
    }

    public void StartBossBattle(BossConquest conquest) => world_.GetSystem<CameraScrollSystem>().StartScrollCamera(
        conquest.xi, conquest.yi, () => EnterBattle(conquest), CameraScrollSystem.FLAG_BOSS);

    private void EnterBattle(BossConquest conquest)
    {
        // Much can happen while the camera is on its way.
        if (conquest is not { state: (int)State.WaitingForMember, membersNum: > 0, boss.isDestroyed: false }) return;
        // Whoever comes back to it finds the party ready to fight.
        apdat_.Save();
        foreach (Entity member in ConquestParty.GetMembers(conquest)) member.Hide();
        ChangeState(conquest, State.Battling);
        var battle = new World(Systems.Battle);
        Worlds.Instance.Battle = battle;
        var screen = BattleForm.CreateBossBattle(battle, conquest, guerrilla: false);
        apdat_.Push(screen);
        // Above the battle, not above the map: it waits until the boss has spoken.
        FormManager.GetInstance().Push(screen, SubForm.CreateBossBattleStart(conquest.boss!));
    }

    public void OnBossConquestVictory(BossConquest conquest) => CompleteConquest(conquest);

    public void OnBossConquestDefeat(BossConquest conquest)
    {
        apdat_.save.ints![AppData.SAVEI_BOSS_BATTLE_LOSE_COUNT]++;
        ResetConquest(conquest);
    }

    /// <summary>Frees the boss's area. Surprise dungeons have none.</summary>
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
        var state = (State)conquest.state;
        switch (touch.component!.value)
        {
            case ButtonIds.Boss when state == State.WaitingForMember:
                buttons_.Focus(conquest);
                break;
            case ButtonIds.Boss when state == State.Found && ExistsStartedConquest():
                Toast.Add(Language.LT(OtherConquestText));
                break;
            case ButtonIds.Boss when state == State.Found:
                apdat_.Show(SubForm.CreateConquestMemberSelect(conquest));
                break;
            case ButtonIds.StartConquestNow when state == State.WaitingForMember && CountArrivedMember(conquest) > 0:
                ConquestParty.LeaveOthersBehind(conquest);
                StartBossBattle(conquest);
                break;
            case ButtonIds.CancelConquest:
                CancelConquest(conquest);
                break;
        }
    }
}
