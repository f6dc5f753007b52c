/*
 * Keeps a growing grid of cells, each with a list of the objects whose rectangles touch it. Add
 * turns a rectangle into a range of cells, expands the grid and enters the object there; Update
 * and Remove find the old cells through the object's BspKey. GetRange gathers the objects from the
 * cells under a rectangle, so it can return some that don't touch the rectangle itself. Queries
 * share buffers and the check_ flags, so two must not run at the same time.
 */
using System.Drawing;

namespace lfw.bsp;

/// <summary>
/// Finds objects by place: the plane is cut into cells, and each cell lists the objects that touch it. More cells are
/// added in every direction where objects need them.
/// </summary>
public sealed class BspMap<T> where T : class, IBspObject
{
    private readonly int bspWidth_, bspHeight_;
    private readonly List<T> list_ = [];
    private readonly T[]?[] small_ = new T[10][];
    /// <summary>
    /// Indexed by row, then column. Cell (x, y) lies at [y + offsetY_, x + offsetX_], which gives
    /// negative cells a valid index.
    /// </summary>
    private List<BspContents>[,] nodes_ = { { new() } };
    private int offsetX_, offsetY_;
    private BspContents[] bspList_ = new BspContents[10];
    private T[] bspResult_ = new T[10];

    public BspMap(int bspWidth, int bspHeight) => (bspWidth_, bspHeight_) = (bspWidth, bspHeight);

    public int Count => list_.Count;

    public T this[int index] => list_[index];

    public void Add(T obj)
    {
        // An object without a rectangle gets no key and no cell. Update can add it later.
        if (!obj.GetBspRect(out RectangleF rect)) return;
        BspRange range = GetBspPoints(rect);
        Expand(range);
        var contents = new BspContents(obj, range);
        obj.SetBspKey(new BspKey(contents));
        Enter(contents, range, null);
        list_.Add(obj);
    }

    public void Remove(T obj)
    {
        if (obj.GetBspKey() is not { } key) return;
        Leave(key.contents_, key.contents_.range_, null);
        list_.Remove(obj);
    }

    /// <summary>Call it when the object has moved.</summary>
    public void Update(T obj)
    {
        if (obj.GetBspKey() is not { } key)
        {
            Add(obj);
            return;
        }
        if (!obj.GetBspRect(out RectangleF rect)) return;
        BspRange old = key.contents_.range_, range = GetBspPoints(rect);
        if (range == old) return;
        // Must come before Enter, which indexes the grid without checking bounds.
        Expand(range);
        // Cells in both ranges stay untouched: going from columns 0–1 to 1–2 leaves 0 and enters
        // 2.
        Leave(key.contents_, old, range);
        Enter(key.contents_, range, old);
        // Has to match the cells just entered, because the next Update or Remove clears the cells
        // named here.
        key.contents_.range_ = range;
    }

    private void Enter(BspContents contents, BspRange range, BspRange? except)
    {
        for (int y = range.Y1; y <= range.Y2; y++)
            for (int x = range.X1; x <= range.X2; x++)
                if (except?.Contains(x, y) != true) nodes_[y + offsetY_, x + offsetX_].Add(contents);
    }

    private void Leave(BspContents contents, BspRange range, BspRange? except)
    {
        for (int y = range.Y1; y <= range.Y2; y++)
            for (int x = range.X1; x <= range.X2; x++)
                if (except?.Contains(x, y) != true) nodes_[y + offsetY_, x + offsetX_].Remove(contents);
    }

    /// <summary>The objects in the cells under the rectangle, each once. The next query overwrites the list.</summary>
    public int GetRange(float x, float y, float width, float height, out T[] list)
    {
        BspRange range = GetBspPoints(new RectangleF(x, y, width, height));
        int count = 0;
        // Cells outside the grid hold nothing, so the loops are cut to its bounds and a query
        // never makes it grow.
        for (int r = Math.Max(0, range.Y1 + offsetY_); r <= range.Y2 + offsetY_ && r < nodes_.GetLength(0); r++)
            for (int c = Math.Max(0, range.X1 + offsetX_); c <= range.X2 + offsetX_ && c < nodes_.GetLength(1); c++)
                foreach (BspContents contents in nodes_[r, c])
                {
                    // An object in several cells is met several times; the flag lets only the
                    // first meeting count.
                    if (contents.check_) continue;
                    contents.check_ = true;
                    if (count == bspList_.Length) Array.Resize(ref bspList_, count * 2);
                    bspList_[count++] = contents;
                }
        if (bspResult_.Length < count) bspResult_ = new T[count];
        for (int i = 0; i < count; i++)
        {
            // Cleared again, or the next query would skip the object.
            bspList_[i].check_ = false;
            bspResult_[i] = (T)bspList_[i].contents_;
        }
        // Only the first count entries belong to this query, as the array may be longer.
        list = bspResult_;
        return count;
    }

    /// <summary>The objects in the cells under the rectangle, in an array of exactly their number. Small arrays are used again by later calls.</summary>
    public T[] GetRange(float x, float y, float width, float height)
    {
        int count = GetRange(x, y, width, height, out T[] list);
        // There is one shared array for each count below 10: a result of 3 objects is overwritten
        // by the next result of 3.
        T[] result = count < small_.Length ? small_[count] ??= new T[count] : new T[count];
        Array.Copy(list, result, count);
        return result;
    }

    public BspRange GetBspPoints(RectangleF rect)
    {
        // The far edge is the last unit inside, hence the −1: with cells of 32, a rectangle at 0
        // with width 32 touches only cell 0.
        return new BspRange(Cell((int)rect.X, bspWidth_), Cell((int)rect.Y, bspHeight_),
            Cell((int)(rect.X + rect.Width - 1), bspWidth_), Cell((int)(rect.Y + rect.Height - 1), bspHeight_));

        // Integer division cuts toward zero, so −5 / 32 is 0. The extra −1 puts −5 in cell −1,
        // apart from 5 in cell 0.
        static int Cell(int at, int size) => at >= 0 ? at / size : at / size - 1;
    }

    public void Expand(BspRange range)
    {
        int rows = nodes_.GetLength(0), columns = nodes_.GetLength(1);
        int offsetX = Math.Max(offsetX_, -range.X1), offsetY = Math.Max(offsetY_, -range.Y1);
        // One cell with offset 0 that must cover columns −2 to 1 gets offset 2 and 2 + 2 = 4
        // columns.
        int newRows = offsetY + Math.Max(rows - offsetY_, range.Y2 + 1), newColumns = offsetX + Math.Max(columns - offsetX_, range.X2 + 1);
        if (offsetX == offsetX_ && offsetY == offsetY_ && rows >= newRows && columns >= newColumns) return;
        var nodes = new List<BspContents>[newRows, newColumns];
        for (int r = 0; r < newRows; r++)
            for (int c = 0; c < newColumns; c++)
            {
                int oldRow = r - offsetY + offsetY_, oldColumn = c - offsetX + offsetX_;
                // The old lists themselves move to their new index, so entries and keys stay
                // valid.
                nodes[r, c] = oldRow >= 0 && oldRow < rows && oldColumn >= 0 && oldColumn < columns ? nodes_[oldRow, oldColumn] : [];
            }
        (nodes_, offsetX_, offsetY_) = (nodes, offsetX, offsetY);
    }
}
