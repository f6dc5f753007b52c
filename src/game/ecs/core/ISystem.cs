namespace lumet.tarn.ecs;

/// <summary>Marks every system of a world.</summary>
public interface ISystem;
