/*
 * Turns a block of text into small pictures that other drawing code fetches by name. When the
 * class is first used, Read splits Text into parts, takes the first line of each as the name and
 * gives the remaining rows to PixelMap together with Key; the results stay in one dictionary.
 * Bare, Of and Icon all start from that dictionary: Bare hands out a copy, Of adds a margin and an
 * outline, and Icon sets the result of Of into a fixed cell. An unknown name is not replaced by a
 * blank but throws, so names in callers and in Text must agree.
 */
namespace painter.ui;

/// <summary>
/// Small signs, drawn as letter pictures without their outline: <see cref="Of"/> adds the ring of line colour, so a picture
/// of 10 x 10 gives a sign of 12 x 12 that stands in a line of text.
/// </summary>
public static class Signs
{
    /// <summary>
    /// The colours that letters stand for in all signs. Most come in threes: small letter the shade, capital the base, third letter the light.
    /// </summary>
    public const string Key = "k:wood0 x:ink1 r:red2 R:red3 P:red4 o:orange2 O:orange3 Q:orange4 y:yellow2 Y:yellow3 G:yellow4 H:yellow5 " +
        "b:blue2 B:blue3 C:blue4 t:teal2 T:teal3 U:teal4 l:leaf2 L:leaf3 M:leaf4 e:wood1 d:wood2 D:wood3 E:wood4 s:stone2 S:stone3 Z:stone4 z:stone5 " +
        "p:purple2 v:purple3 V:purple4 i:pink2 I:pink3 J:pink4 n:cream2 c:cream3 N:cream4 w:cream5 W:cloud5 f:skin3 F:skin4 a:foam1 A:foam2 j:foam3 q:foam4 ";

    /// <summary>
    /// Filled once by the static initialiser, before the first lookup, and shared by all callers
    /// from then on. Read can use Text although it stands further down, because both Text and Key
    /// are constants and exist before any initialiser runs. If Text were made a static readonly
    /// field below this one, it would still be null here and Read would fail. An exception inside
    /// Read surfaces as a TypeInitializationException at the first use, and the class then stays
    /// unusable for the rest of the run, so one bad entry takes down every sign.
    /// </summary>
    static readonly Dictionary<string, Canvas> all = Read();

    /// <summary>
    /// Gives the names as they are written in Text, ready to be passed to Bare, Of or Icon, for
    /// instance to lay out a sheet of all signs. It is a view of the dictionary's keys and not a
    /// list made for the caller, so it costs nothing to ask for. In practice the names come in the
    /// order of Text, since entries are added but not removed, but Dictionary does not promise an
    /// order; sort them where the order matters.
    /// </summary>
    public static IEnumerable<string> Names => all.Keys;

    /// <summary>The bare drawing, to be set into something larger.</summary>
    public static Canvas Bare(string name) => all[name].Copy();

    /// <summary>The sign with its outline, one pixel larger on each side.</summary>
    public static Canvas Of(string name, Ink? line = null) => all[name].Cut(-1, -1, all[name].W + 2, all[name].H + 2).Outline(line);

    /// <summary>The sign in the 12 x 12 cell that materials and parameters share, standing on its lower edge.</summary>
    public static Canvas Icon(string name)
    {
        // Takes the outlined form, because the ring is part of what has to fit: the sign is two
        // pixels wider and higher than its letters, so 10 x 10 letters fill the cell exactly. No
        // line colour is passed, so Outline gets null and picks its own. The lookup happens inside
        // Of, which means that a misspelt name, such as one in the Materials list of Screens,
        // throws a KeyNotFoundException here at run time and not when the program is built.
        var s = Of(name);
        // Centres the sign across and sets it on the lower edge, so signs of different heights
        // share a baseline. The letters of glint are 10 x 9, with the ring 12 x 11, and go to (0,
        // 1); info is 6 x 8, then 8 x 10, and goes to (2, 2). An odd remainder is rounded down: no
        // is 9 wide with its ring and starts at x 1. Signs larger than the cell get negative
        // positions, as crown does with 22 x 17 at (-5, -5), so only a part of them falls inside;
        // use Of for those.
        return new Canvas(12, 12).Draw(s, (12 - s.W) / 2, 12 - s.H);
    }

