namespace model.conquest;

/// <summary>Of two objects in a dungeon the one that lies nearer to the entrance ranks higher.</summary>
public sealed class GameObjectComparer : IComparer<GameObject>
{
    public int Compare(GameObject? a, GameObject? b) => b!.x - a!.x;
}
