namespace form;

// The sounds that menus share.
public abstract partial class SubForm
{
    protected const int SeClick = Sounds.SeKiran2, ChosenSe = Sounds.Se1DoSp, DoneSe = Sounds.SeKiran1, LevelUpSe = Sounds.SeLvup, ThrowSe = Sounds.SeMiss;
    /// <summary>A window or a page opens; something new is there; somebody comes, or there's news.</summary>
    protected const int OpenSe = Sounds.SeOpen, GiftSe = Sounds.SeGift, NewsSe = Sounds.SeNews;
}
