namespace tests.main;

/// <summary>What happens, and is heard, just at its moment.</summary>
public class MomentTests
{
    private static AppData State => AppData.GetInstance();

    private static SoundBase GetSound(int id) => State.resSound_!.sound[id]!;

    /// <summary>Within a few frames.</summary>
    private static bool IsHeard(Realm realm, int effect, Action deed)
    {
        GetSound(effect).Stop();
        deed();
        for (int i = 0; i < 8 && GetSound(effect).GetState() != SoundBase.PLAYING; i++) realm.Run.Step();
        return GetSound(effect).GetState() == SoundBase.PLAYING;
    }

    [Fact]
    public void Birds_sing_when_the_sun_rises()
    {
        using var realm = new Realm(0);
        realm.Calm();
        Assert.False(SingAt(12));
        Assert.True(SingAt(6), "No bird sings.");

        bool SingAt(int hour) => IsHeard(realm, Sounds.SeBirdOh, () =>
        {
            State.save.ints![AppData.SAVEI_TIME] = hour * 3600 - 60;
            realm.Live(10);
        });
    }

    [Fact]
    public void Each_morning_is_saved_for_who_wants_many_saves()
    {
        using Realm realm = new Realm(0).Calm();
        foreach (int setting in new[] { 1, 0 })
        {
            State.sysSave.ints![AppData.SYSSAVEI_AUTO_SAVE] = setting;
            State.ResetAutoSaveReservation();
            State.save.ints![AppData.SAVEI_TIME] = 6 * 3600 - 30;
            realm.Run.Step();
            Assert.Equal((setting, setting == 0), (setting, State.IsReservedAutoSave()));
        }
    }

    [Fact]
    public void Raiders_have_a_tune_of_their_own()
    {
        using var realm = new Realm(0);
        realm.Calm();
        Assert.NotEqual(SoundBase.PLAYING, GetSound(Sounds.Battle).GetState());
        CellComponent hall = realm.Town.town.townhall.cell;
        MapComponent map = Realm.World.map;
        Entity raider = Realm.World.CreateEnemyMonster(
            (hall.xi - 14) * map.stepX, 0, (hall.yi - 2) * map.stepZ, Direction.UP, 1, enemybase: null, 1, 1, maxLevel: 1);
        Realm.World.GetSystem<EnemyBaseSystem>().Attack(raider);
        Realm.World.DisableSystem<AISystem>();
        Realm.World.Send(EventType.TownAttack, realm.Town);
        Assert.True(realm.Live(() => GetSound(Sounds.Battle).GetState() == SoundBase.PLAYING, 60), "The music knows of no raid.");
    }

    [Fact]
    public void Effects_belong_to_what_is_seen()
    {
        using var realm = new Realm(1);
        Entity person = realm.People[0];
        Realm.World.DisableSystem<AISystem>();
        Pos feet = AppData.ToScreenPos(person, offsetsByCamera: false);
        State.frmGame.SetCursor(feet.x, feet.y);
        Assert.True(IsHeard(realm, Sounds.SeHeal, () => State.PlaySe(Sounds.SeHeal, person)));
        State.frmGame.SetCameraPosition(0, 0);
        Assert.False(IsHeard(realm, Sounds.SeLvup, () => State.PlaySe(Sounds.SeLvup, person)), "Somebody far away is heard.");
    }

    [Fact]
    public void Presents_and_a_new_realm_are_heard_and_so_is_another_loudness()
    {
        using var realm = new Realm(0);
        Assert.True(IsHeard(realm, Sounds.SeGift, () => State.Push(SubForm.CreateGetEvent(GetEventType.valuable, 1, 1, 1))), "a curio");
        State.PopAllSubForms();
        SubForm menu = realm.Open(new Settings());
        Assert.True(IsHeard(realm, Sounds.SeKiran1, () => menu.SetTouchValue(GameView.VALUE_SE_VOLUME, 4)), "the effects' loudness");
        State.PopAllSubForms();
        GetSound(Sounds.SeNews).Stop();
        realm.Open(new StartRealm());
        Assert.True(realm.Run.Await(() => GetSound(Sounds.SeNews).GetState() == SoundBase.PLAYING, 100, seconds: 0), "a new realm");
    }
}
