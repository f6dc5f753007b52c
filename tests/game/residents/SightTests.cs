using static tests.residents.Life;

namespace tests.residents;

/// <summary>What players see and hear of people who go about their day.</summary>
public class SightTests
{
    private static World World => Realm.World;

    /// <summary>Their balloons tell what goes on.</summary>
    [Fact]
    public void People_say_what_they_are_at()
    {
        const int arrived = 2, inMine = 3, onWatch = 1;
        using var realm = new Realm(1);
        Entity person = realm.People[0], ground = realm.Build(MapChipData.CATEGORY_TRAINING);
        TownSystem.AttachStaff(realm.Build(MapChipData.CATEGORY_MINE), person, 0);
        ground.facility.AssignStaff(person);
        (person.ai.bl[BKL.USE_FURNITURE_ENTITY_ID], person.ai.bl[BKL.USE_FACILITY_ENTITY_ID]) = (ground.id, ground.id);
        (BalloonFlags Words, int State, int Step)[] turns =
        [
            (BalloonFlags.ConstructionStart, HumanComponent.STATE_CONSTRUCT, arrived), (BalloonFlags.Mining, HumanComponent.STATE_MINING, inMine),
            (BalloonFlags.Training, HumanComponent.STATE_USE_FURNITURE, arrived),
            (BalloonFlags.UseFurniture, HumanComponent.STATE_USE_OUTDOOR_FACILITY, arrived),
        ];
        Assert.Equal("", string.Join(", ", turns.Where(turn => !Speaks(turn.Words, () =>
        {
            person.ai.RemoveAllCommands();
            (person.ai.state, person.ai.phase, person.ai.loopCounter) = (turn.State, turn.Step, 0);
            Minds.UpdateStateResident(person);
        })).Select(turn => turn.Words)));

        // So does who finds a place taken, who works in a field, who strolls and who keeps watch.
        ground.facility.UnassignAllStaffs();
        ground.facility.AssignStaff(realm.Town);
        (person.ai.state, person.ai.phase) = (HumanComponent.STATE_USE_OUTDOOR_FACILITY, arrived);
        Minds.UpdateStateResident(person);
        Assert.True(Says(person, BalloonFlags.SomeoneUsing));

        Entity field = realm.Build("Bread Field");
        for (int i = 0; i < 50; i++) World.GetSystem<GrowSystem>().Update(0);
        field.parameter[Param.Vitality].Set(1_000_000, 1_000_000, force: true);
        Stand(person, field.cell.xi, field.cell.yi);
        person.human.FlagOn(HumanComponent.FLAG_FARMING);
        person.ai.RemoveAllCommands();
        person.ai.AddCommandGather(leveling: true);
        Assert.True(Speaks(BalloonFlags.Farming, () =>
        {
            person.ai.loopCounter = 0;
            AISystem.Script(person);
        }));

        Stand(person, realm.Town.town.xi + 1, realm.Town.town.yi + 1);
        Assert.True(Speaks(BalloonFlags.Wandering, () =>
        {
            person.ai.RemoveAllCommands();
            AISystem.ChangeState(person, HumanComponent.STATE_WANDER, 0);
            Minds.UpdateWander(person);
        }));

        SetHour(22);
        person.ai.RemoveAllCommands();
        person.human.staffId = realm.Build(MapChipData.CATEGORY_TOWER).id;
        person.human.FlagOn(HumanComponent.FLAG_LOOKOUT);
        Assert.True(Speaks(BalloonFlags.Lookout, () =>
        {
            person.ai.RemoveAllCommands();
            (person.ai.state, person.ai.phase) = (HumanComponent.STATE_LOOKOUT, onWatch);
            Minds.Update(0);
        }), Tell(person));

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
        const int nothing = -2;
        using var realm = new Realm(1);
        Entity sleeper = realm.People[0], bed = realm.Build(MapChipData.CATEGORY_BED, type: MapChipData.TYPE_FURNITURE);
        Stand(sleeper, bed.cell.xi + (hasBed ? 0 : 3), bed.cell.yi);
        AISystem.ChangeState(sleeper, HumanComponent.STATE_SLEEP, 0);
        Minds.UpdateSleep(sleeper);
        Assert.True(Says(sleeper, BalloonFlags.Sleep));
        Assert.Equal(1, CountMarks());
        // In a bed they lie below its blanket.
        Assert.Equal(hasBed ? bed.mapChip.data.img : nothing, sleeper.human.imgIds[HumanComponent.IMG_FURNITURE]);
        AISystem.ChangeState(sleeper, HumanComponent.STATE_WANDER, 0);
        Assert.Equal((0, nothing), (CountMarks(), sleeper.human.imgIds[HumanComponent.IMG_FURNITURE]));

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
        for (int i = 0; i < 15; i++) AISystem.Script(person);
        EquipData? tool = Data.equipData.FirstOrDefault(row => row?.img == person.human.imgIds[HumanComponent.IMG_WEAPON]);
        Assert.Equal(EquipData.TYPE_TOOL, tool?.type);
        Assert.Contains(World.GetSubSet(ComponentType.Effect).entities, e => e.effect.type == EffectComponent.TYPE_JUMP_NUM);
    }

    [Fact]
    public void Stars_turn_over_who_has_fallen()
    {
        using var realm = new Realm(1);
        Entity fallen = realm.People[0];
        AISystem.ChangeState(fallen, HumanComponent.STATE_DOWN, AISystem.DownStep.Fall);
        Minds.UpdateDown(fallen);
        Assert.True(HasStars());
        AISystem.ChangeState(fallen, HumanComponent.STATE_WANDER, 0);
        Assert.False(HasStars());

        static bool HasStars() => World.GetSubSet(ComponentType.Effect).entities.Any(e =>
            e is { isDestroyed: false, hasSeb: true } && e.seb.id == EffectIds.SebIds[EffectIds.PIYOPIYO] && e.effect.type == EffectComponent.TYPE_NORMAL);
    }
}
