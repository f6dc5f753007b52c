/*
 * Runs a script one line at a time: the first int is the command, the rest are its arguments.
 * ExecuteScript handles commands that answer with a screen and passes the rest to ExecuteQuietly.
 * Screens go through Show, which either pushes them at once or puts them into the map's delayed
 * list. Between RandomPickupBegin and RandomPickupEnd lines are only collected; EndPickup then
 * draws some of them and sends each through ExecuteScript again.
 */
using lumet.tarn.form;

namespace main;

// The single commands of scripts.
public sealed partial class AppData
{
    /// <summary>
    /// Fills the menu argument of CreateOpenProduction where the production isn't about a menu.
    /// </summary>
    private const int NoMenu = -1;

    /// <summary>True while lines of a script are collected, some of which are then picked at random. Until then none of them runs.</summary>
    public bool isRandomPickup_;
    /// <summary>
    /// How many of the collected lines will run; set by BeginPickup and read by EndPickup.
    /// </summary>
    public int randomPickupNum_;
    /// <summary>
    /// Static, and so shared by all instances, while the flag and the number above belong to one.
    /// </summary>
    private static readonly List<EventScript> randomPickupEventScripts_ = [];

    /// <summary>A line that waits for a random pick.</summary>
    public readonly record struct EventScript(int[] Scr, string Arg, int CharaIndex);

    /// <returns>The screen that the command opened; null for most.</returns>
    public FormBase? ExecuteScript(int[] line, string arg = "", int charaIndex = -1)
    {
        if (line.Length == 0) return null;
        var type = (Script.Type)line[0];
        // Only RandomPickupEnd gets through while lines are collected. Even another
        // RandomPickupBegin is stored like any line, so the first end closes the block.
        if (isRandomPickup_ && type != Script.Type.RandomPickupEnd)
        {
            randomPickupEventScripts_.Add(new EventScript(line, arg, charaIndex));
            return null;
        }
        // The amount isn't always in the same place: Coin has it in line[1], while Point has an id
        // there and the amount in line[2]. A line with too few entries throws here.
        return type switch
        {
            Script.Type.RandomPickupBegin => BeginPickup(line[1]),
            Script.Type.RandomPickupEnd => EndPickup(),
            Script.Type.Coin => ShowGet(GetEventType.Coin, dataId: -1, line[1], EventMessageData.ID_GET_COIN),
            Script.Type.Point => ShowGet(GetEventType.Point, line[1], line[2], EventMessageData.ID_GET),
            Script.Type.Item => ShowGet(GetEventType.Item, line[1], line[2], line[3]),
            Script.Type.Building => ShowGet(GetEventType.Chip, line[1], line[2], line[3]),
            Script.Type.Equip => ShowGet(GetEventType.Equip, line[1], line[2], line[3]),
            Script.Type.Skill => ShowGet(GetEventType.Skill, line[1], line[2], line[3]),
            Script.Type.Valuable => ShowGet(GetEventType.valuable, line[1], line[2], line[3]),
            Script.Type.Job => GiveJob(line[1], line[2]),
            Script.Type.Talk => Show(charaIndex == DefaultSpeaker
                ? SubForm.MakeTalkForm(line[1], arg)
                : SubForm.MakeTalkForm(line[1], charaIndex, arg)),
            Script.Type.EventMsg => Show(SubForm.MakeEvent(line[1], arg)),
            _ => ExecuteQuietly(type, line),
        };
    }

    private FormBase? ShowGet(GetEventType type, int dataId, int num, int message) => Show(SubForm.CreateGetEvent(type, dataId, num, message));

    /// <summary>
    /// Opens a menu above the others; null does nothing. Some news opens later: when fast-forward has ended, or when the player does nothing on the map.
    /// </summary>
    public FormBase? Show(MyFormBase? form)
    {
        // There are two separate grounds for a delay. A ResearchFind waits if there is a map that
        // awaits presents or holds news. During fast-forward, any form that counts as news waits,
        // unless it is also an IGift.
        if (form is ResearchFind && frmGame_ is { } map && (map.AwaitsPresents || map.HoldsNews())
            || IsFastForward && form is INews { IsNews: true } and not IGift)
            frmGame.delayForms_.AddElement(form);
        else if (form != null) Push(form);
        // The form is answered even if it was only delayed, so a result that isn't null doesn't
        // prove that the screen is open.
        return form;
    }

    private FormBase? BeginPickup(int num)
    {
        isRandomPickup_ = true;
        randomPickupNum_ = num;
        // Starts from an empty list, so that the draw covers only the lines of this block.
        randomPickupEventScripts_.Clear();
        return null;
    }

    private FormBase? EndPickup()
    {
        // Has to be reset before the loop below, or ExecuteScript would collect the picked lines
        // again and run none.
        isRandomPickup_ = false;
        // The array is a copy, so the shared list can be cleared at once, and a picked line that
        // starts a new pickup can't disturb the loop.
        EventScript[] picked = [.. randomPickupEventScripts_.Shuffle()];
        randomPickupEventScripts_.Clear();
        FormBase? form = null;
        // Asking for 3 out of 2 lines runs both; a number of 0 or less runs none. Each screen is
        // shown as its line runs, but only the last line's result is answered.
        for (int i = 0; i < Math.Min(randomPickupNum_, picked.Length); i++)
            form = ExecuteScript(picked[i].Scr, picked[i].Arg, picked[i].CharaIndex);
        return form;
    }

