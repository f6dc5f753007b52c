/*
 * Compares the order into which AppData.Zsort puts objects with that of Sort, a plain quicksort
 * written out here. Ids are compared rather than depths, since only they show what happened to
 * equal depths. Sort isn't stable, and Zsort has to reproduce even the way it shuffles ties.
 */
using tests.data;

namespace tests.main;

public class DrawListTests
{
    /// <summary>From back to front. Where depths are equal, the plain procedure decides, which the quick one has to follow: maps are made for its
    /// order.</summary>
    [Fact]
    public void Sprites_are_sorted_as_the_plain_procedure_sorts_them()
    {
        AppData state = Tables.StartGame();
        var dice = new System.Random(5);
        // One depth makes all objects equal, while 5000 make ties rare. Taking off a third gives
        // negative depths too: 40 yields -13 to 26.
        foreach (int depths in new[] { 1, 3, 40, 5000 })
        {
            (int Depth, int Id)[] expected = [.. Enumerable.Range(0, 700).Select(id => (dice.Next(depths) - depths / 3, id))];
            state.ClearZSortObjects();
            foreach ((int depth, int id) in expected) state.InsertZSortObject(id, 0, depth, 0, 0, 0, 0);
            state.Zsort();
            Sort(expected, 0, expected.Length - 1);
            Assert.Equal(expected.Select(one => one.Id), state.zsortObjects_[AppData.ZSOP_TYPE_DYNAMIC].Take(700).Select(entry => entry[AppData.ZSOP_ID]));
        }
    }

    private static void Sort((int Depth, int Id)[] all, int first, int last)
    {
        int other = first + 1;
        while (other <= last && all[other].Depth == all[first].Depth) other++;
        if (other > last) return;
        // The larger of two different depths as pivot leaves something on both sides, so the
        // recursion ends. Depths 2, 2, 1, 3 give pivot 2: the first 2 changes places with the 1
        // and so ends up behind the second 2.
        int pivot = Math.Max(all[first].Depth, all[other].Depth), left = first, right = last;
        while (true)
        {
            while (left <= last && all[left].Depth < pivot) left++;
            while (right >= first && all[right].Depth >= pivot) right--;
            if (left > right) break;
            (all[left], all[right]) = (all[right], all[left]);
        }
        Sort(all, first, left - 1);
        Sort(all, left, last);
    }
}
