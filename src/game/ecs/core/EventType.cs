namespace ecs;

/// <summary>The events of a world, with the arguments they are sent with. A cell or touch point is a <c>Vector2D&lt;int&gt;</c>.</summary>
public static class EventType
{
    /// <summary>Touch point, in the coordinates of the drawn world. Also the next two.</summary>
    public const int CameraTouchDown = 0;
    public const int CameraTouchDrag = 1;
    public const int CameraTouchClick = 2;
    /// <summary>int</summary>
    public const int CameraTouchPinch = 3;
    /// <summary>Land</summary>
    public const int CursorEnterLand = 4;
    /// <summary>Land</summary>
    public const int CursorLeaveLand = 5;
    /// <summary>Cell, cell</summary>
    public const int CursorCellChange = 6;
    /// <summary>TouchEvent</summary>
    public const int TouchEvent = 7;
    /// <summary>TouchEvent, button</summary>
    public const int ButtonTouch = 8;
    /// <summary>Town hall</summary>
    public const int TownhallTouch = 9;
    /// <summary>Map chip</summary>
    public const int PlaceMapChip = 10;
    /// <summary>List of map chips</summary>
    public const int PlaceMapChips = 11;
    /// <summary>object[]: map chip, its data id before (int) and after (int)</summary>
    public const int ChangeMapChip = 12;
    public const int ChangeMapChips = 13;
    /// <summary>List of map chips, bool</summary>
    public const int DestructMapChips = 14;
    /// <summary>Sequence of Location</summary>
    public const int DestructedMapChips = 15;
    /// <summary>List of map chips that stand in another place now</summary>
    public const int ReplaceMapChips = 16;
    /// <summary>Entity, entity</summary>
    public const int ChipDown = 17;
    /// <summary>Town</summary>
    public const int TownCreate = 18;
    /// <summary>Town</summary>
    public const int TownAttack = 19;
    /// <summary>TownArea</summary>
    public const int AddTownArea = 20;
    /// <summary>Entity, entity</summary>
    public const int BillingCall = 21;
    public const int RegiCall = 22;
    /// <summary>Entity</summary>
    public const int ArrivedAtQueue = 23;
    /// <summary>Entity</summary>
    public const int ArrivedAtConquestPlace = 24;
    /// <summary>Entity</summary>
    public const int ConquestStartAdvance = 25;
    /// <summary>AttackResult&lt;Entity&gt;[]</summary>
    public const int Attack = 26;
    /// <summary>CureResult&lt;Entity&gt;[]</summary>
    public const int Cure = 27;
    /// <summary>Entity</summary>
    public const int Wound = 28;
    /// <summary>Entity, entity</summary>
    public const int ArrivedAtNextCell = 29;
    /// <summary>Entity, entity</summary>
    public const int HumanDown = 30;
    public const int HumanDied = 31;
    /// <summary>Monster, entity or null</summary>
    public const int MonsterDown = 32;
    public const int GetExp = 33;
    /// <summary>int, int</summary>
    public const int ChangeHour = 34;
    /// <summary>int, int</summary>
    public const int ChangeMonth = 35;
    /// <summary>int, int</summary>
    public const int Every30Minutes = 36;
    /// <summary>int orientation</summary>
    public const int ScreenOrientate = 37;
    /// <summary>Entity</summary>
    public const int GrowNature = 38;
    /// <summary>Entity</summary>
    public const int ResearchCompleted = 39;
    /// <summary>Entity, key of the cell that it left (int)</summary>
    public const int CellChange = 40;
    /// <summary>Projectile</summary>
    public const int ProjectileImpact = 41;
    /// <summary>Entity</summary>
    public const int Dropoff = 42;
    /// <summary>Entity, ItemData</summary>
    public const int AddedItemToWarehouse = 43;
    /// <summary>Entity</summary>
    public const int BossFound = 44;
    /// <summary>BossConquest</summary>
    public const int BossConquestVictory = 45;
    /// <summary>BossConquest</summary>
    public const int BossConquestDefeat = 46;
    /// <summary>List of entities</summary>
    public const int OpenArea = 47;
    /// <summary>Entity</summary>
    public const int ToTerritory = 48;
    /// <summary>Entity</summary>
    public const int DropEgg = 49;
    /// <summary>Entity, entity</summary>
    public const int KingCall = 50;
    public const int BelongToTown = 51;
    public const int SetSkill = 52;
    public const int RemovedSkill = 53;
    public const int TakeDamage = 54;
    public const int Collide = 55;
    /// <summary>TownArea</summary>
    public const int RemoveTownArea = 56;
    public const int EntityDestroyed = 57;
    public const int LeveledFacilityUp = 58;
    public const int RemovingTown = 59;
    public const int RemovedTown = 60;
    public const int AddedLodger = 61;
    /// <summary>RemovedLodgerEventArgs</summary>
    public const int RemovingLodger = 62;
    public const int AttachedOwnerToLand = 63;
    public const int DetachingOwnerFromLand = 64;
    public const int Married = 65;
    public const int DecouplingCouple = 66;
    public const int AddedExhibitUseCount = 67;
    public const int ChangedExhibitAutoReplaceSetting = 68;
}
