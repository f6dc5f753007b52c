namespace tests.books;

internal sealed partial class Deeds
{
    private Deed[] GetPeopleDeeds() =>
    [
        new("dismiss", Dismiss, "person-", "married-"),
    ];

    private string? Dismiss()
    {
        if (Rarely(8) || Any(People.Where(e => !e.human.job.isKing && AISystem.CanRemoveResident(e))) is not { } e) return null;
        string told = Note("dismissed", e);
        AISystem.RemoveResident(e, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
        return told;
    }
}
