using model.battle;
using static tests.residents.Life;

namespace tests.combat;

/// <summary>What a player sees and hears of a fight: how hard the blows are, who can't go on, and who wins.</summary>
public class FightViewTests
{
    private static World World => Realm.World;

    /// <summary>In the middle of the window, beside the town.</summary>
    private static void StandInView(Realm realm, Entity e)
    {
        // A new game first shows the island.
        realm.Live(100);
        StandOutside(realm, e);
        Pos place = AppData.ToScreenPos(e, offsetsByCamera: false);
        Realm.State.frmGame.SetCursor(place.x, place.y);
        realm.Live(3);
    }

    private static Entity CreateDozerBeside(Entity person) => World.CreateEnemyMonster(
        person.position.x + World.map.stepX, 0, person.position.z, Direction.UP, 1, enemybase: null, 1, 50, maxLevel: 100);

    [Fact]
    public void Blows_and_cures_show_what_they_do_and_a_miss_or_a_critical_one_is_told()
    {
        const int Dealt = 4321, Suffered = 1234, Cured = 777;
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        StandInView(realm, person);
        Entity dozer = CreateDozerBeside(person);
        foreach (Entity e in (Entity[])[person, dozer]) e.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
        Realm.State.SetStartFlag((int)AppData.StartFlag.DailyRankingStart, on: true);
        BattleScoreSystem scores = World.GetSystem<BattleScoreSystem>();
        Strike(person, dozer, Dealt);
        // A Dozer shakes when it's hit.
        Assert.Equal(ModifyAnimationComponent.Type.Shake, dozer.modifyAnimation.type);
        long score = scores.GetBattleScore();
        Strike(dozer, person, Suffered);
        Assert.True(score > 0 && scores.GetBattleScore() < score, "Blows don't count for the score of the day.");
        SkillData cure = Data.skillData.First(row => row?.category == SkillData.CATEGORY_CURE);
        World.Send(EventType.Cure, new CureResult<Entity>[] { new(person, person, cure, Cured) });
        realm.Run.Step(2);
        List<string> numbers = realm.Read();
        // Numbers tell what a blow takes and what a cure gives back.
        foreach (int number in (int[])[Dealt, Suffered, Cured]) Assert.Contains(number.ToString(), numbers);
        // What hurts one's own people is red.
        List<string> red = realm.ReadRed();
        Assert.Equal((true, false), (red.Contains(Suffered.ToString()), red.Contains(Dealt.ToString())));

        Assert.Equal([false, false], new[] { SkillData.STR_MISS, SkillData.STR_CRITICAL }.Select(IsTold));
        Strike(person, dozer, Dealt, critical: true);
        Assert.Equal([false, true], new[] { SkillData.STR_MISS, SkillData.STR_CRITICAL }.Select(IsTold));
        Strike(person, dozer, 0, hit: false);
        Assert.True(IsTold(SkillData.STR_MISS));

        static void Strike(Entity by, Entity on, int damage, bool hit = true, bool critical = false) =>
            World.Send<AttackResult<Entity>[]>(EventType.Attack, [new(by, on, hit, critical, damage, null)]);

        static bool IsTold(int word) => World.GetSubSet(ComponentType.Effect).entities.Any(e =>
            e.effect.type == EffectComponent.TYPE_ATTACK_STR && e.effect.value1 == word);
    }

    [Fact]
    public void Who_learns_or_uses_a_technique_shows_what()
    {
        const int Lesson = 321, Level = 76;
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        StandInView(realm, person);
        Parameter attack = person.parameter[Param.Attack];
        attack.AddMaxLevel(Level);
        attack.AddLevel(Level - attack.level);
        (attack.exp, attack.maxExp) = (0, 10 * Lesson);
        ExpSystem.Give(person, Param.Attack, Lesson);
        SkillData technique = Data.skillData.First(row => row?.category == SkillData.CATEGORY_ATTACK);
        SkillSystem.CreateSkillBalloon(person, technique);
        realm.Run.Step(3);
        List<string> texts = realm.Read();
        Assert.Contains("+" + Lesson, texts);
        Assert.Contains(technique.name + "!", texts);
        attack.exp = attack.maxExp - 1;
        Assert.True(realm.Live(() => realm.Read().Contains((Level + 1).ToString()), 100), "The new level isn't shown.");
    }

