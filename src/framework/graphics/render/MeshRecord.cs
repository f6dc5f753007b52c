namespace lumet.tarn.ui;

/// <summary>Which indices a stretch of drawing produced, so that it can be taken out of a kept mesh later.</summary>
public sealed class MeshRecord : IDisposable
{
    public List<MeshBuilder.Group>? Groups = [];
    /// <summary>Start and length of each entry of <see cref="Groups"/>.</summary>
    public List<int[]>? Indicies = [];

    public void Add(MeshBuilder.Group group, int index, int length)
    {
        Groups?.Add(group);
        Indicies?.Add([index, length]);
    }

    /// <summary>Asks for the removal of all geometry in this record. <see cref="MeshManager.EndAlterRender"/> then carries it out.</summary>
    public bool Delete()
    {
        if (Groups == null || Indicies == null) return false;
        for (int i = Groups.Count - 1; i >= 0; i--)
            for (int k = 0; k < Indicies[i][1]; k++) Groups[i].RemoveIndex(Indicies[i][0] + k);
        return true;
    }

    public void Combine(MeshRecord record)
    {
        Groups ??= [];
        Indicies ??= [];
        if (record.Groups == null || record.Indicies == null) return;
        Groups.AddRange(record.Groups);
        Indicies.AddRange(record.Indicies);
    }

    public static MeshRecord? Combine(MeshRecord? record1, MeshRecord? record2)
    {
        if (record1 == null) return record2;
        if (record2 != null) record1.Combine(record2);
        return record1;
    }

    public void Dispose()
    {
        Groups = null;
        Indicies = null;
    }
}
