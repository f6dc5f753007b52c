namespace model.conquest;

/// <summary>Ranks what lies nearer higher.</summary>
public sealed class GameObjectComparer : IComparer<GameObject>
{
    public int Compare(GameObject? a, GameObject? b) => b!.x - a!.x;
}
