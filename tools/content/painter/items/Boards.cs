/*
 * Lays the painted icons out on two overview boards, All from the tables of things and Sheets from
 * the finished sheets.
 */
namespace painter.items;

static class Boards
{
    /// <summary>All food, tools, clothes, finds and curios in the sizes in which the game shows them.</summary>
    public static Canvas All()
    {
        (Thing[] Things, int Size)[] rows =
            [(Things.Food, 16), (Things.Tools, 16), (Things.Wear, 16), (Things.Food, 32), (Things.Tools, 32), (Things.Finds, 32), (Things.Curios, 40)];
        var board = new Canvas(420, 640).Fill((_, _) => Hue.Cream[4]);
        int x = 2, y = 2;
        foreach (var (things, size) in rows)
        {
            // Painting runs in parallel but ends with ToArray, so the shared board is drawn on by
            // one thread, in the tables' order.
            var art = things.AsParallel().AsOrdered().Select(t => t.Draw(size, size)).ToArray();
            foreach (var picture in art)
            {
                // At size 40 ten pictures fit: the tenth starts at 380 and ends exactly at 420.
                if (x + size > board.W) (x, y) = (2, y + size + 2);
                board.Draw(picture, x, y);
                x += size + 2;
            }
            (x, y) = (2, y + size + 6);
        }
        return board;
    }

    /// <summary>Most sheets of icons in one picture, below one another.</summary>
    public static Canvas Sheets()
    {
        Canvas[] sheets = [Icons.Items(), Icons.Weapons(), Icons.Shields(), Badges.Skills(), Badges.Trophies(), Badges.Studies(), Badges.Lands(),
            Icons.Chips()];
        // Trim drops the empty rest of a sheet. Heights of 32 and 48 give 88, with the sheets at 2
        // and 38.
        var board = new Canvas(256, sheets.Sum(s => s.Trim().H + 4)).Fill((_, _) => Hue.Cream[4]);
        int y = 2;
        foreach (var sheet in sheets.Select(s => s.Trim()))
        {
            board.Draw(sheet, 2, y);
            y += sheet.H + 4;
        }
        return board;
    }
}
