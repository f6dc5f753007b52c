/*
 * Checks what a player would see and hear of people in a small town: balloons, pictures on the
 * body, bars, effects, and the words and heads in menus. A test first makes its own Realm, and
 * World is then read through it. Some tests put a person into a state and step by hand, run the
 * matching update, and look at the entity, its images and the effects around it. Others open a
 * menu or let the realm run a few steps, and read the texts and pictures that were drawn. Since
 * states are set directly, whatever a state needs, such as a target on the blackboard, staff or a
 * flag, must be there before the update runs.
 */
using model.resident;
using static tests.residents.Life;

namespace tests.residents;

/// <summary>What players see and hear of people who go about their day.</summary>
public class SightTests
{
    /// <summary>
    /// Looked up afresh at each use and not kept, so it follows the Realm that the running test has
    /// made.
    /// </summary>
    private static World World => Realm.World;

    /// <summary>Their balloons tell what goes on.</summary>
    [Fact]
    public void People_say_what_they_are_at()
    {
        // These go into ai.phase, so they must match the step numbers that the code of each state
        // uses. The same number can stand for different steps: 1 is atDamage when repairing and
        // onWatch on the lookout.
        const int arrived = 2, inMine = 3, onWatch = 1, atDamage = 1;
        using var realm = new Realm(1);
        Entity person = realm.People[0], ground = realm.Build(MapChipData.CATEGORY_TRAINING);
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_MINE), person, 0);
        realm.Build(MapChipData.CATEGORY_COLLECTOR_HALL);
        Entity spot = realm.Build(MapChipData.CATEGORY_FISHING_SPOT), pasture = realm.Build("Pasture");
        // The person holds the training ground here, so using it counts as training or use.
        // Further down the place goes to the town instead, and the same state then has to bring
        // SomeoneUsing.
        ground.facility.AssignStaff(person);
        // Using furniture, using a facility and repairing each look up their target under a key of
        // their own. All three point to the training ground, so one building serves several turns.
        foreach (BKL place in new[] { BKL.USE_FURNITURE_ENTITY_ID, BKL.USE_FACILITY_ENTITY_ID, BKL.REPAIRING_FACILITY_ENTITY_ID })
            person.ai.bl[place] = ground.id;
        (person.ai.bl[BKL.COLLECTING_SPOT_ENTITY_ID], person.ai.bl[BKL.PASTURE_ENTITY_ID]) = (spot.id, pasture.id);
        (BalloonFlags Words, int State, int Step)[] turns =
        [
            (BalloonFlags.ConstructionStart, HumanComponent.STATE_CONSTRUCT, arrived), (BalloonFlags.Mining, HumanComponent.STATE_MINING, inMine),
            (BalloonFlags.Training, HumanComponent.STATE_USE_FURNITURE, arrived),
            (BalloonFlags.UseFurniture, HumanComponent.STATE_USE_OUTDOOR_FACILITY, arrived),
            (BalloonFlags.Collecting, HumanComponent.STATE_COLLECTING, arrived), (BalloonFlags.Repairing, HumanComponent.STATE_REPAIRING, atDamage),
            (BalloonFlags.CaptureAnimal, HumanComponent.STATE_BREEDING, arrived),
        ];
        // Balloons tell what people are at.
        Assert.Equal("", string.Join(", ", turns.Where(turn => !Speaks(turn.Words, () =>
        {
            // An update may queue commands or move the state on, so each try starts again from the
            // same state, step and counter. Without this, later tries would test whatever the
            // first one led to.
            person.ai.RemoveAllCommands();
            (person.ai.state, person.ai.phase, person.ai.loopCounter) = (turn.State, turn.Step, 0);
            Minds.UpdateStateResident(person);
        })).Select(turn => turn.Words)));

        (person.ai.state, person.ai.phase) = (HumanComponent.STATE_COLLECTING, arrived);
        // The turns above end with breeding, so the state is set back to collecting at the fishing
        // spot. One update must then leave a weapon image that belongs to an equipment row with
        // the fishing rod flag.
        Minds.UpdateStateResident(person);
        // Anglers have a rod.
        Assert.Contains(Data.equipData, row => row?.Check(EquipData.FLAG_FISHING_ROD) == true && row.img == person.human.imgIds[HumanComponent.IMG_WEAPON]);

        // Who finds a place taken says so, and so does who works in a field, strolls or keeps watch.
        ground.facility.UnassignAllStaffs();
        // The town entity stands in as the other user. It takes the place that was just emptied,
        // so the person arrives at a facility held by someone else.
        ground.facility.AssignStaff(realm.Town);
        (person.ai.state, person.ai.phase) = (HumanComponent.STATE_USE_OUTDOOR_FACILITY, arrived);
        Minds.UpdateStateResident(person);
        Assert.True(Says(person, BalloonFlags.SomeoneUsing));

        Entity field = realm.Build("Bread Field");
        // The new field gets fifty updates of growth before anybody gathers there. Only GrowSystem
        // runs, so people and the clock of the town stay as they are.
        for (int i = 0; i < 50; i++) World.GetSystem<GrowSystem>().Update(0);
        // The loop below may run the gathering script up to 3000 times, so the field starts with a
        // vitality far above that count.
        field.parameter[Param.Vitality].Set(1_000_000, 1_000_000, force: true);
        Stand(person, field.cell.xi, field.cell.yi);
        person.human.FlagOn(HumanComponent.FLAG_FARMING);
        person.ai.RemoveAllCommands();
        // Queued once, outside the loop: the script works through this command, so the tries below
        // must not clear the commands as the others do.
        person.ai.AddCommandGather(leveling: true);
        Assert.True(Speaks(BalloonFlags.Farming, () =>
        {
            // Only the counter goes back to 0, so each pass of the script carries on with the same
            // gather command.
            person.ai.loopCounter = 0;
            AISystem.Script(person);
        }));

        Stand(person, realm.Town.town.xi + 1, realm.Town.town.yi + 1);
        Assert.True(Speaks(BalloonFlags.Wandering, () =>
        {
            person.ai.RemoveAllCommands();
            // Entering the state anew at step 0 gives each try a fresh start of the stroll, as a
            // single update may pass without a word.
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            Minds.UpdateWander(person);
        }));

        SetHour(22);
        person.ai.RemoveAllCommands();
        // The watch needs three things together: a late hour, a tower as the workplace, and the
        // lookout flag. They are set before the loop, which resets only commands, state and step.
        person.human.staffId = realm.Build(MapChipData.CATEGORY_TOWER).id;
        person.human.FlagOn(HumanComponent.FLAG_LOOKOUT);
        Assert.True(Speaks(BalloonFlags.Lookout, () =>
        {
            person.ai.RemoveAllCommands();
            (person.ai.state, person.ai.phase) = (HumanComponent.STATE_LOOKOUT, onWatch);
            // Runs the update for all minds and not one state's own method, so the person's state
            // has to lead to the lookout code by itself.
            Minds.Update(0);
        }), Tell(person));

        // Runs one try after another until the balloon is up, at most 3000 times, and stops at the
        // first hit. It proves that the words can come, not that they come each time. After a hit
        // the person stays in the state of that last try.
        bool Speaks(BalloonFlags words, Action lives)
        {
            for (int i = 0; i < 3000; i++)
            {
                lives();
                if (Says(person, words)) return true;
            }
            return false;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_sleeps_shows_it_until_they_get_up(bool hasBed)
    {
        // What the furniture image holds when there is no blanket. The test compares with exactly
        // this number, so another negative value would fail.
        const int nothing = -2;
        using var realm = new Realm(1);
        Entity sleeper = realm.People[0], bed = realm.Build(MapChipData.CATEGORY_BED, type: MapChipData.TYPE_FURNITURE);
        // The bed is built in both cases. Without hasBed the sleeper stands three cells beside it,
        // so the place alone decides between lying in bed and sleeping on the ground.
        Stand(sleeper, bed.cell.xi + (hasBed ? 0 : 3), bed.cell.yi);
        AISystem.ChangeState(sleeper, HumanComponent.STATE_SLEEP, 0);
        // One update after entering the state must be enough for balloon, mark, bar, blanket and
        // pose.
        Minds.UpdateSleep(sleeper);
        // Who lies down says so, and the sign of sleep hovers over them.
        Assert.True(Says(sleeper, BalloonFlags.Sleep));
        Assert.Equal(1, CountMarks());
        Assert.True(World.GetSubSet(ComponentType.Gauge).entities.Any(e => e.gauge.parent == sleeper), "No bar tells how well they have slept.");
        // Who sleeps in a bed lies below its blanket.
        Assert.Equal(hasBed ? bed.mapChip.data.img : nothing, sleeper.human.imgIds[HumanComponent.IMG_FURNITURE]);
        // Who sleeps in a bed lies in it.
        Assert.Equal(hasBed, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, sleeper.seb.id, 0) == AnimationSet.BEHAVIOR_SLEEP);
        // No update follows before the checks, so leaving the state must itself take away the mark
        // and the blanket.
        AISystem.ChangeState(sleeper, HumanComponent.STATE_WANDER, 0);
        // The sign of sleep is gone when somebody gets up.
        Assert.Equal(0, CountMarks());
        // Who gets up lies below no blanket any more.
        Assert.Equal(nothing, sleeper.human.imgIds[HumanComponent.IMG_FURNITURE]);

        // Counts instead of asking whether there is one, so a second mark over the same sleeper
        // fails as well. Destroyed entities are left out, and hasPosition is tested before the
        // position is read.
        int CountMarks() => World.GetSubSet(ComponentType.Seb).entities.Count(e => e is { isDestroyed: false, hasPosition: true }
            && e.position.parent == sleeper && (e.seb.res, e.seb.id) == (AppData.RSRES_GAME, ResGame.SleepMark));
    }

    [Fact]
    public void Who_gathers_swings_a_tool_and_numbers_tell_how_well()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0], field = realm.Build("Bread Field");
        for (int i = 0; i < 50; i++) World.GetSystem<GrowSystem>().Update(0);
        Stand(person, field.cell.xi, field.cell.yi);
        person.ai.RemoveAllCommands();
        person.ai.AddCommandGather(leveling: true);
        // Fifteen passes of the script have to bring the person as far as swinging the tool and
        // raising a number. The command is queued only once.
        for (int i = 0; i < 15; i++) AISystem.Script(person);
        // The tool is found by its image, as that is what is seen. If no row has the image, tool
        // is null, its type is null too, and the next check fails.
        EquipData? tool = Data.equipData.FirstOrDefault(row => row?.img == person.human.imgIds[HumanComponent.IMG_WEAPON]);
        Assert.Equal(EquipData.TYPE_TOOL, tool?.type);
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_JUMP_NUM);
    }

    [Fact]
    public void Feet_sink_into_what_grows()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        foreach (bool isDeep in new[] { true, false })
        {
            // Comparison binds tighter than equality, so the end reads (shoesImg >= 0) == isDeep.
            // For true it finds the first cell whose ground has a shoe image, for false the first
            // whose ground has none. First throws if the map has no such cell.
            Vector2D<int> place = CellUtil.GetRange(0, 0, World.map.width, World.map.height, Direction.DOWN).First(cell =>
                HeightSystem.GetSurface(World, cell.x, cell.y) is { terrainData: { type: not -1 } ground } && ground.shoesImg >= 0 == isDeep);
            Stand(person, place.x, place.y);
            // The event is sent by hand once the person stands on the cell, and the shoes are read
            // after it. Deep ground comes first, so the second round also shows that the image
            // goes away again.
            World.Send(EventType.CellChange, person, 0);
            Assert.Equal(isDeep, person.human.imgIds[HumanComponent.IMG_SHOES] >= 0);
        }
    }

    [Fact]
    public void It_is_seen_who_runs_who_limps_and_who_bathes()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        // This is the array itself and not a copy, so the checks below see what ChangeAnimation
        // writes into it. It relies on the person keeping the same array.
        int[] pictures = person.human.imgIds;
        AnimationSet.ChangeAnimation(person, AnimationSet.BEHAVIOR_EQUIP_WALK, playsOnce: false);
        // Who is well walks without a crutch.
        Assert.NotEqual(ResGadget.Images.Crutch, pictures[HumanComponent.IMG_GADGET]);
        int walking = person.seb.id;
        person.human.FlagOn(HumanComponent.FLAG_DASH);
        // Asks for the same behaviour as before. Only the dash flag differs, so a new seb id can
        // come from nothing but the flag.
        AnimationSet.ChangeAnimation(person, AnimationSet.BEHAVIOR_EQUIP_WALK, playsOnce: false);
        // Who runs is seen running.
        Assert.NotEqual(walking, person.seb.id);
        person.human.FlagOff(HumanComponent.FLAG_DASH);
        AnimationSet.ChangeAnimation(person, AnimationSet.BEHAVIOR_BATH, playsOnce: false);
        // Bathers take their clothes off.
        Assert.Equal(ResBodyEx.Images.BodyBathing, pictures[HumanComponent.IMG_BODY]);
        // With health at 1, the same walk that showed no crutch at the start must show one now.
        Param.SetValue(person, Param.HP, 1, force: false);
        AnimationSet.ChangeAnimation(person, AnimationSet.BEHAVIOR_EQUIP_WALK, playsOnce: false);
        // The badly hurt limp on a crutch.
        Assert.Equal(ResGadget.Images.Crutch, pictures[HumanComponent.IMG_GADGET]);
    }

    [Fact]
    public void Dozers_are_seen_only_half_in_water()
    {
        using var realm = new Realm(0);
        CellComponent hall = realm.Town.town.townhall.cell;
        (int xi, int yi) = (hall.xi + 6, hall.yi + 6);
        // Monsters are placed in map units, so the cell is multiplied by the step of the map on
        // each axis.
        Entity dozer = World.CreateEnemyMonster(xi * World.map.stepX, 0, yi * World.map.stepZ, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 10);
        // This first event settles how the monster looks on the ground as it was, which gives the
        // id to compare with.
        World.Send(EventType.CellChange, dozer, 0);
        int whole = dozer.seb.id;
        Assert.True(MapSystem.ChangeMapChip(World.map, xi, yi, Data.mapChipData.First(row => row?.name == "Shallows").id));
        // The monster has not moved, only the ground beneath it has changed, so the event is sent
        // again to have its looks worked out anew.
        World.Send(EventType.CellChange, dozer, 0);
        // In water only the upper half of a Dozer is seen.
        Assert.NotEqual(whole, dozer.seb.id);
    }

    [Fact]
    public void Men_and_women_come_by_ship_and_go_back_to_it()
    {
        const int leaving = 2;
        using var realm = new Realm(0);
        VisitorSystem harbour = World.GetSystem<VisitorSystem>();
        Entity port = World.GetSubSet(ComponentType.Facility).entities.First(VisitorSystem.IsPort);
        harbour.CallShip(port);
        // Only the harbour is updated, 5000 times, which has to be enough for the ship to come and
        // set guests of both genders ashore.
        for (int i = 0; i < 5000; i++) harbour.Update(0);
        Entity[] guests = [.. World.GetSubSet(ComponentType.Visitor).entities];
        // Distinct and Order leave each gender once, in rising order. One missing gender or an
        // unexpected third makes the lists differ.
        Assert.Equal([JobData.Man, JobData.Woman], guests.Select(guest => guest.human.gender).Distinct().Order());
        guests[0].ai.RemoveAllCommands();
        (guests[0].ai.state, guests[0].ai.phase) = (HumanComponent.STATE_RETURN_EXIT, leaving);
        Minds.UpdateVisitorReturnExit(guests[0]);
        // Find gives null if no route was queued. Both coordinates are then null and differ from
        // the gate, so the check fails without an exception.
        int[]? way = guests[0].ai.scripts.Find(command => command[0] == AISystem.SCR_MOVE_ROUTE);
        Vector2D<int> gate = harbour.GetGatePosition(port);
        Assert.Equal((gate.x, gate.y), (way?[AISystem.MoveCommand.X], way?[AISystem.MoveCommand.Z]));
    }

    [Fact]
    public void What_somebody_learns_stands_over_them()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        Stand(person, hall.xi + 3, hall.yi + 3);
        // The number given is the number expected on the map: 37 must be read as "+37" after two
        // steps.
        ExpSystem.Give(person, Param.Luck, 37);
        realm.Run.Step(2);
        Assert.Contains("+37", realm.Read());
        // A picture beside the number says which ability has grown.
        Assert.Equal(1, realm.CountOnMap(Realm.State.resGame, ResGame.ParameterIcons, Param.Luck));
    }

    /// <summary>A number, a picture or a word rises over the place, and is gone soon.</summary>
    [Fact]
    public void Signs_over_the_map_tell_what_has_happened_there_and_how_much()
    {
        using Realm realm = new Realm(1).Calm();
        Entity person = realm.People[0];
        CellComponent hall = realm.Town.town.townhall.cell;
        Stand(person, hall.xi + 4, hall.yi + 4);
        realm.LookAt(hall.xi + 4, hall.yi + 4);
        Realm.State.save.ints![AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES] = 1000;
        // Over everybody who hurries there's a sign.
        Assert.True(realm.CountOnMap(Realm.State.resGame, ResGame.SpeedUpIcon) > 0);
        // With the AI off and the speed at 0 the person stays where the map is looking. Otherwise
        // they could walk on, and the signs over them would move or leave the view.
        World.DisableSystem<AISystem>();
        (person.speed.vx, person.speed.vz) = (0, 0);
        Stand(person, hall.xi + 4, hall.yi + 4);
        Parameter luck = person.parameter[Param.Luck];
        // The limit is raised first, so that 157 more levels fit below it. The table takes the
        // expected word from luck.level afterwards, so the level at the start does not matter.
        luck.SetMaxLevel(500);
        luck.AddLevel(157);
        SkillData skill = Data.skillData.First(row => row?.name.Length > 3);
        MapChipData store = WarehouseSystem.GetStores(Param.Wood)[0];
        // In the table below, Value is what the sign tells and Id goes into value2 as the thing it
        // is about. The clock counts in updates: 137 * 60 * UPDATES_PER_SECOND is 137 minutes and
        // reads "137:00".
        int sword = Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON, iconU: >= 0 } && !row.Check(EquipData.FLAG_EMPTY)).id;
        (int Type, int Value, int Id, string Words)[] signs =
        [
            (EffectComponent.TYPE_DAMAGE_NUM, 137, 0, "137"), (EffectComponent.TYPE_RECOVERY_NUM, 137, 0, "137"),
            (EffectComponent.TYPE_JUMP_NUM, 137, 0, "137"),
            (EffectComponent.TYPE_TIME, 137 * 60 * Define.UPDATES_PER_SECOND, 0, "137:00"), (EffectComponent.TYPE_COLLECT_STAMINA, 137, 0, "137"),
            (EffectComponent.TYPE_GET_POINT, 137, 0, "137"), (EffectComponent.TYPE_GET_EQUIP, 137, sword, "137"),
            (EffectComponent.TYPE_GET_ITEM, 137, 1, "137"),
            (EffectComponent.TYPE_GET_SKILL, 137, 1, "137"), (EffectComponent.TYPE_GET_COLLECTION, 137, 1, "137"),
            (EffectComponent.TYPE_GET_FURNITURE, 137, store.id, "137"), (EffectComponent.TYPE_LEVEL_UP, Param.Luck, 0, luck.level.ToString()),
            (EffectComponent.TYPE_SKILL_BALLOON, skill.id, 0, skill.name + "!"), (EffectComponent.TYPE_WAREHOUSE_BALLOON, store.id, 0, Language.LT("上限")),
        ];
        FukidashiSystem.Say(person, BalloonFlags.Sleep);
        realm.Run.Step(3);
        // What somebody says is read over them.
        Assert.Contains(realm.Read(), text => Data.balloonData.Any(row => row?.text == text && row.CheckFlag(BalloonFlags.Sleep)));
        // A bare 137 gives the names of the digits and of whatever else is on the map. The signs
        // checked for a picture show 137 too, so one that draws nothing outside this set has only
        // its number.
        HashSet<string> digits = Show((EffectComponent.TYPE_NUMBER, 137, 0, "")).Pictures;
        // What people get, lose and learn rises over them, with its number or its name.
        Assert.Equal("", string.Join(", ", signs.Where(sign => !Show(sign).Texts.Contains(sign.Words)).Select(Name)));
        // What people get is shown over them with its picture, and not only with a number.
        Assert.Equal("", string.Join(", ", signs.Where(sign => (sign.Id > 0 || sign.Type == EffectComponent.TYPE_GET_POINT)
            && Show(sign).Pictures.IsSubsetOf(digits)).Select(Name)));
        World.CreateEffect(person.position.x, 20, person.position.z, EffectComponent.TYPE_LEVEL_UP, Param.Luck, AppData.RSRES_GAME, ResGame.LevelUpBanner,
            maxFrame: 60, parent: person);
        // The same banner is measured twice, with its person four and then six cells from the
        // hall. Its left edge must move by more than one cell, which a sign fixed to the ground
        // would not do.
        float[] places = [.. new[] { 4, 6 }.Select(distance =>
        {
            Stand(person, hall.xi + distance, hall.yi + 4);
            // Single also demands that no earlier sign with this icon is left, which holds because
            // Show destroys its effects.
            return Assert.Single(realm.FindOnMap(Realm.State.resGame, ResGame.ParameterIcons, Param.Luck)).Place.left;
        })];
        // The sign of a new level goes along with who has reached it.
        Assert.True(places[1] > places[0] + World.map.stepX, string.Join(' ', places));

        // Turns the number of a type back into its constant's name, so a failure lists readable
        // names. TYPE_ fields have to be constants, as GetRawConstantValue throws for others.
        static string Name((int Type, int Value, int Id, string Words) sign) => typeof(EffectComponent).GetFields()
            .First(field => field.Name.StartsWith("TYPE_") && field.GetRawConstantValue() is int type && type == sign.Type).Name;

        (List<string> Texts, HashSet<string> Pictures) Show((int Type, int Value, int Id, string Words) sign)
        {
            Entity effect = World.CreateEffect(person.position.x, 20, person.position.z, sign.Type, sign.Value, AppData.RSRES_COM, ResCom.DigitsStandard,
                maxFrame: 60, parent: person, value2: sign.Id);
            realm.Run.Step(6);
            (List<string> Texts, HashSet<string> Pictures) shown = (realm.Read(), [.. realm.ReadMap().Select(drawn => drawn.Name)]);
            // The sign would last 60 frames but only six steps have run. Texts and pictures are
            // already copied into collections, so it can go now and does not show up in the next
            // reading.
            effect.Destroy();
            return shown;
        }
    }

    [Fact]
    public void A_bar_fills_with_what_it_tells()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        int[] widths = [.. new[] { 10, 50, 100 }.Select(rate =>
        {
            // Multiplying before dividing keeps the whole-number result close: rate / 100 alone
            // would be 0 for 10 and 50.
            Param.SetValue(person, Param.HP, Param.GetMaxValue(person, Param.HP) * rate / 100, force: false);
            return World.CreateGauge(person, GaugeComponent.TYPE_RECOVERY, 0, 1, 1, ResGauge.Images.BarRecovery, maxFrame: -1,
                GaugeComponent.FLAG_PARAMETER | GaugeComponent.FLAG_LINKAGE, option: Param.HP, option2: 0).image.texWList![1];
        })];
        // Holds only if each bar is wider than the one before. Widths of 3, 3 and 9 would shrink
        // to two values and differ from the three measured.
        Assert.Equal(widths.Distinct().Order(), widths);

        // On somebody's card the number of their health turns red when it's low.
        realm.Open(SubForm.CreateResidentProfile(person, SubForm.RESIDENT_CTRL_NORMAL));
        // The last round above left health at 100 percent, so nothing on the card may be red yet.
        Assert.Empty(realm.ReadRed());
        Param.SetValue(person, Param.HP, 1, force: false);
        // The card stays open while health drops, so the number must follow by itself. Exactly one
        // red text is allowed.
        Assert.Equal(["1"], realm.ReadRed());
    }

    [Fact]
    public void Not_all_speak_at_once()
    {
        using var realm = new Realm(6);
        realm.Live(() => !CameraScrollSystem.duringCamera);
        // Without the AI nobody walks away from the places given below, on which the number of
        // balloons depends.
        World.DisableSystem<AISystem>();
        Realm.State.frmGame.LookAtTown(realm.Town);
        // Of six people who speak at once three get a balloon, as nobody would read more. Where all six stand at one place, only one balloon has room.
        Assert.Equal([3, 1], new[] { 40, 0 }.Select(distance =>
        {
            // With a distance of 40 the six stand on a diagonal, from 60 - 120 = -60 to 60 + 80 =
            // 140 beside the hall. With 0 they share one point.
            for (int i = 0; i < 6; i++)
            {
                Entity person = realm.People[i];
                (person.position.x, person.position.z) = (realm.Town.town.townhall.position.x + 60 + distance * (i - 3),
                    realm.Town.town.townhall.position.z - 20 + distance * (i - 3));
                person.Show();
                FukidashiSystem.Say(person, BalloonFlags.WakeUp);
            }
            realm.Live(3);
            int seen = World.GetSystem<FukidashiSystem>().CountInView;
            // The count is taken before this, so the extra time does not change it and only
            // separates the two rounds.
            realm.Live(100);
            return seen;
        }));
        // Both words are said with no update between them, so the single update below has to
        // settle on the later one.
        foreach (BalloonFlags words in new[] { BalloonFlags.WakeUp, BalloonFlags.Sleep }) FukidashiSystem.Say(realm.People[0], words);
        World.GetSystem<FukidashiSystem>().Update(0);
        // Whoever says something else has only one balloon, with the last words.
        Assert.Equal((false, true), (Says(realm.People[0], BalloonFlags.WakeUp), Says(realm.People[0], BalloonFlags.Sleep)));
    }

    [Fact]
    public void Newcomers_greet_the_town_each_in_their_own_way()
    {
        using var realm = new Realm(1);
        // Both newcomers have the same job, so the job cannot be what makes their greetings
        // differ.
        string[] greetings = [.. Enumerable.Range(0, 2).Select(_ =>
        {
            Entity newcomer = World.CreateHuman(0, 0, 0, Direction.UP, realm.People[0].human.jobId, 0, townEntity: realm.Town);
            TownSystem.AttachResident(World, realm.Town, newcomer);
            Realm.State.PopAllSubForms();
            realm.Open(SubForm.CreateEventNewResident(newcomer, SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL));
            // What the scene shows at once is noted first. After twenty more steps Except takes it
            // away, and what is left is what the newcomer has said since.
            List<string> news = realm.Read();
            realm.Run.Step(20);
            return string.Join(' ', realm.Read().Except(news));
        })];
        // Without this check a newcomer who says nothing would still count as different from one
        // who speaks.
        Assert.DoesNotContain("", greetings);
        Assert.NotEqual(greetings[0], greetings[1]);
    }

    [Fact]
    public void Scenes_show_whom_they_are_about()
    {
        using var realm = new Realm(4);
        Couple couple = world.LandTests.MarryFirstTwo(realm).Couple;
        (Entity[] two, Entity third) = ([realm.People[0], realm.People[1]], realm.People[2]);
        FamilySystem families = World.GetSystem<FamilySystem>();
        Family family = families.SearchFamilyOfResident(two[0])!;
        CoupleSystem.IncreaseFriendlyValue(couple, 5000);
        // The birth must come before the table of scenes, which reads the family's first child
        // while it is being built.
        families.GiveBirth(family);
        (SubForm Scene, Entity[] People)[] scenes =
        [
            (SubForm.CreateMarriage(couple), two), (SubForm.CreateHumanBorn(family, family.Children![0]!), two),
            (SubForm.CreateDateResult(new Date(couple.Id, Date.RESULT_NORMAL, 17, 8, 0)), two),
            (SubForm.CreateEventNewResident(third, SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL), [third]),
            (SubForm.CreatePotentialUp(third, third.human.jobId, third.human.gender), [third]), (SubForm.CreateEndOfLife(third), [third]),
            (SubForm.CreateFacilityInfo(realm.Town.town.townhall), [.. realm.People, RealmSystem.GetKing(World)!]),
        ];
        // Yields one line for each person whose head is missing, with scene and job, so a failure
        // names all gaps at once. Scenes are closed before the next opens, so no head is counted
        // from the one before.
        Assert.Empty(scenes.SelectMany(scene =>
        {
            Realm.State.PopAllSubForms();
            realm.Open(scene.Scene);
            List<string> pictures = realm.ReadPictures();
            return scene.People.Where(person => !pictures.Contains(Realm.GetHead(person))).Select(person => $"{scene.Scene}: {person.human.jobName}");
        }));

        // Who leaves for a date is seen once more than in the list.
        Realm.State.PopAllSubForms();
        realm.Open(SubForm.CreateDateSpot());
        // Stored in an array now, before the key is pressed. Left as a query it would only be
        // counted later, in the comparison, and both sides would be the same.
        int[] before = [.. two.Select(Count)];
        realm.Press(Canvas.KEY_SELECT);
        Assert.IsType<MessageBelt>(Realm.Top);
        Assert.Equal(before.Select(count => count + 1), two.Select(Count));

        int Count(Entity person) => realm.ReadPictures().Count(name => name == Realm.GetHead(person));
    }

    [Fact]
    public void Lists_and_scenes_show_how_close_a_couple_is_their_baby_and_what_new_lives_cost()
    {
        using var realm = new Realm(4);
        Couple couple = world.LandTests.MarryFirstTwo(realm).Couple;
        // The list shows a tenth of the value, so 1730 must be read as 173.
        couple.FriendlyValue = 1730;
        Show(SubForm.CreateDateSpot());
        // A list of couples tells how close they are.
        Assert.Contains("173", realm.Read());
        float most = MeasureHeart();
        // The list is still open and is not built again, so the heart must follow the couple's
        // value.
        couple.FriendlyValue = 1230;
        // The heart of a couple fills as they come closer.
        Assert.True(MeasureHeart() < most);

        FamilySystem families = World.GetSystem<FamilySystem>();
        CoupleSystem.IncreaseFriendlyValue(couple, 5000);
        families.GiveBirth(families.SearchFamilyOfResident(realm.People[0])!);
        // Nobody opens the scene of the birth here: within five steps it has to come to the top by
        // itself.
        realm.Run.Step(5);
        Assert.IsType<HumanBorn>(Realm.Top);
        Assert.Equal(1, realm.CountSigns(ResCom.Baby, frame: -1));
        Show(SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null));
        Assert.Equal(1, realm.CountSigns(ResCom.Baby, frame: -1));

        Entity fallen = realm.People[2];
        Show(SubForm.CreateRevival(fallen, realm.People[3]));
        Assert.Equal(1, realm.CountSigns(ResCom.Coffin));
        Assert.Contains(fallen.human.job.CalcRevivalCost().ToString(), realm.Read());

        // Adds up the heights of all drawn pieces of the heart image, so the fuller heart gives
        // the larger sum.
        float MeasureHeart()
        {
            string heart = Realm.State.resCom.GetImage(ResCom.FriendshipMeter, 0, 0)!.GetName()!;
            return realm.ReadFigures().Where(drawn => drawn.Name == heart).Sum(drawn => drawn.Place.bottom - drawn.Place.top);
        }

        void Show(SubForm menu)
        {
            // Whatever is still open is closed first, so what is read afterwards belongs to the
            // new menu.
            Realm.State.PopAllSubForms();
            realm.Open(menu);
        }
    }

    [Fact]
    public void Stars_turn_over_who_has_fallen()
    {
        using var realm = new Realm(1);
        Entity fallen = realm.People[0];
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        Minds.UpdateDown(fallen);
        // Who has fallen lies there.
        Assert.Equal(AnimationSet.BEHAVIOR_DOWN, AnimationSet.GetBehaviorBySebId(AnimationSet.TYPE_HUMAN, fallen.seb.id, 0));
        // Stars circle above who has fallen.
        Assert.True(HasStars());
        // A clock tells how long there's time to help who has fallen.
        Assert.True(HasClock());
        // Changing the state must clear stars and clock on its own, as no update runs before the
        // checks.
        AISystem.ChangeState(fallen, HumanComponent.STATE_WANDER, 0);
        // The stars go when somebody is up again.
        Assert.False(HasStars());
        // The clock over somebody who has fallen vanishes when they're up again.
        Assert.False(HasClock());

        // Falls a second time to reach the other end: nobody helps, and the time runs out.
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        Minds.UpdateDown(fallen);
        Live(() => fallen.ai.phase != AISystem.DownStep.Lying);
        // The stars go once nobody can help any more.
        Assert.False(HasStars());
        // The clock over somebody who has fallen vanishes once nobody can help them any more.
        Assert.False(HasClock());
        // Skips the way home by setting the step directly. One update must then hide the person,
        // and further ones must bring them back into view.
        fallen.ai.phase = AISystem.DownStep.Landed;
        Minds.UpdateDown(fallen);
        // At home who has fallen is out of sight until they're better.
        Assert.True(fallen.hasInvisible);
        Live(() => !fallen.hasInvisible);

        // Asks before each update, so it does nothing if the condition already holds. After 50,000
        // updates it gives up, and the check behind the loop makes that a failure with the
        // person's state instead of an endless run.
        void Live(Func<bool> until)
        {
            for (int i = 0; i < 50_000 && !until(); i++) Minds.UpdateDown(fallen);
            Assert.True(until(), Tell(fallen));
        }

        // Looks for a clock anywhere in the world, which is enough because only one person lives
        // in this realm.
        static bool HasClock() => World.GetSubSet(ComponentType.Effect).entities.Any(e => !e.isDestroyed && e.effect.type == EffectComponent.TYPE_TIME);

        // The seb is read only after hasSeb is known, as not each effect needs to have one.
        static bool HasStars() => World.GetSubSet(ComponentType.Effect).entities.Any(e =>
            e is { isDestroyed: false, hasSeb: true } && e.seb.id == EffectIds.SebIds[EffectIds.PIYOPIYO] && e.effect.type == EffectComponent.TYPE_NORMAL);
    }
}
