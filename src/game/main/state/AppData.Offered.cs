/*
 * Gives AppData a broad set of small helpers: event starting, calendar and number formatting, box
 * and sprite drawing, high scores, form removal, table serialising and map geometry. Methods of
 * the object work on shared state: save holds the running game's values, sysSave holds settings
 * and summaries that outlast it, and delayEvents_ collects scripts to run later. The drawing
 * helpers paint on the Graphics they're given, whereas the InsertZSort methods compute positions
 * and hand them to InsertZSortObject. Many overloads only fill in defaults and pass the work on.
 * Several coordinate methods work with arrays kept in fields, so look at GetBRectSeb before
 * holding on to a result.
 */
using System.Globalization;
using System.Text;
using java.util;
using lumet.tarn.form;
using lumet.tarn.io;
using lumet.tarn.m3d4.util3d;
using system.coin;
using Lib = ext.util.Lib;

namespace main;

// Offered, but not used by this game.
public sealed partial class AppData
{
    /// <summary>
    /// The directions run clockwise from up, and DIR_END is one past the last, so it serves as the
    /// count in loops and array sizes.
    /// </summary>
    public const int DIR_UP = 0;
    public const int DIR_RIGHT = 1;
    public const int DIR_DOWN = 2;
    public const int DIR_LEFT = 3;
    public const int DIR_END = 4;
    public const int SND_SE_CLICK_BACK = 22;

    private const int MaxTickets = 999;
    private const int ClockPrecision = 10;

    /// <summary>
    /// Changes nothing and answers 0, as SubMoney and GetMoney do, so callers can't learn from the
    /// result whether an amount was booked.
    /// </summary>
    public int AddMoney(int n) => 0;

    public int SubMoney(int n) => 0;

    /// <summary>Adds glints, which are logged as won in the game.</summary>
    public void AddTicket(int n)
    {
        AddCoin(n, MyCoin.LOGTYPE_GAME);
        Redraw();
    }

    public int SubTicket(int n)
    {
        // The ref local points into the save's array, so the assignment below changes the saved
        // value itself. With 5 tickets, taking 8 leaves 0, and the answer is what remains, not
        // whether there were enough.
        ref int tickets = ref save.ints![SAVEI_TICKET];
        tickets = Math.Clamp(tickets - n, 0, MaxTickets);
        Redraw();
        return tickets;
    }

    /// <summary>Runs all events whose conditions hold, until one opens a screen.</summary>
    public FormBase? ExecEvent()
    {
        // Goes by rising id and checks each event's conditions just before running it, so an event
        // can depend on what an earlier one changed in the same pass. An event that gives no form
        // lets the loop go on, and the first form ends it, leaving later ids for another call.
        for (int id = 0; id < Data.eventData.Length; id++)
            if (CheckTerm(id) && ExecEvent(id, null, "", DefaultSpeaker) is { } form) return form;
        return null;
    }

    /// <summary>Lets an event run soon, whatever its conditions say.</summary>
    public void ExecDelayEvent(int id)
    {
        // The casts turn a negative id into a huge number, so one comparison refuses both -1 and
        // an id past the end. As && binds tighter than ||, isExecuted only matters for rows with
        // onceLimit.
        if ((uint)id >= (uint)Data.eventData.Length || Data.eventData[id] is not { } row || row.onceLimit && row.isExecuted)
            return;
        // The execution is counted when the event is put on the list, not when its script runs.
        row.AddExeCount(1);
        if (row.execScript is not { Length: > 0 }) Log.Println("ID[" + id + "] の実行イベントは存在しません。");
        delayEvents_.Add(new DelayEvent(row.execScript, 0, 0, null));
    }

    /// <summary>
    /// Takes a script directly, so no event row is involved: neither a limit nor an execution count
    /// applies, and the same script may be added repeatedly. A null or empty one is only logged.
    /// </summary>
    public void ExecDelayEvent(int[][]? script)
    {
        if (script is { Length: > 0 }) delayEvents_.Add(new DelayEvent(script, 0, 0, null));
        else Log.Println("実行イベントは存在しません。");
    }

