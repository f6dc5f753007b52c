using model.conquest;

namespace tests.screens;

public class BattleScreenTests
{
    [Fact]
    public void The_realm_waits_while_a_skirmish_goes_on_and_is_there_again_afterwards()
    {
        using var realm = new Realm(0);
        realm.Run.Step(20);
        int cursor = Realm.State.save.ints![global::main.AppData.SAVEI_CURSOR_X];
        var battle = ExpeditionBattleForm.Create();
        Realm.State.Push(battle);
        realm.Run.Step(60);
        Assert.True(Realm.State.IsTopForm(battle), realm.Run.Errors);
        Assert.False(Worlds.Instance.Main.Active);

        // The first job is ready after some frames.
        var jobs = Worlds.Instance.ExpeditionBattle!.GetSystem<ExpeditionBattleSystem>().Jobs;
        int left = jobs[0].Num;
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        realm.Run.Step(3);
        // Each press sends one fighter of the chosen job into the fight.
        Assert.Equal(left - 1, jobs[0].Num);

        // A tap on the picture asks whether to leave.
        realm.Run.Click(200, 200);
        Assert.IsType<MessageDialog>(FormManager.GetInstance().GetTopForm());
        Canvas.GetInstance().KeyClick(Canvas.KEY_RIGHT);
        realm.Run.Step(2);
        Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
        realm.Run.Step(20);
        // Whoever leaves is on the map again, where time goes on, and sees what they saw before.
        Assert.True(Realm.State.IsTopFormGame(), FormManager.GetInstance().GetTopForm()?.ToString());
        Assert.True(Worlds.Instance.Main.Active);
        Assert.Null(Worlds.Instance.ExpeditionBattle);
        Assert.Equal(cursor, Realm.State.save.ints[global::main.AppData.SAVEI_CURSOR_X]);
        Assert.True(realm.Run.Errors == "", realm.Run.Errors);
    }

