namespace form;

/// <summary>A menu that gives the player something when it closes, however that happens.</summary>
internal interface IGift
{
    void Give();
}