    public int GetYear() => sysSave.ints![SYSSAVEI_YEAR];
    /// <summary>
    /// Stops at 0, so taking 5 from year 3 gives 0 and not -2.
    /// </summary>
    public void SubYear(int year) => sysSave.ints![SYSSAVEI_YEAR] = Math.Max(GetYear() - year, 0);
    public bool IsSeason(int season) => save.ints![SAVEI_SEASON] == season;
    /// <summary>The season of the current month as in a real year. The map shows another one: <see cref="GetShownSeason"/>.</summary>
    public int GetSeason() => GetSeason(GetMonth() + 1);

    /// <summary>For a month from 1 to 12.</summary>
    public static int GetSeason(int month) => month switch
    {
        >= 3 and <= 5 => SEASON_SPRING,
        >= 6 and <= 8 => SEASON_SUMMER,
        >= 9 and <= 11 => SEASON_AUTUMN,
        _ => SEASON_WINTER,
    };

    /// <summary>Sets the clock by a server's script. Without an answer it stays as it is.</summary>
    public static void FetchServerTime(string host)
    {
        try
        {
            // Only the first line of the reply counts. A reply of "1700" followed by other lines
            // passes 1700000 to SetTime.
            string reply = Encoding.UTF8.GetString(Http.Connect($"{host}/android/gm{Config.PID}/cgi/get_time.php", null, check: false));
            ClockTime.SetTime(long.Parse(reply.Split('\n')[0], CultureInfo.InvariantCulture) * 1000, ClockPrecision);
        }
        catch (Exception e)
        {
            // Covers a failed connection as well as a first line that isn't a number, so callers
            // get no exception and no sign that the clock wasn't set.
            Log.Info(e);
        }
    }

    public static float ClampMin(float val, float min) => val < min ? min : val;
    public static long ClampMin(long val, long min) => val < min ? min : val;
    public static long ClampMax(long val, long max) => val > max ? max : val;
    /// <summary>
    /// The upper limit is applied first, so the lower one wins if they are the wrong way round:
    /// Clamp(5, 10, 3) gives 10, where Math.Clamp would throw. The float version keeps the same
    /// order.
    /// </summary>
    public static long Clamp(long val, long min, long max) => ClampMin(ClampMax(val, max), min);
    public static float Clamp(float val, float min, float max) => ClampMin(val > max ? max : val, min);

    public static string YEN(long value) => YEN(value, comma: true);
    public static string YEN(long value, bool comma) => YEN(Language.LT("円"), value, comma);

    /// <summary>
    /// A single backslash, which Japanese fonts commonly show as a yen sign, goes before the
    /// number, and any other text goes after it. With commas in use, 1200 becomes "\1,200" or
    /// "1,200円".
    /// </summary>
    public static string YEN(string text, long value, bool comma)
    {
        string number = Unit(value, comma);
        return text == "\\" ? text + number : number + text;
    }

    /// <summary>Fills a number up with blanks in front, to the given count of digits. A minus sign isn't counted.</summary>
    public static string GetRightAlingNumString(int num, int columnMax) => new string(' ', Math.Max(columnMax - GetFig(num), 0)) + num;

    /// <summary>How many digits a number has.</summary>
    public static int GetFig(long value)
    {
        // Starts at 1 so that 0 counts as one digit. Division rounds toward zero, so -120 goes
        // through -12 and -1 to 0 and gives 3, without the sign.
        int fig = 1;
        while ((value /= 10) != 0) fig++;
        return fig;
    }

    /// <summary>A digit, counted from the right.</summary>
    public static int GetFigNumber(int value, int fig) => value / LumetMath.Pow(10, fig - 1) % 10;

