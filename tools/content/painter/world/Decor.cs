/*
 * Turns pictures written as text into shared Canvas objects that can be set into walls.
 * PixelMap.Read takes a palette, in which each letter names a colour ramp and a step, and then
 * rows of those letters; '.' is in none of the palettes, so such cells name no colour. Doorway is
 * instead painted with overlapping rectangles, and their order counts: the later ones cover the
 * first and leave wood at the left, right and top. Each field holds one canvas for all its users,
 * so drawing into it would change it everywhere.
 */
namespace painter.world;

/// <summary>Hand-made pieces to set into walls: windows, doors, signs.</summary>
static class Decor
{
    /// <summary>
    /// Used by Window, Arch, Round, Portal and HouseWindow, so a changed entry recolours all five.
    /// Case matters: f is wood2 but F is wood4.
    /// </summary>
    const string Glass = "f:wood2 F:wood4 b:sea2 c:foam1 w:foam4 k:wood0 W:wood3 y:yellow4 Y:yellow3 d:wood1 s:stone2 S:stone4 T:stone3 ";

    /// <summary>
    /// The last row uses f in place of F, which sets the sill apart from the frame.
    /// </summary>
    public static readonly Canvas Window = PixelMap.Read(Glass, """
        FFFFFFFF
        FbbFFbbF
        FbcFFcwF
        FcwFFwcF
        FFFFFFFF
        FbcFFbcF
        FcwFFcbF
        ffffffff
        """);
    public static readonly Canvas Arch = PixelMap.Read(Glass, """
        ..SSSS..
        .SbbbbS.
        SbbwbcbS
        SbwcbcbS
        SwcbbcwS
        SbbbbwcS
        SSSSSSSS
        SbcbbbwS
        SbcbbwcS
        SbcbwcbS
        SSSSSSSS
        .ssssss.
        """);
    public static readonly Canvas Round = PixelMap.Read(Glass, """
        .FFFF.
        FbbcwF
        FbcwcF
        FcwcbF
        FwcbbF
        .ffff.
        """);
    /// <summary>
    /// Needs its own palette because y, Y, w and k mean other colours in Glass. From the centre the
    /// k cells run up to the rim and two cells to the right, so the hands show three o'clock.
    /// </summary>
    public static readonly Canvas Clock = PixelMap.Read("y:yellow2 Y:yellow4 w:cream5 g:cream4 k:ink1 r:red2", """
        ...YYYYY...
        .YYwwkwwYY.
        .YwwwkwwwY.
        YwwwwkwwwwY
        YwwwwkwwwwY
        YkwwwkkkwkY
        YwwwwwwwwwY
        YwwwwwwwwgY
        .ywwwwwwgy.
        .yywwkwgyy.
        ...yyyyy...
        """);
    /// <summary>
    /// The k column at index 8 is the seam between the two leaves, and the y cells on both sides of
    /// it are the handles.
    /// </summary>
    public static readonly Canvas Portal = PixelMap.Read(Glass, """
        .....SSSSSS.....
        ...SSTTTTTTSS...
        ..STTTTTTTTTTS..
        .STTkkkkkkkkTTS.
        .STkWWWWkWWWWkT.
        STkWFWWWkWWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWykyWWFWkT
        STkWFWWykyWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWdkdWWFWkT
        STkWFWWWkWWWFWkT
        STkWWWWWkWWWWWkT
        STkWWWWWkWWWWWkT
        """);
    /// <summary>
    /// Alternating r and R make upright boards; the F cells that cut through them in the upper part
    /// draw crossed braces.
    /// </summary>
    public static readonly Canvas Gate = PixelMap.Read("F:cream4 f:cream3 r:red3 R:red2", """
        FFFFFFFFFFFFFFFFFFFF
        FrRrRrRrFFrRrRrRrRrF
        FFrRrRrFFFFRrRrRrRFF
        FrFRrRFRFFrFRrRrRFrF
        FrRFRFrRFFrRFrRrFRrF
        FrRrFrRrFFrRrFRFrRrF
        FrRFRFrRFFrRrRFRrRrF
        FrFRrRFRFFrRrFRFrRrF
        FFrRrRrFFFrRFrRrFRrF
        FrRrRrRrFFrFRrRrRFrF
        FfffffffFFFfffffffFF
        FrRrRrRrFFrRrRrRrRrF
        FrRrRrRrFFrRrRrRrRrF
        FrRrRrRrFFrRrRrRrRrF
        FrRrRrRrFFrRrRrRrRrF
        FrRrRrRrFFrRrRrRrRrF
        FrRrRrRrFFrRrRrRrRrF
        FrRrRrRrFFrRrRrRrRrF
        FfffffffFFFfffffffFF
        """);
    /// <summary>
    /// The broken runs of r only suggest writing.
    /// </summary>
    public static readonly Canvas Sign = PixelMap.Read("k:wood1 w:cream4 W:cream3 r:red2", """
        kkkkkkkkkkkk
        kwwwwwwwwwwk
        kwrrwrrrwrwk
        kwwwwwwwwwwk
        kwrrrwrrwwwk
        kWWWWWWWWWWk
        kkkkkkkkkkkk
        """);

