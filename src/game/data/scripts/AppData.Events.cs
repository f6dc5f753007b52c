using lumet.tarn.form;

namespace main;

// Running events and their scripts, whole or in parts.
public sealed partial class AppData
{
    private const int DefaultSpeaker = -1, GreatPurse = 100;

    /// <summary>Scripts that have paused. They're saved with the game.</summary>
    public List<DelayEvent> delayEvents_ = [];

    /// <param name="argi">A script line. It runs in place of each line of the event's script that has the same type.</param>
    /// <param name="arg">Fills the texts, its parts separated by tabs.</param>
    /// <param name="charaIndex">Who speaks; -1 for the one whom the talk names.</param>
    /// <returns>The screen that the script's last line has opened; null if it has opened none.</returns>
    public FormBase? ExecEvent(int id, int[]? argi = null, string arg = "", int charaIndex = -1) => ExecEvent(id, argi, arg, charaIndex, follows: false);

    /// <summary>Runs an event that isn't the answer to something the player did: its words may be told at the edge of the map, without a window.</summary>
    internal void ExecUnasked(int id, string arg) => ExecEvent(id, argi: null, arg, DefaultSpeaker, follows: true);

    /// <param name="follows">Whether something else in the game has caused the event, and not the player.</param>
    private FormBase? ExecEvent(int id, int[]? argi, string arg, int charaIndex, bool follows)
    {
        if (FindEvent(id) is not { } row || row.onceLimit && row.isExecuted) return null;
        row.AddExeCount(1);
        // Players who skip events miss only the words of events that come by themselves. They still see what the game says to something that they did.
        int[][]? script = EventSystem.GetScript(row);
        bool isUnasked = follows || row.termScript is { Length: > 0 };
        if (IsEventCut() && isUnasked) script = script?.Where(line => !IsTalk(line)).ToArray();
        return ExecuteScript(script, argi, 0, arg, charaIndex, isUnasked);
    }

    private static bool IsTalk(int[] line) => line is [(int)Script.Type.Talk or (int)Script.Type.EventMsg, ..];

    /// <summary>Whether the event lets the player do something new. Other events only talk and bring presents, which can wait.</summary>
    internal static bool OpensSomething(int id) => OpensButton(id) || HasLine(id, line => line is
    [
        (int)Script.Type.Job or (int)Script.Type.House or (int)Script.Type.FindResearch or (int)Script.Type.ReleaseJob or (int)Script.Type.AreaGroupOpen
            or (int)Script.Type.CameraMoveFacility or (int)Script.Type.CameraMoveResident, ..,
    ]);

    /// <summary>Whether the event brings a new button or opens a part of the game.</summary>
    internal static bool OpensButton(int id) => HasLine(id, BringsButton);

    private static bool BringsButton(int[] line) => line is
    [
        (int)Script.Type.MenuOpen or (int)Script.Type.EnableDangeon or (int)Script.Type.EnableRankExpGet or (int)Script.Type.EnableVisitor
            or (int)Script.Type.EnableResident or (int)Script.Type.EnableHighSpeed or (int)Script.Type.EnableBuildSkip or (int)Script.Type.EnableGacha
            or (int)Script.Type.EnableRealm, ..,
    ];

    private static bool HasLine(int id, Predicate<int[]> isMeant) => FindEvent(id)?.execScript is { } script && Array.Exists(script, isMeant);

    private static EventData? FindEvent(int id)
    {
        if ((uint)id >= (uint)Data.eventData.Length) Log.Println("ID[" + id + "] のイベントのサイズが 0 です。");
        else if (Data.eventData[id] is { } row) return row;
        else Log.Println("ID[" + id + "] のイベントは、null です。");
        return null;
    }

    public bool IsFirstExecEvent(int id) => (uint)id < (uint)Data.eventData.Length && Data.eventData[id] is { isExecuted: false };

    /// <summary>Runs a script from a line on. A pause ends the run; the rest waits in <see cref="delayEvents_"/>.</summary>
    public FormBase? ExecuteScript(int[][]? script, int[]? argi = null, int line = 0, string arg = "", int charaIndex = -1) =>
        ExecuteScript(script, argi, line, arg, charaIndex, isUnasked: false);