    /// <summary>
    /// Shifts the wanted digit to the last place and cuts off the rest: for 4072 and fig 3, 4072 /
    /// 100 is 40, and 40 % 10 is 0. Counting starts at 1, and a negative value gives a negative
    /// digit, such as -7 for the last one of -47.
    /// </summary>
    public static int GetFigNumber(long value, int fig) => (int)(value / LumetMath.Pow(10, fig - 1) % 10);

    public static double Log10(float value) => Math.Log10(value);

    /// <summary>Calculated in whole numbers of 32 bits, so that large results are wrong.</summary>
    public static double Pow(int x, int y) => LumetMath.Pow(x, y);

    /// <summary>
    /// The names describe num2 as measured against num1, so the limit comes first and the tested
    /// value last. Comp(10, COMP_OVER, 10) holds but Comp(10, COMP_OVER_UP, 10) doesn't, as that
    /// needs num2 above 10. An unknown sign gives false.
    /// </summary>
    public static bool Comp(long num1, int sign, long num2) => sign switch
    {
        COMP_OVER_UP => num1 < num2,
        COMP_OVER => num1 <= num2,
        COMP_UNDER => num1 >= num2,
        COMP_LESS => num1 > num2,
        COMP_EQUAL => num1 == num2,
        COMP_NOT_EQUAL => num1 != num2,
        _ => false,
    };

    public static void ArrayChange(int[] list, int index1, int index2) => (list[index1], list[index2]) = (list[index2], list[index1]);
    public static void ArrayInit(int[] list, int value) => Array.Fill(list, value);
    public static string LT(string text) => Language.TranslateText(text, tabCheck: true);

    // These only put the argument into the text, without translating it.
    public static string LT(string text, long arg) => StringUtil.Replace(text, arg.ToString());

    public static string LT(string text, string arg) => StringUtil.Replace(text, arg);

    public void ReloadImageAnimation()
    {
        for (int id = 0; id < RSRES_END; id++) AddImageAnimation(id);
    }

    public long GetMoney() => 0;

    public void DrawHorizontalMeter(Graphics g, int sebId, int x, int y, int ratio, int frame, int gaugeAnchor) =>
        DrawHorizontalMeter(g, resCom, sebId, x, y, ratio, frame, gaugeAnchor);

    /// <summary>Red when it's low.</summary>
    public void DrawHorizontalRedZoneMeter(Graphics g, ResourceManager res, int sebId, int x, int y, int ratio, int redZoneRatio) =>
        DrawHorizontalMeter(g, res, sebId, x, y, ratio, redZoneRatio >= ratio ? 1 : 0);

    /// <summary>Draws a box with a line of shade on the right and at the bottom.</summary>
    public static void DrawShadedBox(Graphics g, int x, int y, int w, int h, int borderColor, int bgColor, int shadeColor)
    {
        // The order matters: the shade's frame is drawn at full size, then the border from the
        // same corner but one smaller each way. The border covers the shade on the left and at the
        // top, and leaves it visible on the other two sides.
        g.DrawRect(x, y, w, h, shadeColor);
        g.DrawRect(x, y, w - 1, h - 1, borderColor);
        g.FillRect(x + 1, y + 1, w - 2, h - 2, bgColor);
    }

    /// <summary>Draws a box with several borders, one inside the other.</summary>
    public static void DrawBox3(Graphics g, int x, int y, int width, int height, int[] borderColors, int bgColor)
    {
        // The first colour is the outermost border, and each next one lies a pixel further in.
        // With three colours and a width of 40, the borders are 40, 38 and 36 wide, and the fill
        // is 34 wide from x + 3. An empty array leaves just the fill.
        int count = borderColors.Length;
        for (int i = 0; i < count; i++) g.DrawRect2(x + i, y + i, width - 2 * i, height - 2 * i, borderColors[i]);
        g.FillRect(x + count, y + count, width - 2 * count, height - 2 * count, bgColor);
    }