    /// <summary>
    /// Called only by the initialiser of the dictionary above, so the parsing is done once and
    /// later lookups cost no more than a search by key. It works in one pass: split Text into
    /// parts, split each part into lines, read the picture, store it under its name. It stores the
    /// drawings without their ring, because Bare needs them that way and Of can add the ring in
    /// whatever colour is asked for. Nothing is skipped or repaired on the way: a malformed part
    /// ends up as a wrong name, a wrong picture or an exception.
    /// </summary>
    static Dictionary<string, Canvas> Read()
    {
        // Uses the default comparer, so names must match letter by letter, including case and the
        // hyphen in names such as t-job: "Wood" does not find wood. A string with a stray space at
        // its end is a different key as well.
        var signs = new Dictionary<string, Canvas>();
        // A raw string takes over the line ends of its source file. With Windows line ends a blank
        // line would read "\r\n\r\n", the split would find no "\n\n" and all signs would run
        // together as one, so the "\r" go first. Trim drops blank lines at either end, which would
        // otherwise give a part with an empty name. Between signs there must be exactly one blank
        // line: a second one starts the next part with a line break, so its name becomes empty and
        // the real name is read as a row of pixels.
        foreach (string part in Text.Replace("\r", "").Trim().Split("\n\n"))
        {
            // The first line is the name and the others are the rows from top to bottom. The part
            // for tick, for example, has ten lines: line[0] is "tick" and line[1..] holds nine
            // rows of eleven letters, so the picture is 11 x 9 and Of makes it 13 x 11. Because
            // parts end at a blank line, an empty row within a drawing has to be written with
            // dots, as below the hook of ask and below the dot of info; left blank, it would cut
            // the sign in two.
            string[] line = part.Split('\n');
            // Add throws when a name is already there, where an assignment by index would quietly
            // replace the earlier picture, so two signs with the same name are noticed at once.
            // The rows are joined again because PixelMap takes a picture as one string, with Key
            // telling it which colour each letter means. Case counts there: r, R and P are red2,
            // red3 and red4. A letter used in a drawing therefore needs an entry in Key, while the
            // dot has none, as it marks the empty ground around the shape.
            signs.Add(line[0], PixelMap.Read(Key, string.Join('\n', line[1..])));
        }
        // From here on the dictionary is only read: no method of this class adds, replaces or
        // removes an entry. Bare relies on this when it copies a picture before handing it out,
        // since a caller that draws into the result must not change the stored sign for others.
        return signs;
    }

