namespace lumet.tarn.panel;

/// <summary>A part of a <see cref="FepPanel"/>.</summary>
public abstract class Component;
