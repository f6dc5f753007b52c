/*
 * Describes the shape of script lines, which are a code followed by its arguments. Two
 * dictionaries, one for conditions and one for commands, give the kinds of arguments for each
 * code, and ScriptRules compares the length of a line with them. It then asks Fits about each
 * argument, which judges plain values itself and leaves ids to Find. OpensScreen and Pauses serve
 * the test of the order in which commands run. A new kind of argument that names a row needs an
 * entry in the enum and a case in Find, or no value ever fits it.
 */
using data;
using static ext.util.Script;
using Type = ext.util.Script.Type;

namespace content.check.rules;

/// <summary>What the lines of scripts look like: for each type the kinds of its arguments.</summary>
internal static class ScriptGrammar
{
    /// <summary>The arguments of conditions. Types that aren't listed never hold.</summary>
    public static readonly Dictionary<Type, Argument[]> Conditions = new()
    {
        [Type.RealDayOfWeek] = [Argument.Number],
        [Type.Point] = [Argument.Point, Argument.Number, Argument.Comparison],
        [Type.EventExeced] = [Argument.Event],
        [Type.Job] = [Argument.JobGroup],
        [Type.Build] = [Argument.Chip, Argument.Number, Argument.Comparison],
        [Type.AreaOpen] = [Argument.Area],
        [Type.Trophy] = [Argument.Trophy],
        [Type.Item] = [Argument.Item, Argument.Number, Argument.Comparison],
        [Type.PointFull] = [Argument.Point],
        [Type.HouseBuildNum] = [Argument.HouseOrAny, Argument.Number, Argument.Comparison],
        [Type.Researched] = [Argument.Research],
        [Type.FindResearch] = [Argument.Research],
        [Type.EquipNumByCategory] = [Argument.Number, Argument.Number, Argument.Comparison],
        [Type.TutorialComplete] = [Argument.Tutorial],
        [Type.BuildAndStockNum] = [Argument.Chip, Argument.Number, Argument.Comparison],
        [Type.RankPointFull] = [],
        [Type.OpenFlag] = [Argument.Number],
        [Type.FacilityLevel] = [Argument.Chip, Argument.Number, Argument.Comparison],
        [Type.FriendMonsterNum] = [Argument.Monster, Argument.Number, Argument.Comparison],
        [Type.Valuable] = [Argument.Valuable, Argument.Number, Argument.Comparison],
        [Type.CollectionNum] = [Argument.Number, Argument.Number, Argument.Comparison],
        [Type.FriendlyRateMoreThan1] = [],
    };

    /// <summary>
    /// The arguments of commands; a type that isn't listed is reported as no command. A type can be
    /// in both dictionaries with different arguments, so they must not be merged: Point takes two
    /// numbers here but also a comparison as a condition, and Job names a job here but a group of
    /// jobs there. An empty list means that the line is the code alone, so any further number is a
    /// fault.
    /// </summary>
    public static readonly Dictionary<Type, Argument[]> Commands = new()
    {
        [Type.Coin] = [Argument.Number],
        [Type.Point] = [Argument.Point, Argument.Number],
        [Type.Job] = [Argument.Job, Argument.Number],
        [Type.Item] = [Argument.Item, Argument.Number, Argument.Message],
        [Type.Talk] = [Argument.Talk],
        [Type.Delay] = [Argument.Number],
        [Type.Event] = [Argument.Event],
        [Type.EventMsg] = [Argument.Message],
        [Type.Building] = [Argument.Chip, Argument.Number, Argument.Message],
        [Type.EnableDangeon] = [],
        [Type.EnableRankExpGet] = [],
        [Type.EnableVisitor] = [],
        [Type.Variable] = [Argument.Tag, Argument.Number],
        [Type.String] = [Argument.Tag, Argument.Text],
        [Type.RandomPickupBegin] = [Argument.Number],
        [Type.RandomPickupEnd] = [],
        [Type.MenuOpen] = [Argument.Number],
        [Type.EnableResident] = [],
        [Type.EnableHighSpeed] = [],
        [Type.EnableBuildSkip] = [],
        [Type.FindResearch] = [Argument.Research],
        [Type.CameraMoveFacility] = [Argument.Facility, Argument.Number],
        [Type.CameraMoveResident] = [Argument.Job, Argument.Number],
        [Type.Stamina] = [Argument.Number],
        [Type.OpenFlag] = [Argument.Number],
        [Type.EnableGacha] = [],
        [Type.Equip] = [Argument.Equip, Argument.Number, Argument.Message],
        [Type.Skill] = [Argument.Skill, Argument.Number, Argument.Message],
        [Type.CameraScroll] = [Argument.Number, Argument.Number],
        [Type.EnableRealm] = [],
        [Type.Valuable] = [Argument.Valuable, Argument.Number, Argument.Message],
        [Type.AreaGroupOpen] = [Argument.Number],
        [Type.House] = [Argument.House],
        [Type.ReleaseAllAnimals] = [],
    };

