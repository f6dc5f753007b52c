namespace ext.util;

/// <summary>
/// The vocabulary of event scripts. A script is a list of lines, a line a list of numbers that begins with a type. Many types are a
/// condition as well as a command.
/// </summary>
public static class Script
{
    /// <summary>Whether one of the lines brings a building of the wanted kind.</summary>
    public static bool Brings(int[][]? script, Predicate<MapChipData> isWanted) =>
        script != null && Array.Exists(script, line => line is [(int)Type.Building, var chip, ..] && isWanted(Data.mapChipData[chip]));

    // How a condition compares what the game has with the number in the script: more than that number, at least, at most, less, equal, not equal.

    public const int COMPARA_OVER_UP = 0;
    public const int COMPARA_OVER = 1;
    public const int COMPARA_UNDER = 2;
    public const int COMPARA_LESS = 3;
    public const int COMPARA_EQUAL = 4;
    public const int COMPARA_NOT_EQUAL = 5;

    /// <summary>Stands for every kind of house in a condition that counts houses.</summary>
    public const int ANY_HOUSE = -1;

    public enum Type
    {
        RealYear = 0,
        RealMonth = 1,
        RealDay = 2,
        RealDayOfWeek = 3,
        Time = 4,
        PlayTime = 5,
        Coin = 6,
        Point = 7,
        EventExeced = 8,
        ResidentsNum = 9,
        JobsNum = 10,
        Job = 11,
        LostWayCount = 12,
        Build = 13,
        BuildNum = 14,
        Rank = 15,
        AreaOpenNum = 16,
        AreaOpen = 17,
        TrophiesNum = 18,
        Trophy = 19,
        MissionCompleteCount = 20,
        ItemTypes = 21,
        FoodTypes = 22,
        Item = 23,
        MonsterHuntedTypes = 24,
        MonsterHuntedNum = 25,
        DangeonsNum = 26,
        CloudRemovedNum = 27,
        BrokenFacilitiesNum = 28,
        TownsNum = 29,
        DownNum = 30,
        Talk = 31,
        Delay = 32,
        Event = 33,
        EventMsg = 34,
        Building = 35,
        EnableDangeon = 36,
        EnableRankExpGet = 37,
        EnableVisitor = 38,
        LandsNum = 39,
        Variable = 40,
        String = 41,
        RandomPickupBegin = 42,
        RandomPickupEnd = 43,
        MenuOpen = 44,
        LowHpNum = 45,
        LowMpNum = 46,
        LowEnergyNum = 47,
        DispatchCount = 48,
        TreasureAnalysisCount = 49,
        PointFull = 50,
        HouseBuildNum = 51,
        EnableResident = 52,
        EnableHighSpeed = 53,
        EnableBuildSkip = 54,
        ResearchCount = 55,
        Researched = 56,
        FindResearch = 57,
        CameraMoveFacility = 58,
        CameraMoveResident = 59,
        HomeownerNum = 60,
        Stamina = 61,
        TreasureStockNum = 62,
        EquipNumByCategory = 63,
        SkillTypeNum = 64,
        TutorialComplete = 65,
        DungeonVictoryCount = 66,
        DungeonSortieCount = 67,
        BossBattleSortieCount = 68,
        BuildAndStockNum = 69,
        DungeonLoseCount = 70,
        BossBattleLoseCount = 71,
        RankPointFull = 72,
        OpenFlag = 73,
        ExploreSuspendedNum = 74,
        TotalVisitorNum = 75,
        ChallengeableBossCount = 76,
        test00 = 77,
        EnableGacha = 78,
        FriendHelperCount = 79,
        FriendMaxNum = 80,
        Equip = 81,
        Skill = 82,
        FacilityLevel = 83,
        ItemStockNum = 84,
        FriendMonsterNum = 85,
        CameraScroll = 86,
        EnableRealm = 87,
        GoldCoinNum = 88,
        SilverCoinNum = 89,
        CopperCoinNum = 90,
        Valuable = 91,
        EggStockNum = 92,
        HatchMonsterNum = 93,
        AllyMonsterNum = 94,
        AreaGroupOpen = 95,
        House = 96,
        CollectionNum = 97,
        ReleaseAllAnimals = 98,
        ReleaseJob = 99,
        ChildrenNum = 100,
        MarriageNum = 101,
        BirthNum = 102,
        FriendlyRateMoreThan1 = 103,
    }
}