    public static void DrawTextBox(Graphics g, string str, int textColor, int centerX, int y, int width, int[] borderColors, int bgColor)
    {
        // The box has a fixed height of 19 and is placed by its middle, so that the text, which is
        // anchored at the same centerX, stays centred whatever the width is.
        DrawBox3(g, centerX - width / 2, y, width, 19, borderColors, bgColor);
        g.DrawString(str, centerX, y + 4, Graphics.ANCHOR_CENTER, textColor);
    }

    /// <summary>Fills a rectangle, and draws a finger that points at it.</summary>
    public static void FillRectWithFinger(Graphics g, int x, int y, int width, int height, int color)
    {
        g.FillRect(x, y, width, height, color);
        // The finger overlaps the right edge by 4 and sits about half way down: a rectangle at 10,
        // 20 of 100 by 30 puts it at 106, 31.
        GetInstance().resCom.DrawSeb(g, x + width - 4, y + height / 2 - 4, ResCom.FingerEntry);
    }

    /// <summary>Each layer's picture is mirrored by itself, and stays where it is in the sprite.</summary>
    public void DrawSebFlip(Graphics g, int x, int y, ResourceManager res, int sebId, int frame, int flipmode)
    {
        Seb seb = res.seb[sebId];
        for (int layer = 0; layer < seb.GetLayersNum(); layer++)
        {
            // Layers without a cell in this frame, or with a negative picture id, have nothing to
            // draw.
            if (seb.GetSprite(frame, layer) is not { } cell || cell[Seb.SP_TEX_ID] < 0) continue;
            g.SetFlipMode(flipmode);
            DrawCell(g, seb, x, y, cell);
            // The flip mode belongs to the Graphics, so it's put back after each layer. Otherwise
            // whatever is drawn next would be mirrored too.
            g.SetFlipMode(Graphics.FLIP_NONE);
        }
    }

    public void DrawSebScale(Graphics g, int x, int y, Seb seb, int frame, int scale) => DrawSebScaleLine(g, x, y, seb, frame, layer: -1, scale);

    /// <summary>Draws pixel by pixel, and each of them at several slightly different angles, so that no gaps remain between them.</summary>
    public static void DrawRotateImage(Graphics g, Image image, int dx, int dy, int sx, int sy, int width, int height, int angle, int quality)
    {
        // Each source pixel is drawn quality + 1 times, at angles 2 apart that end with the wanted
        // one: quality 2 gives angle - 4, angle - 2 and angle. The cost grows quickly, as a 10 by
        // 10 picture with quality 3 takes 400 DrawImage calls. A negative quality draws nothing.
        for (int r = height - 1; r >= 0; r--)
            for (int c = width - 1; c >= 0; c--)
                for (int i = 0, a = angle - 2 * quality; i <= quality; i++, a += 2)
                {
                    float cos = FastMath.Cos(a), sin = FastMath.Sin(a);
                    // Measures the pixel from the middle of the source, so the picture turns
                    // around its centre, and dx, dy is where that centre lands.
                    int bx = c - width / 2, by = r - height / 2;
                    g.DrawImage(image, dx + (int)(cos * bx - sin * by), dy + (int)(sin * bx + cos * by), sx + c, sy + r, 1, 1);
                }
    }

    public void DrawCharaFace(Graphics g, int x, int y, int sebId, int frame, int imgId, int scale)
    {
        // Cuts the person down to a square of 24 that ends at y, while the sprite is placed 11
        // below: for y = 100 the square covers rows 76 to 99 and the sprite is drawn at 111. The
        // push needs its matching pop, or later drawing would stay clipped.
        g.PushImageClip(x - 12, y - 24, 24, 24);
        DrawChara(g, x, y + 11, sebId, frame, imgId, scale);
        g.PopImageClip();
    }

