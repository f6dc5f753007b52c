/*
 * Names the actions of the map's buttons by numbers that are distinct within the class, so that
 * one half of a touch value is enough to tell them apart. As constants they are copied into the
 * code that uses them when it is compiled, so after a change each assembly that refers to them has
 * to be built again.
 */
namespace resource;

/// <summary>What the buttons of the map do. Each system puts such a number into the upper or the lower half of a touch value.</summary>
public static class ButtonIds
{
    public const int Assign = 2;
    public const int AddResident = 3;
    public const int RecoverStamina = 5;
    public const int CollectStamina = 7;
    public const int RankTownUp = 8;
    public const int SpeedUp = 9;
    public const int BelongTown = 11;
    public const int Unlock = 12;
    public const int Lvup = 13;
    public const int UseCountUnlock = 14;
    public const int RestartExploration = 16;
    public const int Unassigned = 17;
    public const int Conquest = 18;
    public const int Boss = 19;
    public const int FriendCall = 20;
    public const int Research = 21;
    public const int SpFacility = 23;
    public const int RankingBoard = 24;
    public const int AssignLodger = 25;
    public const int FacilityHint = 26;
    public const int Campaign = 27;
    public const int StartConquestNow = 28;
    public const int CancelConquest = 29;
    public const int SetMonsterEgg = 31;
    public const int GrowMonsterEgg = 32;
    public const int HatchingMonsterEgg = 33;
    public const int AdventurerBed = 34;
    public const int Replace = 35;
    public const int Survey = 37;
    public const int AssignShelf = 38;
    public const int MarriageSelect = 39;
    public const int GiveBirth = 40;
    public const int Grown = 41;
    /// <summary>
    /// The highest number; 1, 4, 6, 10, 15, 22, 30 and 36 are not used here.
    /// </summary>
    public const int Raider = 42;
}