    /// <summary>
    /// To add a sign, write a blank line, its name, then its rows, without drawing the outline,
    /// which Of adds. The indentation of the closing quotes is removed from each line; a row
    /// indented further keeps the surplus as spaces, and one indented less does not compile. The
    /// drawings mostly set light letters to the upper left and shades to the lower right, as in the
    /// Z, S and s of iron, so follow that to match. Callers find signs by plain strings, so after
    /// renaming one, search for its old name: the compiler will not report it.
    /// </summary>
    const string Text = """
        glint
        ..qjjjAA..
        .qWqAAAaA.
        qWqAAAAaaa
        jqAAAAAaaa
        .jAAAAaaa.
        .AjAAAaaB.
        ..AAAaaB..
        ...AAaB...
        ....aB....

        grass
        .M....M...
        .ML.M.LM.M
        ..MLMLMLML
        M.LMLMLML.
        LMLLMLLLl.
        .LLMLMLl..
        ..lQOOo...
        ..LLMLLl..
        .LMLLLlLl.
        .LlLLlLLl.

        wood
        ..EEEEEEE.
        .NNEDDDDDD
        NccNDDDDDd
        NcnNDDdDDd
        NcnNDDDDDd
        NccNDdDDdd
        .NNDDDDDdd
        ..DDDdddd.

        food
        ...QQQQQ..
        .QQGQQQQO.
        QGGQQGQQOO
        QGQQGGQOOO
        QQQGGQQOGO
        OQQGQQOGGo
        OOQQQOOGOo
        .oOOOOOOo.
        ..oooooo..

        iron
        ..zzzzzzz.
        .zWzzzzzzS
        zWzzzzzzSS
        ZZZZZZZZSs
        ZSSSSSSSss
        ZSSSSSSSs.
        SSSSSSSSs.
        ssssssss..

        moonstone
        ....V.....
        ...VWV....
        ...WVvV...
        .V.VVvvV..
        VWvVVvvVv.
        VVvVVvvvvp
        VVvVVvvvvp
        .vvVVvvvp.
        ..pvvvppp.
        ...pppp...

        pep
        ....Q.....
        ....QO....
        ...QQO....
        ..QQOOO...
        ..QHQOOO..
        .QHHQOOOo.
        .QHQOOOOo.
        .OQQOOOOo.
        ..OOOOoo..
        ...oooo...

        treasure
        .EDDDDDDD.
        EDDYDDYDDd
        DddYddYddd
        YYYYGGYYYy
        eeeyGGyeee
        EDDYyyYDDd
        DDDYddYDDd
        DddYddYddd
        ddeyeeyeed

        item
        ..C.BB.b..
        ..CBBBBb..
        ...YGYy...
        ..CBBBBb..
        .CCBBBBBb.
        CCBBBBBBBb
        CBBBWBBBBb
        CBBBBBBBbb
        .BBBBBBbb.
        ..bbbbbb..

        egg
        ....ww....
        ...wwwN...
        ..wwUUNN..
        ..wwUUNNc.
        .wwNNNNNc.
        .wNNNNUUc.
        .NUUNNUUc.
        .NUUNNNcc.
        ..NNNNcc..
        ...cccc...

        coin
        ..YYYYYY..
        .YGGGGGYy.
        YGHGYYGYYy
        YGGYHyYYYy
        YGYHHyYYYy
        YGYHHyYYYy
        YGGYyyYYYy
        YYYYYYYYyy
        .yYYYYyyy.
        ..yyyyyy..

        ticket
        RRRRRRRRRR
        RPPPPPPPRr
        .PwwwwwwR.
        RPwwwwwwRr
        RPwwwwwwRr
        .PwwwwwwR.
        RRRRRRRRRr
        rrrrrrrrrr

        t-job
        .LL.
        LLLl
        .ll.
        LLLl

        t-equip
        ...S
        S.S.
        .S..
        y.S.

        t-chip
        .RR.
        RRRr
        wcDc
        wcdc

        t-item
        .yy.
        .BB.
        BBBb
        BBbb

        t-friend
        I..I
        IIII
        IIIi
        .Ii.

        hp
        ..PP..RR..
        .PWPPRRRr.
        PWPRRRRRRr
        PPRRRRRRRr
        PRRRRRRRRr
        .RRRRRRRr.
        ..RRRRRr..
        ...RRRr...
        ....rr....

        mp
        ....C.....
        ....CB....
        ...CCB....
        ..CCWBBB..
        CCCWWCBBBB
        .CCWCCBBb.
        ..CCCBBb..
        ...CBBb...
        ....Bb....
        ....B.....

        vigour
        .....GGY..
        ....GGY...
        ...GGY....
        ..GGYYYYy.
        .GGGGYYy..
        ....GYy...
        ...GYy....
        ..GYy.....
        ..Yy......
        ..y.......

        attack
        .......zzZ
        ......zWzZ
        .....zWzS.
        ....zWzS..
        Y..zWzS...
        yYzWzS....
        .yYzS.....
        .DyYy.....
        Dd.yYy....
        dd........

        defence
        CCCCGBBBBB
        CWCCGBBBBb
        CCCCGBBBBb
        GGGGGYYYYy
        BBBBYBbbbb
        BBBBYBbbbb
        .BBBYbbbb.
        .BBBYbbbb.
        ..BBYbbb..
        ...BYbb...

        agility
        .......jqq
        .....jqqqj
        ....jqWqjA
        ...jqWqjAA
        ..jqWqjAA.
        .jqWqjAAa.
        .jqqjAAa..
        .jjAAaa...
        .YAa......
        Yy........

        luck
        ..ML.ML...
        .MMMLMML..
        .MMLLLLl..
        ..LLLLL...
        .MMLLLLl..
        .MMLlLLl..
        ..Ll.ll...
        ....l.....
        ....ll....
        .....l....

        purse
        ...D..D...
        ...eDDe...
        ....QQ....
        ..EDDDDd..
        .EDDGGDDd.
        .EDGHYyDd.
        EDDGYYyDDd
        DDDDyyDDdd
        .DDDDDddd.
        ..dddddd..

        wits
        .VVVVVVVV.
        VVVVVVVVvv
        VvGGGGGvvp
        VvvvvvvvvP
        VvvGGGvvvp
        Vvvvvvvvvp
        Vvvvvvvvvp
        VwwwwwwwwN
        .VNNNNNNNc
        ..pppppppp

        skill
        ...F.F....
        ...F.F.F..
        .F.F.F.F..
        .F.FFFFF..
        .FFFFFFFf.
        .FFFFFFFf.
        ..FFFFFff.
        ..fFFFff..
        ..CCCBBB..
        ..CCBBBb..

        gather
        ...zzzz...
        .zzZSSSZ..
        .ZS...SZS.
        .......ZSs
        .......ZSs
        ......ZSSs
        .....ZSSs.
        ...DdSSs..
        ..Ddd.....
        .Ddd......

        move
        ..EDDDd...
        ..QOOOo...
        ..EDDDd...
        ..EDDDd...
        ..EDDDdd..
        ..EDDDDDd.
        .EDDDDDDDd
        .DDDDDDDdd
        eeeeeeeeee
        eee..eeeee

        love
        .JJ.II....
        JWJJIIi...
        JJIIIIi...
        .IIIIi....
        ..IIi.JJII
        ...i.JWJII
        .....JJIIi
        .....IIIIi
        ......IIi.
        .......i..

        star
        ....GG....
        ....GY....
        ...GHYY...
        GGGHHYYYYY
        .GGHHYYYy.
        ..GHYYYy..
        ..GGYYYy..
        .GGYYyYYy.
        .GYy..yYy.
        .y......y.

        bold
        R.......R.
        RR.....RR.
        PRR...RRr.
        .PRRRRRr..
        .PPRRRRr..
        PWkPRkWRr.
        PPPRRRRRr.
        .PRwwwRr..
        ..RRRRr...
        ...rrr....

        calm
        ..BBBBBB..
        .CCBBBBBb.
        CCCCBBBBBb
        CCCBBBBBBb
        CWkCBkWBBb
        CCCBBBBBBb
        CCBkkkkBbb
        .CBBBBBbb.
        CBBBBBBBbb
        .bb....bb.

        even
        ....LL....
        ..MMLLLL..
        .MMLLLLLl.
        MMMLLLLLLl
        MWkLLWkLLl
        MMLLLLLLLl
        MLLkkkkLLl
        .LLLLLLLl.
        .LLLLLLll.
        ..llllll..

        odd
        V..V...V..
        VV.VV.VVv.
        .VVVVVVvv.
        VVWkVWkVvv
        VVVVVVVVvv
        VWkVkkkWkv
        VVVVkkkVvp
        .VVVVVVvp.
        .vvvvvvpp.
        .p..pp..p.

        crown
        .........GG.........
        ........GHYG........
        .........Yy.........
        GG......GYYy......GG
        GY.....GHYYYy.....Yy
        .GG....GHYYYy....GY.
        .GHG..GHYYYYYy..GYy.
        .GHYGGHYYYYYYyGGYYy.
        .GHYYHYYYYYYYYYYYYy.
        .GHYYYYYYYYYYYYYYYy.
        .GHYYYYYYYYYYYYYYYy.
        ..YYYYYYYYYYYYYYYy..
        ..GPRYYYjAAaYYYPRy..
        ..GRrYYYAAaaYYYRry..
        ..yyyyyyyyyyyyyyyy..

        stall
        .PRRRwwwRRRRwwwRRRr.
        .PRRRwwwRRRRwwwRRRr.
        .PRRRwwwRRRRwwwRRRr.
        PRRRwwwwRRRRwwwwRRRr
        PRRRwwwwRRRRwwwwRRRr
        PRRRwwwwRRRRwwwwRRRr
        RRRRwwwNRRRRwwwNRRRr
        .rrr.NNN.rrr.NNN.rr.
        ..D..............d..
        ..D...QO..MM..C..d..
        ..D..QOOo.LLlCBb.d..
        ..EEEEEEEEEEEEEEEE..
        ..DDDDDDDDDDDDDDDd..
        ..DdDDDdDDDdDDDdDd..
        ..DdDDDdDDDdDDDdDd..
        ..DdDDDdDDDdDDDdDd..
        ..dddddddddddddddd..

        flask
        .....EDDd.....
        .....DDDd.....
        .....wjja.....
        .....qjja.....
        .....qjja.....
        ....qjjjja....
        ...qjjjjjja...
        ...qjjjjjja...
        ..qVVVVVvvva..
        ..qVWVVVvvva..
        .qVWWVVVvvvva.
        .qVWVVvVVvvva.
        qVVVVVvvVvvvpa
        qVVVWVVvvvvvpa
        qVVVVVvvWvvppa
        .avvvvvvvpppa.
        ..aaaaaaaaaa..

        people
        ......OOOO..........
        .....QOOOOo.........
        ....QQOOOOOo........
        ....QOOOOOOo.DDDD...
        ....OOFFOOFoEDDDDd..
        ....OFkFFkFEEDDDDDd.
        ....OFkFFkFEDDDDDDd.
        ....OFFFFFFDDFFDDFd.
        .....FFFFffDFkFFkFd.
        ......Ffff.DFkFFkFd.
        ....JJIIIIi.FFFFFf..
        ...JJIIIIIIi.FFff...
        ...JIIIIIIICCCBBBB..
        ...JIIIIIICCCBBBBBb.
        ...FIIIIIIFCCBBBBBf.
        ...FIIIIIIFCCBBBBBf.

        weights
        ...zS..........zS...
        ..zZSs........zZSs..
        ..zZSs........zZSs..
        zSzZSs........zZSszS
        zSzZSsEEEDDDDdzZSszS
        zSzZSsDDDDDDddzZSszS
        zSzZSsdddddddezZSszS
        ..zZSs........zZSs..
        ..zZSs........zZSs..
        ...Ss..........Ss...

        hammer
        ...zzzzzzzzzz.......
        ..zWzzzzzzzzZZS.....
        .zzzzzzzzzzzZZSSs...
        .zZSSSSSSSSSSSSSss..
        .zZSSSSSSSSSSSSSsss.
        .SSSSSSSSSSSSSSss.ss
        .ssssss.EDDd.sss...s
        ........EDDd........
        ........EDDd........
        ........EDDd........
        ........EDDd........
        ........EDDd........
        ........EDDd........
        ........QOOo........
        ........OOOo........
        ........OOOo........
        ........ooo.........

        board
        .....YGYYy.....
        ....YGYYYYy....
        DDDDYYYYYYyDDDd
        DwwwwyyyywwwwNd
        DwwwwwwwwwwwwNd
        DwLwlwbbbbbbwNd
        DwwLwwwwwwwwwNd
        DwwwwwwwwwwwwNd
        DwLwlwbbbbbwwNd
        DwwLwwwwwwwwwNd
        DwwwwwwwwwwwwNd
        DwRwRwbbbbbbwNd
        DwwRwwwwwwwwwNd
        DwRwRwwwwwwwwNd
        DNNNNNNNNNNNNcd
        ddddddddddddddd

        lock
        ....zzzzzz....
        ...zZSSSSSs...
        ..zZS....SSs..
        ..zZS....SSs..
        ..zZS....SSs..
        ..zZS....SSs..
        YGGGGGGGGGGGYy
        YGHYYYYYYYYYYy
        YGYYYYkkYYYYYy
        YGYYYkkkkYYYYy
        YGYYYYkkYYYYYy
        YGYYYYkkYYYYYy
        YGYYYYYYYYYYYy
        YYYYYYYYYYYYyy
        yyyyyyyyyyyyyy

        unlock
        .zzzzzz.......
        zZSSSSSs......
        zS....SSs.....
        zS....SSs.....
        ......SSs.....
        ......SSs.....
        YGGGGGGGGGGGYy
        YGHYYYYYYYYYYy
        YGYYYYkkYYYYYy
        YGYYYkkkkYYYYy
        YGYYYYkkYYYYYy
        YGYYYYkkYYYYYy
        YGYYYYYYYYYYYy
        YYYYYYYYYYYYyy
        yyyyyyyyyyyyyy

        newcomer
        ....DDDDD.........
        ...EDDDDDd........
        ..EEDDDDDDd.......
        ..EDDDDDDDd.......
        ..DDFFDDFFd.......
        ..DFkFFkFFd.......
        ..DFkFFkFFd.......
        ...FFFFFFf..kkkk..
        ....FFfff...kMLk..
        ..CCCBBBBBkkkMLkkk
        .CCBBBBBBBkMMMLLLk
        .CBBBBBBBBkLLLLLlk
        .FBBBBBBBBkkkLlkkk
        .FBBBBBBBBf.kLlk..
        ............kkkk..

        nobody
        ....ZZZZZ...RR..
        ...ZZSSSSs..PRr.
        ..ZZSSSSSSs.PRr.
        ..ZSSSSSSSs.PRr.
        ..SSZZSSZZs.PRr.
        ..SZZZZZZZs.PRr.
        ..SZZZZZZZs..r..
        ...ZZZZZZS...RR.
        ....ZZSSS...PRr.
        ..zzzZZZZZ...r..
        .zzZZZZZZZS.....
        .zZZZZZZZZS.....
        .ZZZZZZZZSS.....

        rise
        .......GG.......
        ......GGYY......
        .....GHYYYY.....
        ....GHHYYYYY....
        ...GHHYYYYYYy...
        ..GHHYYYYYYYYy..
        .GGGGGYYYYYYyyy.
        .....GHYYYYy....
        .....GHYYYYy....
        .....GHYYYYy....
        .....yyyyyyy....
        .....PRRRRRr....
        .....PRRRRRr....
        .....rrrrrrr....

        idea
        .....GGYY.....
        ...GGHHYYYY...
        ..GHHHHYYYYy..
        ..GHHHYYYYYy..
        .GHHHYYYYYYYy.
        .GHHYYYYYYYYy.
        .GHYYYYYYYYYy.
        ..GYYYYYYYYy..
        ..GYYYYYYYYy..
        ...YYYYYYyy...
        ....YYYYyy....
        .....zZSs.....
        .....zSSs.....
        .....zSSs.....
        ......Ss......

        swords
        zz............zz
        zWz..........zWz
        .zWz........zWz.
        ..zWz......zWz..
        ...zWz....zWz...
        ....zWz..zWz....
        .....zWzzWz.....
        ......zWWz......
        ......zWWz......
        .....zWzzWz.....
        .Yy.zWz..zWz.yY.
        ..YyWz....zWYy..
        ...YYy....yYY...
        ..ODyYy..yYyDO..
        .ODo..y..y..oDO.
        .Oo..........oO.

        chest
        ..EDDDDDDDDDDd..
        .EDDYDDDDDDYDDd.
        EDDDYDDDDDDYDDDd
        EDDDYDDDDDDYDDDd
        DdddYddddddYdddd
        YYYYYYYGGYYYYYYy
        eeeeyeYGGyeyeeee
        EDDDYDYkkyDYDDDd
        DDDDYDDyyDDYDDDd
        DDDDYDDDDDDYDDDd
        DdddYddddddYdddd
        eeeeyeeeeeeyeeee

        bed
        D...............
        DD..............
        DDwwww..........
        DDwwwwCCCCCCBB..
        DDNNNCCBBBBBBBB.
        DDDDDCBBBBBBBBBD
        DDDDDBBBBBBBBBbD
        DEEEEEEEEEEEEEED
        DDDDDDDDDDDDDDDd
        Dd............Dd
        dd............dd

        draw
        .RRRRRRRRRRRRRRRRRR.
        RPPPPPPPPPPPPPPPPPRr
        RPwwwwwwwGGwwwwwwwRr
        RPwwwwwwwGYwwwwwwwRr
        .PwwwwwwGHYYwwwwwwR.
        .PwwwGGGHHYYYYYwwwR.
        RPwwwwGGHHYYYywwwwRr
        RPwwwwwGHYYYywwwwwRr
        .PwwwwwGGYYYywwwwwR.
        .PwwwwGGYYyYYywwwwR.
        RPwwwwGYywwyYywwwwRr
        RPwwwwywwwwwwywwwwRr
        RPRRRRRRRRRRRRRRRRRr
        .rrrrrrrrrrrrrrrrrr.

        ship
        .......D........
        .......DRRRR....
        .......DRRRr....
        .......D........
        ...wwwwDwwwwN...
        ..wwwwwDwwwwNN..
        ..wwRRRDRRRwNN..
        ..wwwwwDwwwwNN..
        ...wwwwDwwwNN...
        .......D........
        EEDDDDDDDDDDDDDd
        .EDDDDDDDDDDDDd.
        ..DddddddddDdd..
        ...eeeeeeeeee...

        flag
        eD..........
        eDPRRRR.....
        eDPRRRRRRRr.
        eDPRRYYRRRRr
        eDPRRYYRRRr.
        eDPRRRRRRRRr
        eDrrrrRRRRr.
        eD....rrrr..
        eD..........
        eD..........

        hourglass
        EEEEEEEEEE
        .DDDDDDDd.
        ..jGGGGj..
        ..jqGGqj..
        ...jGGj...
        ....Gj....
        ...jqGj...
        ..jqGqqj..
        ..jGGGGj..
        .EEEEEEEd.
        DDDDDDDDDd

        finger
        ......FFF...
        .....FFFFFCC
        ....FFFFFfCC
        FFFFFFFFFfCB
        wFFFFFFFFfBB
        .ffffFFFFfBB
        .....FFFff.b
        ......fff...

        quill
        ........qqW
        ......qqWjq
        .....qWjqj.
        ....qWjqjj.
        ....qjqjj..
        ...qjqjjA..
        ...jqjjA...
        ..jqjAA....
        ..Yj.......
        .Yy........
        k..........

        letters
        ............RR.....
        .kkk........RR.RRR.
        kk.kk...RRRRRRRR...
        kk.kk......RR......
        kk.kk......RRRRRR..
        kkkkk.....RRR.RR.R.
        kk.kk....RR.R.RR.RR
        kk.kk...RR.RR.R..RR
        kk.kk...RR.RRR...RR
        kk.kk....RRR.R..RR.
        ..............RRR..

        house
        ....R.....
        ...PRR....
        ..PRRRR.d.
        .PRRRRRRd.
        PRRRRRRRRr
        rrrrrrrrrr
        .wNCBNDDc.
        .wNBBNDDc.
        .wNNNNDDc.
        .cccccddc.

        cave
        ...zZZ....
        ..zZZZSS..
        .zZSSSSSs.
        zZSSkkSSSs
        ZSSkkkkSSs
        ZSkkkkkkSs
        SSkkkkkkss
        SskkkkkEss
        sDDDDDDDDs

        ask
        ...PRRRRR...
        ..PRRRRRRR..
        .PRRr..RRRr.
        .PRR....RRr.
        .RRr....RRr.
        ........RRr.
        .......RRRr.
        ......RRRr..
        .....RRRr...
        .....RRr....
        .....RRr....
        ............
        .....PRr....
        .....RRr....
        .....rrr....

        nest
        .....wwww.....
        ....wwwwNN....
        ...wwUUwNNN...
        ...wwUUwNNN...
        ..wwwwwwNNNc..
        ..wNNNNNUUNc..
        ..wNUUNNUUNc..
        ..NNUUNNNNcc..
        .GNNNNNNNNccy.
        GYGNNNNNNccYYy
        YGYYGYYYYGYYyy
        .YyYYyGYyYYyy.
        ..yyyyyyyyyy..

        rings
        ......qWj.......
        .....qjaAj......
        ......jAa.......
        ....GGGaGGYY....
        ..GGYYYGYYYYYy..
        .GYy..GYy..YYYy.
        GYy..GYy....yYYy
        GYy..GYy.....YYy
        GYy..GYy.....YYy
        GYYy.GYYy...YYy.
        .GYYYYYYYYYYYy..
        ..YYYYyyYYYyy...
        ....yyy..yyy....

        tent
        .......Y........
        ......RwR.......
        .....PRwwR......
        ....PRRwwwR.....
        ....PRRwwwRR....
        ...PRRkkwwwRR...
        ..PRRkkkkwwwRR..
        ..PRRkkkkwwwwRR.
        .PRRkkkkkkwwwRRr
        PRRRkkkkkkwwwwRr
        dddddddddddddddd

        canvas
        GYYYYYYYYYYYYYYy
        GyyyyyyyyyyyyyYy
        GyAAAAAAAwwAAAYy
        GyAAAAAAwwwwAAYy
        GyAYYAAAAAAAAAYy
        GyAYYAAAAMLLAAYy
        GyAAAMMLLLLLLLYy
        GyMMLLLLLLLLLlYy
        GyLLLLwwLLLLllYy
        GyLLLwwwwLLlllYy
        GyLLLLLLLlllllYy
        GYYYYYYYYYYYYYYy
        yyyyyyyyyyyyyyyy

        go
        ...EDDDDd.........
        ...QOOOOo.........
        ...EDDDDd.....kk..
        ...EDDDDd.....kMk.
        ...EDDDDd.kkkkkMMk
        ...EDDDDddkMMMMMML
        ...EDDDDDDkLLLLLLl
        ..EDDDDDDDkkkkkLlk
        .EDDDDDDDDDd..kLk.
        .DDDDDDDDDdd..kk..
        eeeeeeeeeeee......
        eeee...eeeee......

        town
        ......R.........
        ......RRr.......
        .....CBBb.......
        ....CCBBBb.PRR..
        ...CCBBBBBPRRRR.
        ..CCBBBBBPRRRRRr
        ..wwwwNNPRRRRRRR
        ..wkwkNNwwwNNNc.
        ..wwwwNNwkwNDDc.
        ..wkwkNNwkwNDDc.
        ..wwwwNNwwwNDDc.
        .LMLLLLLLMLLLLLl

        trophy
        .GGGGYYYYYy.
        GYGHYYYYYyYy
        GyGHYYYYYyyy
        GyGHYYYYYyyy
        .yGHYYYYYyy.
        ..GGYYYYYy..
        ...GYYYYy...
        ....YYYy....
        .....Yy.....
        .....Yy.....
        ...EDDDDd...
        ...DDDDDd...

        turn
        ....bCCCC....
        ..bCCBBBBCC..
        .CCB....BBCC.
        .CB......BBC.
        CCB.......BB.
        CB...........
        CB........C..
        CBB......CCC.
        .CBB....BBBBB
        .CCBB.....BB.
        ..CCBBBBBBB..
        ....BBBBBb...

        shift
        .....CB.....
        ....CCBb....
        ...CCBBBb...
        .....CB.....
        ..C..CB..b..
        .CC..CB..bb.
        CCBBBBBBBBBb
        .BB..CB..bb.
        ..B..CB..b..
        .....CB.....
        ...BBBBbb...
        ....BBbb....
        .....Bb.....

        info
        ..CCB.
        ..CBB.
        ......
        .CCCB.
        ..CBB.
        ..CBB.
        ..CBB.
        .CCBBB

        tick
        ........LLM
        .......LLML
        ......LLML.
        M....LLML..
        LM..LLML...
        LLMLLML....
        .LLLML.....
        ..LLL......
        ...L.......

        cross
        PRR....RRr
        PRRR..RRRr
        .PRRRRRRr.
        ..PRRRRr..
        ..PRRRRr..
        .PRRRRRRr.
        PRRR..RRRr
        PRR....RRr

        bin
        ...ZZZZ...
        ZZZZZZZZZs
        SSSSSSSSSs
        .ZZSZSZSs.
        .ZZSZSZSs.
        .ZZSZSZSs.
        .ZZSZSZSs.
        .ZZSZSZSs.
        ..SSSSSs..

        no
        RR...RR
        RRR.RRr
        .RRRRr.
        ..RRr..
        .RRRRr.
        RRr.RRr
        Rr...rr

        padlock
        ...zzzz...
        ..zS..Ss..
        ..zS..Ss..
        .GGGGGGGy.
        .GYYYYYYy.
        .GYYkkYYy.
        .GYYkkYYy.
        .GYYYYYYy.
        .yyyyyyyy.

        shovel
        .......DD.
        ......DdD.
        ......dD..
        .....dD...
        ....dD....
        .zZdD.....
        zWZS......
        zZZSs.....
        ZZSSs.....
        .Sss......

        pencil
        .......RRr
        ......YRRr
        .....GYYr.
        ....GYYy..
        ...GYYy...
        ..GYYy....
        .wYYy.....
        .wNy......
        kww.......
        kk........
        """;
}