    /// <summary>Draws a resident. The sprite's layers with picture 0 show the gadget in the hand.</summary>
    public void DrawHumanImg(Graphics g, int x, int y, int sebId, int frame, int imgId, int scale, int gadgetId)
    {
        Seb seb = resBody.seb[sebId];
        // Lets callers pass a counter that just keeps rising, as the animation starts over after
        // its last frame.
        frame %= seb.GetMaxFrame();
        for (int layer = 0; layer < seb.GetLayersNum(); layer++)
        {
            if (seb.GetSprite(frame, layer) is not { } cell) continue;
            // A negative gadgetId falls back to picture 0 of the gadgets. The other layers take
            // the picture imgId, whatever picture id the cell itself names.
            Image? image = cell[Seb.SP_TEX_ID] == 0 ? resGadget.GetImage(Math.Max(gadgetId, 0)) : resBody.GetImage(imgId);
            DrawPart(g, image, x, y, cell, scale);
        }
    }

    /// <summary>
    /// Looks at the first layer only, and answers null when the frame has no cell there or the cell
    /// has no picture (-1).
    /// </summary>
    public static Image? GetImage(Seb seb, int frame) =>
        seb.GetSprite(frame, 0) is { } cell && cell[Seb.SP_TEX_ID] != -1 ? seb.GetImage(cell[Seb.SP_TEX_ID]) : null;

    public static string GetCountry() => JLocale.GetDefault().GetCountry();
    public static bool IsJp() => GetCountry() == "JP";
    public static bool IsAmazon() => Config.BUILD_TYPE == 1;

    /// <summary>
    /// Stores the score as it is, even if it's lower than the old one, so the comparison is up to
    /// the caller.
    /// </summary>
    public void UpdateMapHighscore(int mapDataId, int score) => GetSysGame(mapDataId).ints![SYSGAMESAVEI_HIGHSCORE] = score;
    public int GetMapHighscore(int mapDataId) => GetSysGame(mapDataId).ints![SYSGAMESAVEI_HIGHSCORE];

    /// <summary>0 when the game's summary has no rank in it.</summary>
    public int GetMapRank(int mapDataId) => GetSysGame(mapDataId).ints is { Length: > SYSGAMESAVEI_RANK } ints ? ints[SYSGAMESAVEI_RANK] : 0;

    /// <summary>Answers an array in which each row has its id as its index.</summary>
    public static T?[] AdjustDataList<T>(IReadOnlyCollection<T> list) where T : BaseData
    {
        // The size comes from the highest id: ids 1 and 3 give four places, with null at 0 and 2.
        // DefaultIfEmpty supplies a 0 so that Max doesn't throw on an empty list, which gives one
        // empty place. If two rows share an id, the later one stays.
        var rows = new T?[list.Select(row => row.id_).DefaultIfEmpty().Max() + 1];
        foreach (T row in list) rows[row.id_] = row;
        return rows;
    }

    /// <summary>By the name of its archive.</summary>
    public ResourceManager? GetResourceManager(string name) =>
        GetResourceManager(Math.Max(Array.LastIndexOf(ResourceIds.RSFILENAMESS[1], name), 0));

    public long GetMoneyHighScore() => sysSave.lngs![SYSSAVEL_MONEY_HIGHSCORE];
    public void SetMoneyHighScore(long score) => sysSave.lngs![SYSSAVEL_MONEY_HIGHSCORE] = score;
    public long GettMoneyNetHighScore() => sysSave.lngs![SYSSAVEL_MONEY_NET_HIGHSCORE];
    public void SettMoneyNetHighScore(long score) => sysSave.lngs![SYSSAVEL_MONEY_NET_HIGHSCORE] = score;

    public static byte[] CgiRegist(string? cm, string? r) => Http.Connect(CgiRegistURL(cm, r), null, check: true);

    /// <summary>Downloads a data file from the server, and answers the pieces that it consists of.</summary>
    public static byte[][] PhpDlFile(string? dir, string file) =>
        Http.Connect(Config.URL_DATA + (dir == null ? "" : dir + "/") + file + ".dat", null, check: false, split: true);

