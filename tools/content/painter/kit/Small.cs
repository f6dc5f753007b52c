namespace painter;

/// <summary>Small pictures of large things.</summary>
public static class Small
{
    /// <summary>Fits a picture into a size, if need be smaller: each dot takes the colour that is nearest to all that lies under it.</summary>
    public static Canvas Fit(this Canvas art, int width, int height)
    {
        art = art.Trim();
        double step = Math.Max((double)art.W / width, (double)art.H / height);
        if (step <= 1) return art;
        int w = Math.Max(1, (int)Math.Round(art.W / step)), h = Math.Max(1, (int)Math.Round(art.H / step));
        return new Canvas(w, h).Fill((x, y) =>
        {
            var near = new List<Ink>();
            int all = 0;
            for (int j = (int)(y * step); j < Math.Min(art.H, (y + 1) * step); j++)
                for (int i = (int)(x * step); i < Math.Min(art.W, (x + 1) * step); i++, all++)
                    if (!art[i, j].None) near.Add(art[i, j]);
            return near.Count * 2 < all ? default : near.MinBy(c => near.Sum(other => Far(c.Rgb, other.Rgb)));
        });
    }

    static double Far(uint a, uint b)
    {
        double sum = 0;
        for (int shift = 0; shift < 24; shift += 8) sum += Math.Pow((int)(a >> shift & 255) - (int)(b >> shift & 255), 2);
        return Math.Sqrt(sum);
    }

    /// <summary>Puts a picture into the middle of an empty cell of the given size.</summary>
    public static Canvas Centred(this Canvas art, int width, int height) => new Canvas(width, height).Draw(art, (width - art.W) / 2, (height - art.H) / 2);
}