    // ---- for houses seen from above ----

    public static readonly Canvas HouseWindow = PixelMap.Read(Glass, """
        .FFFFFFFF.
        FbbbFFbbbF
        FbcwFFbcwF
        FbwcFFbwcF
        FcwbFFcwbF
        FFFFFFFFFF
        FbcwFFbcwF
        FcwcFFcwcF
        FFFFFFFFFF
        ffffffffff
        """);
    /// <summary>
    /// At 14 by 22 cells it has the size of Doorway. G gives way to g by one cell per row, which
    /// lays a slanting gleam on the pane.
    /// </summary>
    public static readonly Canvas HouseDoor = PixelMap.Read("k:wood0 f:wood1 w:wood2 W:wood3 V:wood4 y:yellow4 g:foam3 G:foam4", """
        ...kkkkkkkk...
        .kkVVVVVVVVkk.
        kVVWWWWWWWWVVk
        kVWWWWWWWWWWVk
        kVWwGGGGGgwWVk
        kVWwGGGGggwWVk
        kVWwGGGgggwWVk
        kVWwGGggggwWVk
        kVWWwwwwwwWWVk
        kVWWWWWWWWWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfyWVk
        kVWfWWfWWfyWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWfWWfWWfWWVk
        kVWWWWWWWWWWVk
        """);
    /// <summary>
    /// A row of V with a row of w under it reads as a crossbar with its shadow.
    /// </summary>
    public static readonly Canvas GardenGate = PixelMap.Read("k:wood0 f:wood1 w:wood2 W:wood3 V:wood4 y:yellow4", """
        .....kkkkkk.....
        ...kkVVVVVVkk...
        ..kVVWWfWWfVVk..
        .kVWWfWWfWWfWVk.
        kVWWfWWfWWfWWfVk
        kVWWfWWfWWfWWfVk
        kVVVVVVVVVVVVVVk
        kwwwwwwwwwwwwwwk
        kVWWfWWfWWfWWfVk
        kVWWfWyyWWfWWfVk
        kVWWfWyyWWfWWfVk
        kVWWfWWfWWfWWfVk
        kVWWfWWfWWfWWfVk
        kVVVVVVVVVVVVVVk
        kwwwwwwwwwwwwwwk
        kVWWfWWfWWfWWfVk
        kVWWfWWfWWfWWfVk
        """);
    /// <summary>An open door in a far wall.</summary>
    public static readonly Canvas Doorway = new Canvas(14, 22).Rect(0, 0, 14, 22, Hue.Wood[4]).Rect(1, 1, 12, 21, Hue.Grass[2]).Rect(1, 1, 12, 2, Hue.Grass[1]);
}