    /// <summary>
    /// Sounds are stopped by the same method as music, and StopAllSe also comes through here for
    /// each entry of SE.
    /// </summary>
    public void StopSe(int se) => StopBgm(se);

    public void StopAllSe()
    {
        foreach (int se in SE) StopSe(se);
    }

    public bool PopForms(int num)
    {
        // Goes down from the top of the stack, so the indexes still to be visited stay valid when
        // a form above them goes away. Asking for more forms than there are simply ends at the
        // bottom.
        for (int i = formMan_.GetFormsNum() - 1; i >= 0 && num > 0; i--, num--) formMan_.GetForm(i).Pop();
        return true;
    }

    public void RemoveSubForm(int subFormType) => RemoveSubForm(subFormType, null);

    /// <summary>Takes the lowest menu of a type out of the stack.</summary>
    public void RemoveSubForm(int subFormType, SubForm? notRemoveSubForm)
    {
        foreach (FormBase form in formMan_.EnumerateForms())
        {
            if (form is not SubForm menu || menu.type_ != subFormType || menu == notRemoveSubForm) continue;
            formMan_.RemoveForm(menu);
            Log.Println("SubForm type = " + subFormType + " 削除");
            // Leaving right after the removal matters: the loop must not go on over a collection
            // that has just been changed. It also limits each call to one menu.
            return;
        }
    }

    /// <summary>The tables whose state is shared by all games of a device: none at present.</summary>
    public static SavedTable[] GetShareDataList() => [];

    public void LoadShareData() => DeserializeData(GetShareDataList(), sysSave, share: true);

    /// <summary>
    /// Calls Share on each row of the tables from GetDataList, and passes over ids without a row.
    /// </summary>
    public void ShareGameData()
    {
        foreach (SavedTable table in GetDataList())
            foreach (BaseData? row in table.Rows) row?.Share();
    }

    /// <summary>
    /// Gives each table a stream of its own and puts the bytes into the property under the table's
    /// Block, so blocks must differ within a list and bins must already have room for them. This
    /// fills the property in memory only. The share flag picks which of a row's two formats is
    /// written, and reading must use the same one.
    /// </summary>
    public void SerializeData(SavedTable[] list, Property property, bool share)
    {
        foreach (SavedTable table in list)
        {
            var stream = new ByteArrayOutputStream();
            WriteRows(table.Rows, stream, (row, data) =>
            {
                if (share) row.SerializeShare(data);
                else row.Serialize(data);
            });
            property.bins![table.Block] = stream.ToByteArray();
            // Counts the tables written.
            saveLine_++;
        }
    }

    public int[] TransormTopView(int isoX, int isoY) => Set(transormTopView_tmp, TransormTopViewX(isoX, isoY), TransormTopViewY(isoX, isoY));

    /// <summary>
    /// Together with TransormTopViewY this undoes TopViewToScreenPos for a point at height 0
    /// without the camera. Screen point 20, 30 gives 30 + 10 = 40 and 30 - 10 = 20, and going back,
    /// 40 - 20 is 20 and (40 + 20) / 2 is 30.
    /// </summary>
    public static int TransormTopViewX(int isoX, int isoY) => isoY + isoX / 2;

    public static int TransormTopViewY(int isoX, int isoY) => isoY - isoX / 2;

    /// <summary>
    /// A step along xi leads right and down, and one along yi leads left and down. Cell 3, 1 thus
    /// lies at 2 * stepX, 4 * stepZ.
    /// </summary>
    public static int GetIsometricX(int xi, int yi) => (xi - yi) * MainMap.stepX;

    public static int GetIsometricY(int xi, int yi) => (xi + yi) * MainMap.stepZ;

    public int[] GetIsometric(int xi, int yi) => Set(getIsometricView_tmp, GetIsometricX(xi, yi), GetIsometricY(xi, yi));

    public int[] GetCellCenter(int xi, int yi) => GetCellCenter(xi, yi, 0, 0);