    [Fact]
    public void In_a_fight_two_sides_face_each_other_and_nobody_hides_another()
    {
        using var realm = new Realm(7);
        Entity boss = Realm.World.CreateEnemyMonster(0, 0, 0, 0, 1, enemybase: null, 1, 1, maxLevel: 10);
        var conquest = new BossConquest
        {
            areaDataId = -1,
            spBossDataId = -1,
            bossId = boss.id,
            level = 1,
            townId = realm.Town.town.id,
            memberIds = [.. realm.People.Select(member => member.id)],
            followerDataIds = [2, 3, 2, 3, 2, 3],
        };
        Realm.State.Push(BattleForm.CreateBossBattle(new World("Battle"), conquest, guerrilla: true));
        var form = (BattleForm)FormManager.GetInstance().GetTopForm()!;
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => form.battleSystem_?.state == BattleSystem.STATE_BATTLING), realm.Run.Errors);

        AssertPlaces(10, 85, 165);

        // In a wide window the fighters stand in the middle, too, and the realm's view stays where it was.
        int cursor = Realm.State.save.ints![global::main.AppData.SAVEI_CURSOR_X];
        (int width, int height) = (realm.Run.Host.Width, realm.Run.Host.Height);
        realm.Run.Host.Resize(1280, 720);
        realm.Run.Step(2);
        AssertPlaces(150, 130, 240);
        realm.Run.Host.Resize(width, height);
        realm.Run.Step(2);
        AssertPlaces(10, 85, 165);
        Assert.InRange(Realm.State.save.ints[global::main.AppData.SAVEI_CURSOR_X], cursor - 1, cursor + 1);

        void AssertPlaces(int beside, int top, int bottom)
        {
            Pos[] own = [.. form.battleSystem_.OwnTeam.Member.Entities.Select(e => AppData.ToScreenPos(e, offsetsByCamera: true))],
                rivals = [.. form.battleSystem_.OpponentTeam.Member.Entities.Select(e => AppData.ToScreenPos(e, offsetsByCamera: true))];
            Pos[] all = [.. own, .. rivals];
            foreach (Pos one in all)
            {
                // All fighters are in the picture, and none hides another.
                Assert.InRange(one.x, beside, surface.GameView.GetInstance().GetGameWidth() - beside);
                Assert.InRange(one.y, top, bottom);
                Assert.Equal(1, all.Count(other => Math.Abs(one.x - other.x) < 12 && Math.Abs(one.y - other.y) < 12));
            }
            // Along each lane the rivals stand to the right.
            foreach (Pos member in own)
                foreach (Pos rival in rivals.Where(rival => Math.Abs(rival.y - member.y) < 12)) Assert.True(rival.x - member.x > 40);
        }

        ItemData[] offered = Array.FindAll(Data.itemData, item => item.Check(ItemData.FLAG_BOSS_BATTLE_USEABLE));
        ItemData plaster = offered.First(item => !item.IsGrobalEffect());
        Realm.State.AddItem(null, plaster, 1);
        Entity hurt = form.battleSystem_.OwnTeam.Member.Entities[1];
        foreach (Entity member in form.battleSystem_.OwnTeam.Member.Entities)
            Param.SetValue(member, Param.HP, Param.GetMaxValue(member, Param.HP) / (member == hurt ? 4 : 2), force: true);
        // It does nothing for a friend's helper.
        Entity helper = form.battleSystem_.OwnTeam.Member.Entities[2].AddOwnerPlayer("78", "Bo", 0, new int[EquipComponent.SLOT_END]);
        Param.SetValue(helper, Param.HP, 1, force: true);
        var view = surface.GameView.GetInstance();
        TouchComponent button = view.GetComponent(surface.GameView.ID_BUTTON, surface.GameView.VALUE_UI_BUTTON | Array.IndexOf(offered, plaster))!;
        realm.Run.Click(view.GetX() + (button.x + 20) * view.GetScaleRatio() / 100, view.GetY() + (button.y + 20) * view.GetScaleRatio() / 100);
        // What heals only one is used up, and heals whoever of the player's own is hurt the most.
        Assert.Equal(0, Realm.State.GetItemStock(null, plaster));
        Assert.InRange(Param.GetRate(hurt, Param.HP), 51, 100);
        helper.RemoveOwnerPlayer();

        // Arrow keys lead along the things that can be used in a fight.
        var keys = new KeyHands(realm.Run);
        keys.Press(KeyCode.DownArrow);
        long middle = view.FocusKey;
        Assert.Equal(surface.GameView.ID_BUTTON, middle >> 32);
        keys.Press(KeyCode.LeftArrow);
        Assert.Equal(middle - 1, view.FocusKey);

        // The select key begins at what there is for the fighters, not at the retreat.
        view.LeaveFocus();
        Realm.State.AddItem(null, offered[1], 1);
        keys.Press(KeyCode.Return);
        Assert.Equal(TouchComponent.GetKey(surface.GameView.ID_BUTTON, surface.GameView.VALUE_UI_BUTTON | 1), view.FocusKey);

        // What helps all is for everybody who still stands.
        ItemData soup = offered.First(item => item.IsGrobalEffect());
        Realm.State.AddItem(null, soup, 2);
        Entity[] fighters = form.battleSystem_.OwnTeam.Member.Entities;
        foreach (Entity member in fighters) Param.SetValue(member, Param.HP, 1, force: true);
        Use(soup);
        Assert.All(fighters, member => Assert.True(Param.GetValue(member, Param.HP) > 1));
        foreach (Entity member in fighters) Param.Full(member, Param.HP);
        // When all are well, what heals stays in stock, and the player is told.
        Assert.Equal((true, 1), (Realm.IsAnswered(() => Use(soup)), Realm.State.GetItemStock(null, soup)));

        // The leader stands behind the others, and who is behind steps forward when somebody has fallen.
        FighterSystem grid = fighters[0].world.GetSystem<FighterSystem>();
        Entity leader = form.battleSystem_.OwnTeam.Member.Leader;
        leader.parameter[Param.Defense].Set(9999, 9999, force: true);
        grid.InitFighters(form.battleSystem_.OwnTeam);
        Assert.False(FighterSystem.IsMostFront(leader));
        Entity shy = fighters.First(member => member != leader && !FighterSystem.IsMostFront(member));
        (shy.skill.maxSlotNum, shy.skill.dataIds, shy.skill.invocationLevels) = (1,
            [Data.skillData.First(row => row is { type: SkillData.TYPE_BOSS_BATTLE_ORDER, value: FighterSystem.ORDER_PRIORITY_TYPE_MOST_FRONT }).id], [0]);
        grid.InitFighters(form.battleSystem_.OwnTeam);
        // Who has learnt to fight in front does so.
        Assert.Equal((true, false), (FighterSystem.IsMostFront(shy), FighterSystem.IsMostFront(leader)));
        leader.skill.maxSlotNum = 0;
        foreach ((int weapon, int state) in ((int, int)[])[(EquipData.TYPE_BOW, FighterSystem.State.Charging),
            (EquipData.TYPE_SWORD, FighterSystem.State.Waiting)])
        {
            leader.equip.dataIds[EquipComponent.SLOT_WEAPON] = Data.equipData.First(row => row?.type == weapon && !row.Check(EquipData.FLAG_EMPTY)).id;
            // From the second row only a shot reaches a rival: who has a bow strikes from there, who has a sword waits.
            Assert.True(grid.DecideNextState(leader) == state,
                weapon == EquipData.TYPE_BOW ? "A bow reaches nobody from the second row." : "A sword reaches somebody from the second row.");
            Assert.Equal(weapon == EquipData.TYPE_BOW, FighterSystem.GetNearestOpponentInRange(form.battleSystem_.OpponentTeam, leader) != null);
        }
        Entity ahead = fighters.First(member => member.cell.xi == leader.cell.xi && FighterSystem.IsMostFront(member));
        Param.SetValue(ahead, Param.HP, 0, force: true);
        grid.ChangeState(FighterSystem.State.KnockingDown, ahead);
        // Who stands behind a fallen one steps forward.
        Assert.True(realm.Run.Await(() => FighterSystem.IsMostFront(leader), 1000, seconds: 0));

        foreach (Entity rival in form.battleSystem_.OpponentTeam.Member.Entities) grid.ChangeState(FighterSystem.State.Leaving, rival);
        // A fight is over when nobody stands on the other side.
        Assert.True(realm.Run.Await(() => form.battleSystem_.state == BattleSystem.STATE_ENDING, 100));
        foreach (Entity member in fighters) Param.SetValue(member, Param.HP, 1, force: true);
        int left = Realm.State.GetItemStock(null, soup);
        Use(soup);
        // Once a fight is won, food that heals is no longer used up.
        Assert.Equal(left, Realm.State.GetItemStock(null, soup));

        form.battleSystem_.GiveUp();
        realm.Run.Step(20);
        // Whoever gives up is on the map again.
        Assert.True(Realm.State.IsTopFormGame());
        Assert.True(realm.Run.Errors == "", realm.Run.Errors);

        void Use(ItemData item)
        {
            fighters[0].world.Send(EventType.TouchEvent, new TouchEvent
            {
                type = TouchEvent.TYPE_CLICK,
                component = new TouchComponent { id = surface.GameView.ID_BUTTON, value = surface.GameView.VALUE_UI_BUTTON | Array.IndexOf(offered, item) },
            });
            realm.Run.Step(2);
        }
    }
}
