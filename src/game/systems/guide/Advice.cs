namespace ecs;

/// <summary>A piece of the guide's advice, and where a touch on it leads.</summary>
/// <param name="Text">Up to four lines.</param>
/// <param name="Chip">To be built. A touch opens the build menu, where a hand points at it.</param>
/// <param name="Place">The cell of which she speaks. A touch leads there before it opens anything.</param>
/// <param name="Sign">Which sign is to be touched there: the upper half of its touch value, or the whole value if that has only a lower half.</param>
/// <param name="Study">To be begun. A touch opens the list of studies at it.</param>
/// <param name="Opens">Any other menu that a touch opens.</param>
internal sealed record Advice(string Text, MapChipData? Chip = null, (int Xi, int Yi)? Place = null, int? Sign = null, ResearchData? Study = null,
    Func<SubForm?>? Opens = null)
{
    /// <summary>Whether the advice names something to build or a place on the map. False for advice that only opens another menu.</summary>
    public bool CanBeFollowed => Chip != null || Place != null;

    public SubForm? OpenMenu() => Chip != null ? new Build() : Study != null ? new ResearchSelect(wanted: Study) : Opens?.Invoke();
}
