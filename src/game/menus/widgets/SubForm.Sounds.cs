namespace form;

// The sounds that menus share.
public abstract partial class SubForm
{
    protected const int SeClick = Sounds.SeKiran2, ChosenSe = Sounds.Se1DoSp, DoneSe = Sounds.SeKiran1, LevelUpSe = Sounds.SeLvup, ThrowSe = Sounds.SeMiss;
}