    [Fact]
    public void Over_the_fallen_one_sees_how_long_they_can_wait_for_help()
    {
        using var realm = new Realm(1);
        Entity fallen = realm.People[0];
        StandInView(realm, fallen);
        Param.SetValue(fallen, Param.HP, 0, force: false);
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        realm.Live(3);
        // Whoever falls lies there for two minutes, unless somebody helps, and the time that's left stands above them.
        Assert.Contains(realm.Read(), text => TimeSpan.TryParseExact(text, @"m\:ss", null, out TimeSpan left) && left.TotalSeconds is > 115 and <= 120);
        // Stars circle above who has fallen.
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities.ToArray(), e => e.hasSeb && e.seb.id == EffectIds.SebIds[EffectIds.PIYOPIYO]);
        // Nobody has come when the time is up. At home again, they're named at the edge of the map.
        RealmSystem.GetKing(World)!.human.FlagOn(HumanComponent.FLAG_LOOKOUT);
        fallen.ai.subject2!.effect.value1 = 0;
        Assert.True(realm.Live(() => fallen.ai.phase == AISystem.DownStep.Recovering, 500), "Whom nobody helps lies there for ever.");
        realm.Live(40);
        List<string> notice = realm.Read();
        Assert.Contains(Language.LT("街に帰還しました…"), notice);
        Assert.Contains(fallen.human.name.Split(' ')[0], notice);
    }

    /// <summary>Shows once more what stands over the fighters.</summary>
    private sealed class Lens(FighterSystem field) : MyFormBase(990)
    {
        public override void Draw(Graphics g) => field.DrawDynamic(g);
    }

    [Fact]
    public void Over_each_fighter_a_bar_shows_how_much_life_is_left()
    {
        const int BarHeight = 3;
        using var realm = new Realm(1);
        (BattleSystem battle, _) = BattlefieldTests.Begin(realm);
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => battle.state == BattleSystem.STATE_BATTLING, 200, seconds: 0));
        Realm.State.Push(new Lens(battle.OwnTeam.Member.Leader.world.GetSystem<FighterSystem>()));
        realm.Run.Step(2);
        // Over the landlord hangs his mark in a fight, too.
        Assert.Equal(1, realm.CountSigns(ResGame.BossMark, pictures: Realm.State.resGame));
        foreach (Entity fighter in (Entity[])[battle.OwnTeam.Member.Leader, battle.OpponentTeam.Member.Leader])
        {
            Param.Full(fighter, Param.HP);
            float full = realm.MeasureStrips(BarHeight).Sum();
            Param.SetValue(fighter, Param.HP, Param.GetMaxValue(fighter, Param.HP) / 3, force: true);
            Assert.True(realm.MeasureStrips(BarHeight).Sum() < full, "The bar over who is hurt doesn't get shorter.");
        }
    }

    [Fact]
    public void The_picture_of_a_fight_can_be_moved_by_hand_but_not_far()
    {
        using var realm = new Realm(1);
        (BattleSystem battle, _) = BattlefieldTests.Begin(realm);
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() => battle.state == BattleSystem.STATE_BATTLING, 200, seconds: 0));
        PositionComponent camera = battle.OwnTeam.Member.Leader.world.camera.position;
        var screen = (BattleForm)FormManager.GetInstance().GetTopForm()!;
        (float x, float y) = (camera.x, camera.y);
        screen.OnTouchCamera(TouchEvent.TYPE_DOWN, 0, new TouchEvent { x = 100, y = 100 });
        screen.OnTouchCamera(TouchEvent.TYPE_GRID_DRAG, 0, new TouchEvent { x = 140, y = 140, dx = 40, dy = 40 });
        // The picture of a fight follows the hand to the side, but not up or down.
        Assert.Equal((x - 40, y), (camera.x, camera.y));
        screen.OnTouchCamera(TouchEvent.TYPE_GRID_DRAG, 0, new TouchEvent { x = 900, y = 140, dx = 760 });
        // Nobody can move the picture of a fight so far that the fighters are out of sight.
        Assert.InRange(camera.x, x - 150, x - 41);
    }

    [Fact]
    public void Blades_shots_and_dozers_sound_different_when_they_strike()
    {
        using var realm = new Realm(2);
        realm.People[1].equip.dataIds[EquipComponent.SLOT_WEAPON] =
            Data.equipData.First(row => row?.type == EquipData.TYPE_BOW && row.Check(EquipData.FLAG_PROJECTILE)).id;
        (BattleSystem battle, _) = BattlefieldTests.Begin(realm);
        foreach (Entity fighter in battle.OwnTeam.Member.Entities.Concat(battle.OpponentTeam.Member.Entities))
            fighter.parameter[Param.HP].Set(1_000_000, 1_000_000, force: true);
        Array.Clear(Realm.State.playSeTime_);
        foreach ((int sound, string striker) in ((int, string)[])[
            (Sounds.SeBtlSlash, "hand weapon"), (Sounds.SeBtlArrow, "bow"), (Sounds.SeBtlAttackEnemy, "Dozer")])
            Assert.True(realm.Run.Await(() => Realm.State.playSeTime_[sound] != 0, 2000, seconds: 0), $"The blow of a {striker} isn't heard.");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_edge_of_the_field_tells_who_still_stands_and_the_end_who_has_won(bool isWon)
    {
        const int Soups = 37, Lesson = 4711, Level = 53, Cured = 777;
        using var realm = new Realm(3);
        (BattleSystem battle, model.conquest.BossConquest landlord) = BattlefieldTests.Begin(realm, followers: 1);
        Entity[] own = battle.OwnTeam.Member.Entities, rivals = battle.OpponentTeam.Member.Entities;
        ItemData soup = Data.itemData.First(item => item.Check(ItemData.FLAG_BOSS_BATTLE_USEABLE));
        Realm.State.AddItem(null, soup, Soups - Realm.State.GetItemStock(null, soup));
        battle.AddPrize(new(BattleSystem.PrizeType.Exp, 0, Param.Attack, Lesson));
        (rivals[0].monster.level, rivals[1].monster.level) = (Level - 10, Level + 10);
        own[0].equip.weapon!.attribute = landlord.data.terrain;
        List<string> told = [];
        // In a fight both sides begin to strike after a moment.
        Assert.True(realm.Run.Await(() =>
        {
            told.AddRange(realm.Read());
            return battle.state == BattleSystem.STATE_BATTLING;
        }, 200));
        // Over whoever fights on ground that suits their weapon it's said at the beginning.
        Assert.Contains(Language.LT("得意地形!"), told);
        realm.Run.Step(3);
        List<string> texts = realm.Read();
        // The edge tells how many are left, what there is to use, and what the fight has taught.
        foreach (string text in (string[])["3 / 3", "2 / 2", Level.ToString(), "x" + Soups, Lesson.ToString(), Language.LT("撤退")])
            Assert.Contains(text, texts);
        Param.SetValue(own[1], Param.HP, 1, force: true);
        Entity[] before = Sparks();
        battle.OnTouchEvent(new TouchEvent
        {
            type = TouchEvent.TYPE_CLICK,
            component = new TouchComponent { id = GameView.ID_BUTTON, value = TouchComponent.GetValue(battle.FirstHelp) },
        });
        // Soup heals all who still stand in a fight.
        Assert.True(Param.GetValue(own[1], Param.HP) > 1);
        // Soup that is eaten in a fight is used up.
        Assert.Equal(Soups - 1, Realm.State.GetItemStock(null, soup));
        // Sparkles appear over every fighter who eats soup.
        Assert.Equal(own.Length, Sparks().Except(before).Count());

        // What is used up lies in the dark.
        string button = Realm.State.resBattle.GetImage(ResBattle.CommandButton, 0, 0)!.GetName()!;
        int dark = realm.CountDim(button);
        Realm.State.SubItem(null, soup, Soups - 1);
        Assert.Equal(dark + 1, realm.CountDim(button));

        // The bars at the edge are as long as what's left of a team.
        const int BarHeight = 4;
        float strength = realm.MeasureStrips(BarHeight).Sum();
        foreach (Entity member in own) Param.SetValue(member, Param.HP, Param.GetMaxValue(member, Param.HP) / 2, force: true);
        Assert.True(realm.MeasureStrips(BarHeight).Sum() < strength, "The bars of the teams don't get shorter.");
        foreach (Entity member in own) Param.SetValue(member, Param.HP, Param.GetMaxValue(member, Param.HP) / 4, force: true);
        // The bar of a team turns red when its fighters have little health left.
        Assert.Contains(realm.ReadFigures(), drawn => drawn.Name == "" && (drawn.Rgba & 0xFFFFFF) == (236 | 92 << 8 | 70 << 16));

        SkillData cure = Data.skillData.First(row => row?.category == SkillData.CATEGORY_CURE);
        own[0].world.Send(EventType.Cure, new CureResult<Entity>[] { new(own[0], own[0], cure, Cured) });
        // Nobody is cured beyond their full health.
        Assert.Equal(Param.GetMaxValue(own[0], Param.HP), Param.GetValue(own[0], Param.HP));
        realm.Run.Step();
        // What a cure gives back is told.
        Assert.Contains(Cured.ToString(), realm.Read());
        List<string> green = [];
        AppData.NumberDrawn = (number, digits) =>
        {
            if (digits == ResCom.DigitsMediumGreen) green.Add(number);
        };
        realm.Run.Step();
        AppData.NumberDrawn = null;
        // What a cure gives back stands in green numbers.
        Assert.Contains(Cured.ToString(), green);
        Entity[] losers = isWon ? rivals : own;
        FighterSystem field = own[0].world.GetSystem<FighterSystem>();
        Entity leader = (isWon ? battle.OpponentTeam : battle.OwnTeam).Member.Leader;
        Param.SetValue(leader, Param.HP, 0, force: true);
        field.ChangeState(FighterSystem.State.Leaving, leader);
        realm.Run.Step();
        // Who has fallen is no longer counted, and the others fight on.
        Assert.Contains(isWon ? "1 / 2" : "2 / 3", realm.Read());
        Assert.Equal(BattleSystem.STATE_BATTLING, battle.state);
        foreach (Entity loser in losers.Where(loser => loser != leader)) field.ChangeState(FighterSystem.State.Leaving, loser);
        // A fight is over when nobody stands on one side.
        Assert.True(realm.Run.Await(() =>
        {
            // Whoever has lost doesn't try again.
            if (Realm.Top is MessageDialog) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            return battle.state == BattleSystem.STATE_ENDING;
        }, 200));
        // After a victory a fanfare is heard, after a defeat a sad tune.
        (int jingle, int other) = isWon ? (Sounds.JingleFanfareMae, Sounds.JingleSad) : (Sounds.JingleSad, Sounds.JingleFanfareMae);
        Assert.True(realm.Run.Await(() => IsHeard(jingle), 20, seconds: 5), isWon ? "No fanfare after a victory." : "No sad tune after a defeat.");
        Assert.False(IsHeard(other), "The wrong jingle is heard.");
        // Whoever taps doesn't wait for the end of the jingle.
        realm.Run.Click(240, 400);
        // The end tells who has won, with a sign, words and a tune.
        Assert.Equal(isWon, realm.CountSigns(ResCom2.Victory, -1, Realm.State.resCom2) > 0);
        // Who has won jumps for joy, who has lost sits down.
        Assert.Equal(!isWon, realm.CountSigns(ResCom.PartyStool, -1) > 0);
        string words = isWon ? "Well fought! Everybody talks at once." : "They'll be home by supper.<br>Rest, train, and go again.";
        Assert.Contains(Language.LT(words).Split("<br>")[0], realm.Read());
        Assert.True(IsHeard(isWon ? Sounds.JingleFanfareUshiro : Sounds.Melancholic), "The tune of the fight goes on.");

        Entity[] Sparks() => [.. own[0].world.GetSubSet(ComponentType.Effect).entities.Where(e => e.hasImage && e.image.texId == EffectIds.KIRAKIRA)];

        static bool IsHeard(int sound) => Realm.State.resSound_!.sound[sound]!.GetState() == SoundBase.PLAYING;
    }
}