    /// <summary>
    /// The offsets follow the cell's own axes: one unit of ofsx moves 2 right and 1 down, one of
    /// ofsy 2 left and 1 down.
    /// </summary>
    public int[] GetCellCenter(int xi, int yi, int ofsx, int ofsy) => Set(getCellCenter_tmp,
        GetIsometricX(xi, yi) + (ofsx - ofsy) * 2 + MainMap.stepX, GetIsometricY(xi, yi) + ofsx + ofsy + MainMap.stepZ);

    public int[] GetCellLocation(int x, int y) => GetCellLocation(x, y, MainMap.stepX, MainMap.stepZ);

    /// <summary>
    /// Where two lines along the map's cells cross on the screen: one through each point. With <c>side</c> the first point's line leads
    /// down to the right and the second's up to the right, otherwise the other way round.
    /// </summary>
    public int[] GetCrossPoint(int x1, int y1, int x2, int y2, bool side)
    {
        // The lines fall or rise by 1 for every 2 across, so y - x / 2 or y + x / 2 is the height
        // at which a line meets x = 0. The difference of the two heights is the crossing's x, and
        // their mean is its y. For 0, 0 and 40, 0 the heights with side are 0 and 20, which gives
        // 20, 10. Without side the result is 20, -10.
        int h1 = x1 / 2, h2 = x2 / 2;
        return side
            ? Set(crossPointTmp_, y2 + h2 - (y1 - h1), (y2 + h2 + y1 - h1) / 2)
            : Set(crossPointTmp_, y1 + h1 - (y2 - h2), (y1 + h1 + y2 - h2) / 2);
    }

    public static Pos TopViewToScreenPos(World world, float x, float y, float z, bool offsetsByCamera)
    {
        // Here y is the height above the ground, which moves a point straight up on the screen:
        // 40, 5, 20 becomes 20, 25.
        var pos = new Pos((int)(x - z), (int)((x + z) * 0.5f - y));
        if (!offsetsByCamera) return pos;
        PositionComponent camera = world.camera.position;
        return new Pos(pos.x - (int)camera.x, pos.y - (int)camera.y);
    }

    /// <summary>
    /// A missing position gives 0, 0 even when the camera is to be taken into account, so it can't
    /// be told from a real point there.
    /// </summary>
    public static Pos PositionComponentToScreenPos(World world, PositionComponent? position, bool offsetsByCamera) =>
        position == null ? new Pos(0, 0) : TopViewToScreenPos(world, position.x, position.y, position.z, offsetsByCamera);

    public int[] GetBRectSeb(Seb seb, int x, int y, int frame)
    {
        short[] rect = seb.GetBoundingRect(frame);
        (getBRectSeb_tmp[0], getBRectSeb_tmp[1], getBRectSeb_tmp[2], getBRectSeb_tmp[3]) = (x + rect[0], y + rect[1], rect[2], rect[3]);
        // This is the same array on every call, so a second call overwrites the first result. Copy
        // the numbers if both are needed. They are left, top, width and height.
        return getBRectSeb_tmp;
    }

