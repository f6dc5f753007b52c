/*
 * Holds, for each kind of control, how far its touch area reaches beyond the drawn control. The
 * table is built once, when the class is initialised, and read by id: Place takes margins and
 * InScreen from it, GetCollisionBits takes Collides. An option that carries four margins of its
 * own overrides the row's margins, but not its two flags. An id above ID_LIST_REPEAT has no row,
 * and looking it up throws.
 */
namespace surface;

// How far the touch area of each kind of control reaches beyond what is drawn.
public sealed partial class GameView
{
    /// <param name="Collides">Where two areas of this kind overlap, each gets half of the overlap.</param>
    /// <param name="InScreen">The area ends at the screen's edges.</param>
    private readonly record struct TouchParameters(int Left, int Right, int Top, int Bottom, bool Collides, bool InScreen);

    private static readonly TouchParameters[] TOUCHPARAMS = CreateParameters();

    private static TouchParameters[] CreateParameters()
    {
        var table = new TouchParameters[ID_LIST_REPEAT + 1];
        // Kinds that no call below names keep this row: no margins, but they share overlaps and
        // end at the screen's edges.
        Array.Fill(table, new TouchParameters(0, 0, 0, 0, Collides: true, InScreen: true));
        Set(new TouchParameters(10, 10, 10, 10, Collides: true, InScreen: true), ID_TITLEMENU, ID_SCROLL_TOP, ID_SCROLL_BOTTOM, ID_BUTTON_PRESS);
        Set(new TouchParameters(120, 120, 120, 20, Collides: true, InScreen: true), ID_DLGPAGE);
        Set(new TouchParameters(31, 31, 18, 18, Collides: true, InScreen: true), ID_DLGCMD);
        Set(new TouchParameters(16, 16, 8, 8, Collides: true, InScreen: true), ID_DLGSEL, ID_TAB);
        Set(new TouchParameters(16, 16, 8, 8, Collides: false, InScreen: true), ID_DLGSEL2);
        Set(new TouchParameters(40, 40, 10, 10, Collides: true, InScreen: true), ID_MAINMENU, ID_SUBMENU);
        Set(new TouchParameters(240, 240, 10, 10, Collides: true, InScreen: true), ID_LIST, ID_LIST_REPEAT);
        // A negative margin shrinks the area: a line drawn from 100 to 200 can be touched from 20
        // to 190.
        Set(new TouchParameters(80, -10, 3, 3, Collides: true, InScreen: true), ID_SLIST);
        Set(new TouchParameters(20, 40, 0, 0, Collides: false, InScreen: true), ID_VSCROLLBAR, ID_VSCROLLBAR2, ID_VSCROLLBAR3);
        Set(new TouchParameters(20, 3, 0, 0, Collides: false, InScreen: true), ID_VSCROLLBAR4);
        Set(new TouchParameters(0, 0, 0, 0, Collides: false, InScreen: false), ID_VSCROLLBTN, ID_TRACKBAR);
        Set(new TouchParameters(0, 0, 0, 0, Collides: false, InScreen: true), ID_KEYCLICK, ID_UNMARKER, ID_CAMERA, ID_BUTTON);
        Set(new TouchParameters(10, 10, 10, 10, Collides: true, InScreen: false), ID_ENTER);
        Set(new TouchParameters(5, 5, 5, 5, Collides: true, InScreen: false), ID_EXT_BUTTON);
        return table;

        void Set(TouchParameters row, params ReadOnlySpan<int> ids)
        {
            // The whole row is replaced, so the last call for an id wins.
            foreach (int id in ids) table[id] = row;
        }
    }
}
