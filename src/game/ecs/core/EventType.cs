namespace ecs;

/// <summary>The events of a world, with the arguments they are sent with. A cell or touch point is a <c>Vector2D&lt;int&gt;</c>.</summary>
public static class EventType
{
    /// <summary>Sent with the touch point, in the coordinates of the drawn world. So are the next two.</summary>
    public const int CameraTouchDown = 0;
    public const int CameraTouchDrag = 1;
    public const int CameraTouchClick = 2;
    /// <summary>Sent with the zoom in percent, as an int.</summary>
    public const int CameraTouchPinch = 3;
    /// <summary>Sent with the house plot that the cursor has come to.</summary>
    public const int CursorEnterLand = 4;
    /// <summary>Sent with the house plot that the cursor has left. Not sent when the cursor goes straight to another plot.</summary>
    public const int CursorLeaveLand = 5;
    /// <summary>Sent with the cell that the cursor was on, and the one that it's on now.</summary>
    public const int CursorCellChange = 6;
    /// <summary>Sent with a touch anywhere on the screen, as a TouchEvent.</summary>
    public const int TouchEvent = 7;
    /// <summary>Sent with the TouchEvent of any touch area, and the entity of its button. Many buttons have no entity: then it's null.</summary>
    public const int ButtonTouch = 8;
    /// <summary>Sent with the town whose button for calling a new resident was touched.</summary>
    public const int TownhallTouch = 9;
    /// <summary>Sent with the map chip that has been placed.</summary>
    public const int PlaceMapChip = 10;
    /// <summary>Sent with the list of map chips that have been placed together.</summary>
    public const int PlaceMapChips = 11;
    /// <summary>Sent with an object[] with the map chip, its data id before (int) and after (int).</summary>
    public const int ChangeMapChip = 12;
    public const int ChangeMapChips = 13;
    /// <summary>Sent with the list of map chips that are about to go, and whether an attack destroys them.</summary>
    public const int DestructMapChips = 14;
    /// <summary>Sent with the cells on which map chips have been removed, as a sequence of Location.</summary>
    public const int DestructedMapChips = 15;
    /// <summary>Sent with the list of map chips that stand in another place now.</summary>
    public const int ReplaceMapChips = 16;
    /// <summary>Sent with the map chip that has been destroyed in a fight, and its attacker.</summary>
    public const int ChipDown = 17;
    /// <summary>Sent with the new town.</summary>
    public const int TownCreate = 18;
    /// <summary>Sent with the town that is attacked.</summary>
    public const int TownAttack = 19;
    /// <summary>Sent with the cells that a town has gained, as a TownArea.</summary>
    public const int AddTownArea = 20;
    /// <summary>Sent with the customer who wants to pay, and the person who is to serve them.</summary>
    public const int BillingCall = 21;
    public const int RegiCall = 22;
    /// <summary>Sent with the person who has come to the front of a queue.</summary>
    public const int ArrivedAtQueue = 23;
    /// <summary>Sent with the fighter who has arrived.</summary>
    public const int ArrivedAtConquestPlace = 24;
    /// <summary>Sent with the fighter who sets out into the cave.</summary>
    public const int ConquestStartAdvance = 25;
    /// <summary>Sent with the results of an attack, as an AttackResult&lt;Entity&gt;[].</summary>
    public const int Attack = 26;
    /// <summary>Sent with the results of a cure, as a CureResult&lt;Entity&gt;[].</summary>
    public const int Cure = 27;
    /// <summary>Sent with the person who has been wounded.</summary>
    public const int Wound = 28;
    /// <summary>Sent with the fighter who has reached an opponent, and that opponent.</summary>
    public const int ArrivedAtNextCell = 29;
    /// <summary>Sent with the person who has been defeated, and the attacker.</summary>
    public const int HumanDown = 30;
    public const int HumanDied = 31;
    /// <summary>Sent with the monster that has been defeated, and the attacker, who is null when nobody has fought it.</summary>
    public const int MonsterDown = 32;
    public const int GetExp = 33;
    /// <summary>Sent with the old and the new hour of the game's clock.</summary>
    public const int ChangeHour = 34;
    /// <summary>Sent with the old and the new month of the game's calendar.</summary>
    public const int ChangeMonth = 35;
    /// <summary>Sent with the old and the new minute of the game's clock, each from 0 to 59.</summary>
    public const int Every30Minutes = 36;
    /// <summary>Sent whenever the view's size has changed, with the orientation of the screen, as an int.</summary>
    public const int ScreenOrientate = 37;
    /// <summary>Sent with the plant that has sprung up.</summary>
    public const int GrowNature = 38;
    /// <summary>Sent with the resident who has studied.</summary>
    public const int ResearchCompleted = 39;
    /// <summary>Sent with the entity that has moved, and the key of the cell that it left, as an int.</summary>
    public const int CellChange = 40;
    /// <summary>Sent with anything that has flown and has landed now: a projectile, but also a coin or a chest.</summary>
    public const int ProjectileImpact = 41;
    /// <summary>Sent with what somebody has put down, such as a material.</summary>
    public const int Dropoff = 42;
    /// <summary>Sent with the warehouse, and the ItemData of what was put in.</summary>
    public const int AddedItemToWarehouse = 43;
    /// <summary>Sent with the boss that has been found.</summary>
    public const int BossFound = 44;
    /// <summary>Sent with the BossConquest that has been won.</summary>
    public const int BossConquestVictory = 45;
    /// <summary>Sent with the BossConquest that has been lost.</summary>
    public const int BossConquestDefeat = 46;
    /// <summary>Sent with the list of grounds that are no longer hidden.</summary>
    public const int OpenArea = 47;
    /// <summary>Sent with the ground that now belongs to the realm.</summary>
    public const int ToTerritory = 48;
    /// <summary>Sent with the egg that a monster has left.</summary>
    public const int DropEgg = 49;
    /// <summary>Sent with the visitor who wants to pay, and the king who is to serve them.</summary>
    public const int KingCall = 50;
    public const int BelongToTown = 51;
    public const int SetSkill = 52;
    public const int RemovedSkill = 53;
    public const int TakeDamage = 54;
    public const int Collide = 55;
    /// <summary>Sent with the cells that a town has lost, as a TownArea.</summary>
    public const int RemoveTownArea = 56;
    public const int EntityDestroyed = 57;
    public const int LeveledFacilityUp = 58;
    public const int RemovingTown = 59;
    public const int RemovedTown = 60;
    public const int AddedLodger = 61;
    /// <summary>Sent with the lodger and the house, as a RemovedLodgerEventArgs.</summary>
    public const int RemovingLodger = 62;
    public const int AttachedOwnerToLand = 63;
    public const int DetachingOwnerFromLand = 64;
    public const int Married = 65;
    public const int DecouplingCouple = 66;
    public const int AddedExhibitUseCount = 67;
    public const int ChangedExhibitAutoReplaceSetting = 68;
}
