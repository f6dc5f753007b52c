namespace lumet.tarn.util;

// Both sorts are ascending. A caller who wants to keep other lists in step can exchange the elements itself. A length of −1 means up to the end.
public static partial class ArrayUtil
{
    /// <summary>Only the sign counts: negative when x comes before y.</summary>
    public delegate long CompareMethod<in T>(T x, T y);

    public delegate bool EqualsMethod<in TVal, in TKey>(TVal x, TKey y);

    /// <summary>Exchanges the elements at two indices.</summary>
    public delegate void ChangeMethod(int x, int y);

    /// <summary>Ranges that wait for the quick sort; kept, so that sorting allocates nothing.</summary>
    [ThreadStatic]
    private static Stack<(int Low, int High)>? quickBuffer_;

    private static class Natural<T>
    {
        public static readonly CompareMethod<T> Text = (x, y) => string.Compare(x as string, y as string, StringComparison.CurrentCulture);
        public static readonly CompareMethod<T> Order = (x, y) => Comparer<T>.Default.Compare(x, y);
    }

    private static CompareMethod<T> GetCompareMethod<T>(IList<T> ary)
    {
        if (typeof(T) == typeof(string)) return Natural<T>.Text;
        return ary.Count > 0 && ary[0] is IComparable or IComparable<T>
            ? Natural<T>.Order
            : throw new ArgumentException("比較メソッドを指定してください。");
    }

    private static void Exchange<T>(IList<T> ary, int x, int y, ChangeMethod? change)
    {
        if (change != null) change(x, y);
        else (ary[x], ary[y]) = (ary[y], ary[x]);
    }

    /// <summary>Elements that are equal keep their order. For short lists: it always compares each pair.</summary>
    public static void Sort<T>(IList<T>? ary, CompareMethod<T>? compare = null, ChangeMethod? change = null) => Sort(ary, 0, length: -1, compare, change);

    public static void Sort<T>(IList<T>? ary, int index, int length, CompareMethod<T>? compare = null, ChangeMethod? change = null)
    {
        if (ary == null) return;
        if (length == -1) length = ary.Count - index;
        if (length <= 0) return;
        compare ??= GetCompareMethod(ary);
        int last = index + length - 1;
        for (int i = index; i < last; i++)
            for (int j = last; j > i; j--)
                if (compare(ary[j - 1], ary[j]) > 0) Exchange(ary, j - 1, j, change);
    }

    public static void QuickSort<T>(IList<T>? ary, CompareMethod<T>? compare = null, ChangeMethod? change = null) =>
        QuickSort(ary, 0, length: -1, compare, change);

    public static void QuickSort<T>(IList<T>? ary, int index, int length, CompareMethod<T>? compare = null, ChangeMethod? change = null)
    {
        if (ary == null) return;
        if (length == -1) length = ary.Count - index;
        if (length <= 0) return;
        compare ??= GetCompareMethod(ary);
        Stack<(int Low, int High)> ranges = quickBuffer_ ??= new();
        // What lies in the stack already belongs to another sort, whose callback has called this one.
        int waiting = ranges.Count;
        ranges.Push((index, index + length - 1));
        try
        {
            while (ranges.Count > waiting)
            {
                (int low, int high) = ranges.Pop();
                int middle = Partition(ary, low, high, compare, change);
                if (middle <= low || middle > high) continue;
                ranges.Push((middle, high));
                ranges.Push((low, middle - 1));
            }
        }
        finally
        {
            while (ranges.Count > waiting) ranges.Pop();
        }
    }

    /// <summary>Where the part with the larger elements begins; −1 when all are equal.</summary>
    private static int Partition<T>(IList<T> ary, int low, int high, CompareMethod<T> compare, ChangeMethod? change)
    {
        int other = low + 1;
        while (other <= high && compare(ary[low], ary[other]) == 0) other++;
        if (other > high) return -1;
        T pivot = compare(ary[low], ary[other]) < 0 ? ary[other] : ary[low];
        int l = low, r = high;
        while (l <= r)
        {
            while (l <= high && compare(ary[l], pivot) < 0) l++;
            while (r >= low && compare(ary[r], pivot) >= 0) r--;
            if (l > r) break;
            Exchange(ary, l++, r--, change);
        }
        return l;
    }

    /// <summary>The first index whose element compares equal to the key, or −1.</summary>
    public static int Search<T>(IList<T>? ary, T key, CompareMethod<T>? compare = null) => Search(ary, key, 0, length: -1, compare);

    public static int Search<T>(IList<T>? ary, T key, int index, int length, CompareMethod<T>? compare = null)
    {
        if (ary == null) return -1;
        if (length == -1) length = ary.Count - index;
        if (length <= 0) return -1;
        compare ??= GetCompareMethod(ary);
        for (int i = index; i < index + length; i++)
            if (compare(ary[i], key) == 0) return i;
        return -1;
    }

    /// <summary>The first index whose element matches the key, or −1.</summary>
    public static int Search<TAry, TKey>(IList<TAry>? ary, TKey key, EqualsMethod<TAry, TKey> equals) => Search(ary, key, 0, length: -1, equals);

    public static int Search<TAry, TKey>(IList<TAry>? ary, TKey key, int index, int length, EqualsMethod<TAry, TKey> equals)
    {
        if (ary == null) return -1;
        if (length == -1) length = ary.Count - index;
        for (int i = index; i < index + length; i++)
            if (equals(ary[i], key)) return i;
        return -1;
    }
}