    private FormBase? ExecuteScript(int[][]? script, int[]? argi, int line, string arg, int charaIndex, bool isUnasked)
    {
        FormBase? form = null;
        for (int next = line; next < (script?.Length ?? 0); next++)
        {
            int[] command = script![next];
            if (argi is [var type, ..] && command is [var own, ..] && own == type) command = argi;
            if (IsBetweenPresents(script, next)) continue;
            if (command is [(int)Script.Type.Delay or (int)Script.Type.CameraScroll, ..])
            {
                delayEvents_.Add(new DelayEvent(script, next + 1, Pause(command), argi));
                return form;
            }
            if (isUnasked && IsSmallTalk(script, next))
            {
                SubForm.MakeTalkForm(command[1], arg).TellInPassing();
                NoteLetter();
                continue;
            }
            form = ExecuteScript(command, arg, charaIndex);
            if (form is GetEvent present) (present.Source, present.Giver) = FindSource(script, next);
        }
        return form;
    }

    /// <summary>Finds out who gives a present: the character who spoke last before it in the script.</summary>
    private static (string? Text, CharaData? Giver) FindSource(int[][] script, int line)
    {
        for (int before = line - 1; before >= 0; before--)
            if (script[before] is [(int)Script.Type.Talk, var talk, ..])
                return Data.charaData[Data.talkData[talk].charaId] is { type: CharaData.TYPE_SPECIAL } giver
                    ? (Language.LT("From <0>", giver.name), giver) : default;
        return (IsKept(script) ? Language.LT("It had waited outside") : null, null);
    }

    /// <summary>Whether a talk is short: one page, or two unless many glints come with it.</summary>
    private static bool IsShort(int talk, int[][] part) => Data.talkData[talk].text is [_]
        || Data.talkData[talk].text is [_, _] && !Array.Exists(part, line => line is [(int)Script.Type.Coin, >= GreatPurse, ..]);

    /// <summary>
    /// Whether the words of a line are told at the edge of the map, without stopping the game. True for short words with which only presents come. Also true
    /// for words about a rank that the realm has passed already, unless a new button or a movement of the view comes with them.
    /// </summary>
    private static bool IsSmallTalk(int[][] script, int line)
    {
        if (script[line] is not [(int)Script.Type.Talk, var talk, ..]) return false;
        int begin = Array.FindLastIndex(script, line, IsLongPause) + 1, end = Array.FindIndex(script, line, IsLongPause);
        int[][] part = script[begin..(end < 0 ? script.Length : end)];
        return EventSystem.IsLate(talk) ? !Array.Exists(part, other => BringsButton(other) || MovesView(other))
            : IsShort(talk, part) && Array.TrueForAll(part, other => other == script[line] || IsPresent(other) || other is [(int)Script.Type.Delay, ..]);
    }

    private static bool MovesView(int[] line) => line is [(int)Script.Type.CameraMoveFacility or (int)Script.Type.CameraMoveResident, ..];

    private static bool IsLongPause(int[] line) => line is [(int)Script.Type.Delay, >= DelayEvent.LongPause];

    /// <summary>Whether a line is a short pause between two presents. It's left out, so that they share a page.</summary>
    private static bool IsBetweenPresents(int[][] script, int line) => script[line] is [(int)Script.Type.Delay, < DelayEvent.LongPause]
        && line > 0 && IsPresent(script[line - 1]) && line + 1 < script.Length && IsPresent(script[line + 1]);

    private static bool IsPresent(int[] line) => line is [(int)Script.Type.Coin or (int)Script.Type.Point or (int)Script.Type.Item
        or (int)Script.Type.Building or (int)Script.Type.Equip or (int)Script.Type.Skill, ..];

    /// <summary>How many updates the script waits at this command. A command that moves the camera is also carried out here.</summary>
    private static int Pause(int[] command)
    {
        if (command[0] == (int)Script.Type.Delay) return command[1];
        if (!CameraScrollSystem.duringCamera_)
            Worlds.Instance.Main.GetSystem<CameraScrollSystem>().StartScrollCamera(command[1], command[2]);
        return 0;
    }

    /// <summary>After the letter of an event the player can play on for so many updates before the next letter comes.</summary>
    internal const int LetterPause = 20 * Define.UPDATES_PER_SECOND;

    private int letterPause_;

    internal void NoteLetter() => letterPause_ = LetterPause;

    internal bool HasJustHadLetter => letterPause_ > 0;

    /// <summary>
    /// Called in each update. Scripts whose pause is over go on, until one of them opens a screen. Gifts also wait until the stores have room and the player
    /// has a quiet moment.
    /// </summary>
    public void ExecDelayEvent()
    {
        bool isGiftComing = false;
        if (letterPause_ > 0) letterPause_--;
        foreach (DelayEvent waiting in delayEvents_.ToArray())
        {
            bool isGift = waiting.isGift;
            if (isGift)
            {
                bool isSmall = !Gives(waiting.script, waiting.line, OpensPossibilities);
                if (isSmall && isGiftComing || waiting.isDue && Gives(waiting.script, waiting.line, IsTooMuch)) continue;
                isGiftComing |= isSmall;
                if (waiting.isDue && (HasJustHadLetter || IsFastForward || frmGame_ is { } map && (map.AwaitsPresents || map.HoldsNews()))) continue;
            }
            if (!waiting.CountDown() || Resume(waiting) == null && (frmGame_ == null || IsTopForm(frmGame_))) continue;
            if (isGift) NoteLetter();
            return;
        }
    }

