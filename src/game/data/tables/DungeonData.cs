namespace data;

/// <summary>A dungeon to conquer: its length, who lives in it, what lies in it.</summary>
public sealed partial class DungeonData : BaseData, IName;