    private FormBase? GiveJob(int jobId, int recruitChances)
    {
        // A job that isn't found yet hands its recruit chances to the screen that announces it;
        // for a known job they are added directly, without a screen.
        if (Data.jobData[jobId].isUnfound) return Show(new NewJobFind(jobId, recruitChances) { IsAnnounced = true });
        Data.jobData[jobId].AddRecruitChance(recruitChances);
        return null;
    }

    /// <summary>Runs a command and always answers null, even if the command opens a screen.</summary>
    private FormBase? ExecuteQuietly(Script.Type type, int[] line)
    {
        // A command without a case here does nothing, so an unknown type passes without an error.
        switch (type)
        {
            case Script.Type.Event:
                ExecEvent(line[1], argi: null, "", DefaultSpeaker, follows: true);
                break;
            case Script.Type.MenuOpen:
                Show(SubForm.CreateOpenProduction(SubForm.PRODUCTION_MODE_MENU, line[1]));
                break;
            case Script.Type.EnableDangeon:
                SetStartFlag((int)StartFlag.DungeonGeneration, on: true);
                break;
            case Script.Type.EnableRankExpGet:
                SetStartFlag((int)StartFlag.RankPointGet, on: true);
                break;
            case Script.Type.EnableVisitor:
                SetStartFlag((int)StartFlag.VisitorGeneration, on: true);
                break;
            case Script.Type.EnableResident:
                SetStartFlag((int)StartFlag.ResidentAdd, on: true);
                break;
            case Script.Type.EnableHighSpeed:
                Show(SubForm.CreateOpenProduction(SubForm.PRODUCTION_MODE_HIGH_SPEED, NoMenu));
                SetStartFlag((int)StartFlag.HighSpeed, on: true);
                break;
            case Script.Type.EnableBuildSkip:
                SetStartFlag((int)StartFlag.BuildSkip, on: true);
                break;
            case Script.Type.EnableGacha:
                Show(SubForm.CreateOpenProduction(SubForm.PRODUCTION_MODE_GACHA, NoMenu));
                SetStartFlag((int)StartFlag.GachaStart, on: true);
                break;
            case Script.Type.EnableRealm:
                Show(SubForm.CreateStartRealm());
                SetStartFlag((int)StartFlag.RealmStart, on: true);
                break;
            case Script.Type.OpenFlag:
                // The argument is the position of a bit, not a mask: 3 sets the flag with the
                // value 8. Positions run from 0 to 31, as an int shift uses only the low five bits
                // of the count.
                SetSaveFlag(1 << line[1], on: true);
                break;
            case Script.Type.Variable:
                SetVariableTag(line[1], line[2]);
                break;
            case Script.Type.String:
                SetStringTag(line[1], line[2]);
                break;
            case Script.Type.FindResearch:
                var researches = Worlds.Instance.Main.GetSystem<ResearchSystem>();
                // The pattern also fails on null, so a subject that isn't there is skipped just
                // like one that is already found.
                if (researches.SearchResearch(Data.researchData[line[1]]) is { data.isFound: false } research)
                    researches.FindResearch(research);
                break;
            case Script.Type.CameraMoveFacility:
                // Facilities in the fog are the last to which the map scrolls, as the player couldn't see them.
                AreaSystem areas = Worlds.Instance.Main.GetSystem<AreaSystem>();
                // False sorts before true, so explored places come first, and the stable sort
                // keeps the list's order within both groups. The index in line[2] counts in this
                // new order.
                ScrollTo(
                    Worlds.Instance.Main.GetSystem<FacilitySystem>().GetFacilityList()
                        .OrderBy(e => areas.GetAreaState(e.cell.xi, e.cell.yi) != AreaData.STATE_EXPLORED),
                    entity => entity.facility.data.id == line[1], line[2]);
                break;
            case Script.Type.CameraMoveResident:
                ScrollTo(RealmSystem.GetResidents(Worlds.Instance.Main, includeFriend: true), entity => entity.human.jobId == line[1], line[2]);
                break;
            case Script.Type.Stamina:
                // The argument is a percentage: 25 with a maximum of 200 adds 50. Dividing it by
                // 100 first would give 0 for anything below 100.
                AddStamina(GetMaxStamina() * line[1] / 100);
                break;
            case Script.Type.AreaGroupOpen:
                Worlds.Instance.Main.GetSystem<AreaSystem>().ToPlayable(line[1]);
                break;
            case Script.Type.House:
                Data.houseData[line[1]].Find(true);
                break;
            case Script.Type.ReleaseAllAnimals:
                // The table can have empty entries, which the pattern skips along with everything
                // that isn't an animal.
                foreach (MonsterData? row in Data.monsterData)
                    if (row is { type: MonsterData.TYPE_ANIMAL } && row.Check(MonsterData.FLAG_FOR_ZOO))
                        row.DisableUnreleased();
                break;
        }
        return null;
    }

    /// <summary>
    /// Scrolls the map to one of the entities that match: to the first when there are too few for the index. The map stays where
    /// it is when the player can see the place already.
    /// </summary>
    private static void ScrollTo(IEnumerable<Entity> entities, Predicate<Entity> match, int index)
    {
        // Gathers all matches first, since the fallback needs to know how many there are.
        List<Entity> found = [];
        foreach (Entity entity in entities)
            if (match(entity)) found.Add(entity);
        if (found.Count == 0) return;
        // With 3 matches, index 2 takes the third, and 3 falls back to the first. The index must
        // not be negative.
        CellComponent cell = found[index < found.Count ? index : 0].cell;
        CameraScrollSystem camera = Worlds.Instance.Main.GetSystem<CameraScrollSystem>();
        if (!camera.IsInSight(cell.xi, cell.yi)) camera.StartScrollCamera(cell.xi, cell.yi);
    }
}
