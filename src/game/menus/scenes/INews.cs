namespace form;

/// <summary>A menu whose news can also be told in one line, on a page with other news or at the edge of the map.</summary>
internal interface INews
{
    /// <summary>False when the menu asks the player something, or wants a scene of its own.</summary>
    bool IsNews { get; }
    /// <summary>Whether it's so little news that it's told in passing, at the edge of the map, unless much comes at once.</summary>
    bool IsSmall => true;
    string Line { get; }
    void DrawIcon(Graphics g, int x, int y);
}
