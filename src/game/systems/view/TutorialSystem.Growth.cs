namespace ecs;

// What the sheep advises when people have learnt a lot, and for those who come after them.
public sealed partial class TutorialSystem
{
    private const string Limits = "limits";
    /// <summary>From this level on somebody has something to teach.</summary>
    private const int VeteransLevel = 30;

    private IEnumerable<(string Name, Func<Entity, string?> Find)> GetGrowthSuggestions() =>
    [
        (Limits, _ => FindWhoCanAwaken() is { } expert
            ? Language.LT("<0> has reached a limit.<br>Give them a trade instead of<br>food, and they awaken.", expert.human.name) : null),
        ("masters", _ => FindBuilding(MapChipData.CATEGORY_INHERIT) is { } hall && IsFirstMasterDue()
            ? SuggestPlace(hall.cell, "A veteran can leave three<br>lessons for beginners. Touch<br>the <0>.", hall.mapChip.data.name) : null),
    ];

    /// <summary>Who is held back by the limits of a trade to which the player has a right.</summary>
    private Entity? FindWhoCanAwaken() => RealmSystem.GetResidents(world_, includeFriend: false).FirstOrDefault(e => ExpSystem.IsHeldBack(e)
        && Array.Exists(Data.jobData, job => job is { isFound: true, isKing: false, stock: > 0 } && job.CanAwaken(e.human.job)));

    private bool IsFirstMasterDue()
    {
        EntitySet people = RealmSystem.GetResidents(world_, includeFriend: false);
        return world_.GetSystem<InheritSystem>().masterHumans.Count == 0 && people.All(e => Param.GetValue(e, Param.InhertNum) == 0)
            && people.Any(e => !e.human.job.isKing && e.parameter[Param.HP].level >= VeteransLevel);
    }
}
