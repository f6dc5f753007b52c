namespace form;

// The sounds that menus share.
public sealed partial class SubForm
{
    private const int ChosenSe = Sounds.Se1DoSp, DoneSe = Sounds.SeKiran1, LevelUpSe = Sounds.SeLvup, ThrowSe = Sounds.SeMiss;
}