    /// <summary>Conditions that only compare a count of the realm with a number.</summary>
    private static readonly Type[] counts_ =
    [
        Type.RealYear, Type.RealMonth, Type.RealDay, Type.Time, Type.PlayTime, Type.Coin, Type.ResidentsNum, Type.JobsNum,
        Type.BuildNum, Type.Rank, Type.AreaOpenNum, Type.TrophiesNum, Type.MissionCompleteCount, Type.ItemTypes, Type.FoodTypes,
        Type.MonsterHuntedTypes, Type.MonsterHuntedNum, Type.DangeonsNum, Type.CloudRemovedNum, Type.BrokenFacilitiesNum,
        Type.TownsNum, Type.DownNum, Type.LandsNum, Type.LowHpNum, Type.LowMpNum, Type.LowEnergyNum, Type.DispatchCount,
        Type.TreasureAnalysisCount, Type.ResearchCount, Type.HomeownerNum, Type.Stamina, Type.TreasureStockNum, Type.SkillTypeNum,
        Type.DungeonVictoryCount, Type.DungeonSortieCount, Type.BossBattleSortieCount, Type.DungeonLoseCount,
        Type.BossBattleLoseCount, Type.ExploreSuspendedNum, Type.TotalVisitorNum, Type.ChallengeableBossCount,
        Type.FriendHelperCount, Type.FriendMaxNum, Type.ItemStockNum, Type.GoldCoinNum, Type.SilverCoinNum, Type.CopperCoinNum,
        Type.EggStockNum, Type.HatchMonsterNum, Type.AllyMonsterNum, Type.ChildrenNum, Type.MarriageNum, Type.BirthNum,
    ];

    /// <summary>
    /// Runs after the field initializers, so Conditions and counts_ are both filled by now, and
    /// before anything outside can read Conditions. Reading Conditions therefore shows the counts
    /// as well, although they aren't written in its initializer.
    /// </summary>
    static ScriptGrammar()
    {
        // Add throws on a key that is already there, so a type may stand in counts_ or in the list
        // of Conditions, but not in both; otherwise the class can't be used at all. A condition on
        // Rank, for example, becomes three numbers: the code, the rank and the comparison.
        foreach (Type type in counts_) Conditions.Add(type, [Argument.Number, Argument.Comparison]);
    }

    /// <summary>Commands that show a screen over the others.</summary>
    public static bool OpensScreen(Type type) => type is Type.Coin or Type.Point or Type.Item or Type.Talk or Type.EventMsg or Type.Building
        or Type.MenuOpen or Type.EnableHighSpeed or Type.EnableGacha or Type.Equip or Type.Skill or Type.EnableRealm or Type.Valuable;

    /// <summary>
    /// After one of these the next command may open a screen again, as ScriptRules forgets the
    /// screen before it. They are also the commands that may not stand between the begin and the
    /// end of a random pickup.
    /// </summary>
    public static bool Pauses(Type type) => type is Type.Delay or Type.CameraScroll;

    /// <summary>
    /// Tells whether a value suits a kind of argument. Number takes any value, and the next three
    /// kinds take a range with both ends included, so a Tag of 9 fits and 10 doesn't. The rest must
    /// name a row that exists and isn't spare. HouseOrAny accepts ANY_HOUSE at once; any other
    /// value fails its when clause and falls through to the last case, where it is looked up as a
    /// house.
    /// </summary>
    public static bool Fits(Argument kind, int value) => kind switch
    {
        Argument.Number => true,
        Argument.Comparison => value is >= COMPARA_OVER_UP and <= COMPARA_NOT_EQUAL,
        Argument.Point => value is >= 0 and <= parameter.Param.Stamina,
        Argument.Tag => value is >= 0 and <= 9,
        Argument.HouseOrAny when value == ANY_HOUSE => true,
        _ => Find(kind, value) is { } row && !TableSet.IsSpare(row),
    };

    /// <summary>The row that an argument names, if it names one.</summary>
    public static BaseData? Find(Argument kind, int value) => kind switch
    {
        Argument.Event => TableSet.Find<EventData>(value),
        Argument.Job => TableSet.Find<JobData>(value),
        Argument.JobGroup => TableSet.Find<JobGroupData>(value),
        Argument.Chip => TableSet.Find<MapChipData>(value),
        Argument.Facility => TableSet.Find<FacilityData>(value),
        Argument.Area => TableSet.Find<AreaData>(value),
        Argument.Trophy => TableSet.Find<TrophyData>(value),
        Argument.Item => TableSet.Find<ItemData>(value),
        Argument.House or Argument.HouseOrAny => TableSet.Find<HouseData>(value),
        Argument.Research => TableSet.Find<ResearchData>(value),
        Argument.Tutorial => TableSet.Find<TutorialData>(value),
        Argument.Monster => TableSet.Find<MonsterData>(value),
        Argument.Valuable => TableSet.Find<ValuableData>(value),
        Argument.Message => TableSet.Find<EventMessageData>(value),
        Argument.Talk => TableSet.Find<TalkData>(value),
        Argument.Text => TableSet.Find<StringData>(value),
        Argument.Equip => TableSet.Find<EquipData>(value),
        Argument.Skill => TableSet.Find<SkillData>(value),
        _ => null,
    };

    /// <summary>
    /// The names appear in the messages of ScriptRules, both in the list of expected arguments and
    /// in texts such as "7 is no Chip", so renaming one changes what the reader of a fault sees.
    /// </summary>
    internal enum Argument
    {
        /// <summary>
        /// Number, Comparison, Point and Tag are judged by their value alone, and Find gives null
        /// for them. The others are ids of rows, where HouseOrAny shares the table of House and
        /// allows one value more.
        /// </summary>
        Number, Comparison, Point, Tag, Event, Job, JobGroup, Chip, Facility, Area, Trophy, Item, House, HouseOrAny, Research, Tutorial,
        Monster, Valuable, Message, Talk, Text, Equip, Skill,
    }
}
