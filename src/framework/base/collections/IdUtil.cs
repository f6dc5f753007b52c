namespace lumet.tarn.util;

public static class IdUtil
{
    /// <summary>The smallest id from 0 that no element has.</summary>
    public static int SearchUnusedId<T>(IEnumerable<T> elements, Func<T, int> getId)
    {
        var used = new HashSet<int>();
        foreach (T element in elements) used.Add(getId(element));
        int id = 0;
        while (used.Contains(id)) id++;
        return id;
    }
}
