/*
 * Checks the two signs drawn over the map: the one that points to a hall out of sight, and the
 * name of a building that is pointed out. The first is plain arithmetic in PlaceSign, while the
 * second needs a living realm and listens to the labels as they are drawn.
 */
namespace tests.towns;

public class HallSignTests
{
    [Theory]
    [InlineData(120, 200, false)]
    [InlineData(-5, 200, true)]
    [InlineData(3000, 150, true)]
    [InlineData(120, -4000, true)]
    [InlineData(-900, 900, true)]
    public void A_hall_out_of_sight_has_a_sign_on_the_way_to_it(int x, int y, bool hasSign)
    {
        // In this view (120, 200) is the middle, and -5 lies just beyond the left edge.
        const int width = 240, height = 400;
        var sign = ChipPlaceSystem.PlaceSign(x, y, width, height);
        Assert.Equal(hasSign, sign != null);
        if (sign is not { } place) return;
        // The sign lies clear of the bars at the edges, and its arrow leads to the hall.
        Assert.InRange(place.X, 20, width - 20);
        Assert.InRange(place.Y, 85, height - 105);
        // Going this distance from the sign along its arrow has to end at the hall, which only
        // works if the arrow has length 1 and the right direction.
        float distance = MathF.Sqrt((x - place.X) * (x - place.X) + (y - place.Y) * (y - place.Y));
        Assert.Equal(x, place.X + distance * place.ToX, 0.1);
        Assert.Equal(y, place.Y + distance * place.ToY, 0.1);
    }

    /// <summary>Letters have whole dots, and can't grow with the map as evenly as their sign.</summary>
    [Fact]
    public void A_name_stands_in_the_middle_of_its_sign_however_near_the_map_is()
    {
        using var realm = new Realm(0);
        GrownRealm.ClearFog(Realm.World);
        Entity place = realm.Build(MapChipData.CATEGORY_JOB);
        GameForm map = Realm.State.frmGame;
        realm.Live(() => !CameraScrollSystem.duringCamera);
        List<float> aside = [];
        foreach (int scale in (int[])[90, 110, 160])
        {
            map.SetScale(scale);
            map.SetCursor((int)AppData.TransormIsometricViewX(place.position.x, place.position.z),
                (int)AppData.TransormIsometricViewY(place.position.x, place.position.z));
            realm.Live(30);
            Assert.True(Realm.World.GetSystem<FacilitySystem>().PointOut(place.cell.xi, place.cell.yi));
            // Scale and ratio are both per cent, hence 10000: 100 dots at 90 and 200 make 180
            // pixels.
            float middle = AppData.ToScreenPos(place, offsetsByCamera: true).x * scale * GameView.GetInstance().GetScaleRatio() / 10000f;
            Graphics.LabelDrawn = label =>
            {
                if (label.Text == place.mapChip.data.name) aside.Add((label.Place.left + label.Place.right) / 2 - middle);
            };
            // Only a label drawn at this scale counts, not one from an earlier round.
            int seen = aside.Count;
            bool isNamed = realm.Run.Await(() => aside.Count > seen, frames: 40, seconds: 20);
            // Taken off before the assertion, so that a failure doesn't leave the static hook to
            // other tests.
            Graphics.LabelDrawn = null;
            Assert.True(isNamed, "A building that is pointed out has no sign with its name.");
        }
        Assert.All(aside, dots => Assert.InRange(dots, -3, 3));
    }
}