    public int[] DrawCommand(Graphics g, string str, int x, int y, int w, int anchor, bool active, bool cursor, lumet.tarn.form.FormBase? form)
    {
        int height = g.GetFont(null).GetHeight();
        if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) y += height / 2;
        else if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) y += height;
        int[] bar = Set(drawCommand_tmp, x, y - 1, w, height + 2);
        if (active) FillCommand(g, bar, COLOR_COMMAND_TEXT);
        // The bar is already fixed at the given x, and only the text moves within its width: for x
        // = 10 and w = 80 it's anchored at 10, 50 or 90.
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) x += w / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) x += w;
        g.DrawString(str, x, y, anchor);
        return bar;
    }

    /// <summary>Draws a frame that grows and shrinks by a dot.</summary>
    public void DrawCursorRect(Graphics g, int x, int y, int width, int height, int frame)
    {
        // Switches between 0 and 1 every ten frames: 0 for frames 0 to 9, 1 for 10 to 19.
        int grow = frame / 10 % 2;
        for (int i = 3; i >= 0; i--)
        {
            int edge = grow + i;
            // Four frames lie inside each other, drawn from the outside in. The outermost and
            // innermost share one colour, and the two between have the other.
            g.DrawRect2(x - edge, y - edge, width + 2 * edge, height + 2 * edge, i is 3 or 0 ? cursorOuter_ : cursorInner_);
        }
    }

    public void InsertZSortNum(int id, int res, int depth, int seb, int x, int y, string value, int anchor)
    {
        int width = Lib.MeasureNumImageWidth(value, seb);
        // The pieces are placed one by one from the left, so the anchor is turned into a left edge
        // beforehand.
        if ((anchor & Graphics.ANCHOR_CENTER) != 0) x -= width / 2;
        else if ((anchor & Graphics.ANCHOR_RIGHT) != 0) x -= width;
        bool comma = false;
        foreach (char c in value)
        {
            if (c == ',')
            {
                comma = true;
                continue;
            }
            // Digits use the frame of their own value, and a few signs have frames further on. Any
            // other character, a minus sign included, is skipped and moves nothing along.
            int frame = c switch { >= '0' and <= '9' => c - '0', '+' => 14, '%' => 23, '万' => 12, '人' => 20, _ => -1 };
            if (frame == -1) continue;
            InsertZSortObject(id, res, depth, seb, frame, x, y);
            if (GetResourceManager(res)?.seb[seb].GetSprite(frame, 0) is { } sprite) x += sprite[Seb.SP_W];
            // A comma adds no width: it's drawn over the edge between two digits.
            if (comma) InsertZSortObject(id, res, depth, seb, 11, x - 2, y);
            comma = false;
        }
    }

    /// <param name="rate">In percent.</param>
    public void InsertZSortGauge(long id, int res, int depth, int seb, int x, int y, int rate, bool horizontal)
    {
        // Layer 1 of frame 0 is the filling, and its cell gives the size of a full gauge. Without
        // it nothing is inserted, not even the background.
        if (GetResourceManager(res)?.seb[seb].GetSprite(0, 1) is not { } fill) return;
        (int sx, int sy, int sw, int sh) = (fill[Seb.SP_U], fill[Seb.SP_V], fill[Seb.SP_W], fill[Seb.SP_H]);
        InsertZSortObject(0, res, depth, seb, 0, x, y);
        int length = rate * (horizontal ? sw : sh) / 100;
        // Keeps a small rate visible: 1 percent of 40 rounds down to 0 and is raised to 1, while a
        // rate of 0 stays empty.
        if (rate >= 1) length = Math.Max(length, 1);
        // The filling goes one depth above the rest and is cut from the picture, not squeezed. A
        // horizontal one grows from the left. A vertical one grows from the bottom, so its target
        // and its source both start lower: with a height of 40 and 25 percent, 10 rows are taken
        // from 30 rows down.
        if (horizontal) InsertZSortObject(0, res, depth + 1, seb, 0, x, y, length, h: sh, sx, sy, swidth: length, sheight: sh, layer: 1);
        else InsertZSortObject(0, res, depth + 1, seb, 0, x, y + sh - length, sw, h: length, sx, sy: sy + sh - length, swidth: sw, sheight: length, layer: 1);
    }

    /// <summary>Why the last request failed.</summary>
    public static string GetHttpErrorText() => Http.GetErrorText();

    public static byte[] SerializeImageAtlas()
    {
        var stream = new ByteArrayOutputStream();
        ext.util.ImageAtlasUtil.WriteHints(stream);
        return stream.ToByteArray();
    }

    /// <param name="clearHint">Has no effect.</param>
    public static void InitImageAtlas(bool clearHint) => lumet.tarn.ui.ImageAtlasManager.GetInstance().SetEnable(false);

    public void DrawZSortObjectDepths(Graphics g, int type) { }
}
