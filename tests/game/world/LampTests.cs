namespace tests.world;

/// <summary>What street lamps do to the map by night.</summary>
public class LampTests
{
    private static AppData State => Realm.State;

    private static T Get<T>() where T : BaseSystem => Realm.World.GetSystem<T>();

    [Fact]
    public void Lamps_burn_from_the_evening_on_and_light_the_dark()
    {
        using var realm = new Realm(0);
        CellComponent lamp = realm.Build(MapChipData.CATEGORY_TORCH).cell;
        LookAt(lamp);
        foreach ((int hour, int flames, int lights) in new[] { (6, 1, 1), (7, 0, 0), (12, 0, 0), (17, 1, 0), (22, 1, 1) })
        {
            DrawAt(hour);
            // Lamps burn from the evening to the morning, and light up their surroundings only when it's dark.
            Assert.Equal((hour, flames, lights), (hour, Find(ResEffect.TorchFlame).Count, Find(ResEffect.LampLight).Count));
        }

        int alone = GetRed(Find(ResEffect.LampLight)[0]);
        Entity near = realm.Build(MapChipData.CATEGORY_TORCH);
        Assert.True(Math.Abs(near.cell.xi - lamp.xi) + Math.Abs(near.cell.yi - lamp.yi) < 3);
        DrawAt(22);
        // Two lamps beside each other both give light, but each a little less.
        Assert.Equal(2, Find(ResEffect.LampLight).Count);
        Assert.All(Find(ResEffect.LampLight), light => Assert.InRange(GetRed(light), 1, alone - 1));

        State.sysSave.ints![AppData.SYSSAVEI_DRAW_NIGHT] = 1;
        DrawAt(22);
        // Who wants no dark nights sees lamps burn, but no light around them.
        Assert.Equal((2, 0), (Find(ResEffect.TorchFlame).Count, Find(ResEffect.LampLight).Count));

        DestructSystem.DestructChip(Realm.World, near.cell.xi, near.cell.yi, [new(near.cell.xi, near.cell.yi)]);
        DrawAt(22);
        // When a lamp is torn down, its flame is gone, too.
        Assert.Single(Find(ResEffect.TorchFlame));
    }

    /// <summary>Behind it the map would keep the light of the tool.</summary>
    [Fact]
    public void Nothing_opens_by_itself_before_the_night_is_back_behind_a_tool()
    {
        using var realm = new Realm(0);
        // Right after the start nothing opens anyway.
        realm.Live(60);
        State.frmGame.ChangeState(GameForm.STATE_DESTRUCT);
        realm.Run.Step(10);
        // As long as a tool is in hand the map is as bright as by day.
        Assert.True(Get<MapChipColorSystem>().IsToolLit);
        State.save.ints![AppData.SAVEI_ENDING] = 1;
        State.frmGame.ChangeState(GameForm.STATE_MAIN);
        // Once a tool is put away the night darkens the map again, and only then a window opens by itself.
        Assert.True(realm.Run.Await(() => Realm.Top != null));
        Assert.False(Get<MapChipColorSystem>().IsToolLit);
    }

    [Fact]
    public void What_stands_near_a_lamp_is_brighter_by_night()
    {
        using var realm = new Realm(0);
        Entity sign = realm.Build(MapChipData.CATEGORY_SIGNBOARD);
        LookAt(sign.cell);
        DrawAt(22);
        int dark = sign.color.r;
        Entity lamp = realm.Build(MapChipData.CATEGORY_TORCH);
        DrawAt(22);
        Assert.InRange(sign.color.r, dark + 20, 240);
        // The lamp itself is as bright as by day.
        Assert.Equal(255, lamp.color.r);
        DrawAt(12);
        // By day everything is bright.
        Assert.Equal(255, sign.color.r);
    }

    /// <summary>Otherwise it would vanish from the edge of a view that moves.</summary>
    [Fact]
    public void The_light_of_a_lamp_outside_the_view_reaches_into_it()
    {
        using var realm = new Realm(0);
        CellComponent lamp = realm.Build(MapChipData.CATEGORY_TORCH).cell;
        Vector2D<int> place = Coordinate.CellLocationToIsometric(lamp.xi, lamp.yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        (int footX, int footY, GameForm map) = (place.x, place.y, State.frmGame);
        (int halfWidth, int halfHeight) = (map.GetGameWidth() / 2, map.GetGameHeight() / 2);
        foreach ((int x, int y) in new[] { (0, -35), (-75, 0), (halfWidth * 2 + 75, 0) })
            for (int step = 0; step < 24; step++)
            {
                // The lamp is so far from the view's upper left corner, somewhere along that side.
                int aside = x == 0 ? halfWidth + step : x, below = y == 0 ? halfHeight + step : y;
                map.SetCameraPosition(footX - aside, footY - below);
                DrawAt(22);
                Assert.True(Find(ResEffect.LampLight).Count == 1, $"{aside}, {below}");
            }
    }

    private static void LookAt(CellComponent cell)
    {
        Vector2D<int> place = Coordinate.CellLocationToIsometric(cell.xi, cell.yi, Realm.World.map.stepX, Realm.World.map.stepZ);
        State.frmGame.SetCursor(place.x, place.y);
    }

    private static void DrawAt(int hour)
    {
        State.save.ints![AppData.SAVEI_TIME] = hour * 3600;
        State.frmGame.timeZoneColors_ = LightingSystem.GetTimeZoneColors(0);
        State.ClearZSortObjects();
        Get<CellCullingSystem>().LateUpdate();
        Get<MapChipColorSystem>().SetMapChipColors(true);
        Get<RenderSystem>().LateUpdate();
        Get<RenderSystem>().ListStatics();
    }

    private static List<int[]> Find(int effect) => [.. State.zsortObjects_.SelectMany((list, type) => list.Take(State.zsortObjectSizes_[type]))
        .Where(drawn => drawn[AppData.ZSOP_RES] == AppData.RSRES_EFFECT && drawn[AppData.ZSOP_SEB] == effect)];

    private static int GetRed(int[] drawn) => drawn[AppData.ZSOP_COLOR] >> 16 & 255;

    [Fact]
    public void Where_somebody_lives_there_is_light_by_night()
    {
        using var realm = new Realm(1);
        Entity plot = LandTests.BuildHouse(realm, realm.People[0]);
        Entity floor = MapSystem.GetMapChip(Realm.World, plot.land.xi + 1, plot.land.yi + 1, building: true)!;
        LookAt(floor.cell);
        DrawAt(22);
        int lit = floor.color.r;
        plot.land.owner = null;
        DrawAt(22);
        Assert.InRange(floor.color.r, 0, lit - 20);
    }
}