    /// <summary>Runs an event as soon as the player does nothing on the map.</summary>
    internal void AnnounceEvent(int id) =>
        delayEvents_.Insert(0, new DelayEvent([[(int)Script.Type.Delay, DelayEvent.LongPause], [(int)Script.Type.Event, id]], line: 1, wait: 20, argi: null));

    internal bool IsFastForward => sysSave.ints![SYSSAVEI_GAME_SPEED] == GAME_SPEED_HIGH_SPEED;

    /// <summary>
    /// Lets a paused script go on. When it pauses again it keeps its place in the list, so that one chain of gifts ends before
    /// the next begins.
    /// </summary>
    private FormBase? Resume(DelayEvent waiting)
    {
        int place = delayEvents_.IndexOf(waiting);
        delayEvents_.RemoveAt(place);
        int others = delayEvents_.Count;
        FormBase? form = ExecuteScript(waiting.script, waiting.argi, waiting.line, "", DefaultSpeaker, waiting.isGift);
        List<DelayEvent> later = delayEvents_.GetRange(others, delayEvents_.Count - others);
        delayEvents_.RemoveRange(others, later.Count);
        delayEvents_.InsertRange(place, later);
        return form;
    }

    /// <summary>
    /// Called when a letter has moved to the map's edge because the player wanted to click on the map. What the letter promised, such as a building, comes at
    /// once, as the player may have meant to click on that. Scripts that do more than bring something go on waiting.
    /// </summary>
    internal void KeepPromises()
    {
        while (delayEvents_.Find(IsPromise) is { } waiting) Resume(waiting);
    }

    private static bool IsPromise(DelayEvent waiting) => !waiting.isGift && waiting.line < waiting.script?.Length
        && Array.TrueForAll([.. waiting.script[waiting.line..].TakeWhile(line => line is not [(int)Script.Type.Delay, ..])],
            line => IsPresent(line) || OpensPossibilities(line));

    /// <summary>Whether a script has a line of the wanted kind before its next long pause, also in an event that it runs.</summary>
    private static bool Gives(int[][]? script, int line, Predicate<int[]> isMeant)
    {
        for (int next = line; next < (script?.Length ?? 0) && !IsLongPause(script![next]); next++)
            if (isMeant(script[next]) || script[next] is [(int)Script.Type.Event, var id] && FindEvent(id) is { } row && !(row.onceLimit && row.isExecuted)
                && Gives(row.execScript, 0, isMeant))
                return true;
        return false;
    }

    /// <summary>Whether a line brings a new kind of building, house or job.</summary>
    private static bool OpensPossibilities(int[] line) => line is [(int)Script.Type.Building or (int)Script.Type.House or (int)Script.Type.Job, ..];

    /// <summary>Whether a line brings goods that the stores can't take now.</summary>
    private bool IsTooMuch(int[] line) => line switch
    {
        [(int)Script.Type.Item, var goods, var count, ..] => Data.itemData[goods] is { category: ItemData.CATEGORY_ITEM } item
            && FindTownWithRoom(item, count) == null,
        // An amount that would fill more than half of the stores needs only half of them free: the rest comes later.
        [(int)Script.Type.Point, var point, var amount] => GetMaxPoint(point, currentTown) is var most && most - GetPoint(point) < Math.Min(amount, most / 2),
        _ => false,
    };

    /// <summary>Takes from the player what the lines name: they are read as costs, not as gifts.</summary>
    public void ConsumeScript(int[][] script)
    {
        foreach (int[] line in script) ConsumeScript(line);
    }

    public void ConsumeScript(int[] line)
    {
        if (line.Length == 0) return;
        switch ((Script.Type)line[0])
        {
            case Script.Type.Coin:
                SubCoin(line[1], system.coin.MyCoin.LOGTYPE_GAME);
                break;
            case Script.Type.Point:
                SubPoint(line[1], line[2]);
                break;
            case Script.Type.Item:
                SubItem(null, Data.itemData[line[1]], line[2]);
                break;
            case Script.Type.Building:
                Data.facilityData[line[1]].SubStock(line[2]);
                break;
            case Script.Type.Valuable:
                Data.valuableData[line[1]].SubStock(line[2]);
                break;
        }
    }
}
