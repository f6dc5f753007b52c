namespace form;

/// <summary>
/// A menu that still has something to give, or a deed to end: when the game is closed over it, that happens at once. So the player has either what was paid
/// or what was got for it.
/// </summary>
internal interface IGift
{
    void Give();

    /// <summary>Whether there's something to give or to end at this moment. If not, <see cref="Give"/> isn't called.</summary>
    bool HasGift => true;
}
