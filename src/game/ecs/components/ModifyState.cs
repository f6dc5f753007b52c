namespace ecs;

/// <summary>What a save holds of a cell of the map.</summary>
public enum ModifyState : sbyte
{
    /// <summary>As the map generator made it: nothing is saved.</summary>
    None,
    /// <summary>The cell's chips are written into the save.</summary>
    Serialized,
    /// <summary>Changed to plain terrain with nothing on it: a load only lays new ground.</summary>
    NewGround,
}
