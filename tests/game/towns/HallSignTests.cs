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
        const int width = 240, height = 400;
        var sign = ChipPlaceSystem.PlaceSign(x, y, width, height);
        Assert.Equal(hasSign, sign != null);
        if (sign is not { } place) return;
        // Free of the bars, and its arrow leads to the hall.
        Assert.InRange(place.X, 20, width - 20);
        Assert.InRange(place.Y, 85, height - 105);
        float distance = MathF.Sqrt((x - place.X) * (x - place.X) + (y - place.Y) * (y - place.Y));
        Assert.Equal(x, place.X + distance * place.ToX, 0.1);
        Assert.Equal(y, place.Y + distance * place.ToY, 0.1);
    }
}
