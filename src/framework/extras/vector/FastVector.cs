namespace lumet.tarn.util;

/// <summary>A fast vector of anything.</summary>
public class FastVector : FastVector<object?>;
