namespace form;

/// <summary>
/// A menu that still has something to give, or a deed to end: when the game is closed over it, that happens at once. So the player has either what was paid
/// or what was got for it.
/// </summary>
internal interface IGift
{
    void Give();

    /// <summary>False while nothing is under way: the menu stays as it is.</summary>
    bool HasGift => true;
}
