using lumet.tarn.form;

namespace lumet.tarn.surface;

// Decides whether a press pays for something at once, or must be repeated first.
public sealed partial class PressJudge
{
    /// <summary>The screen on which a press was held back that would have paid. The next press there pays.</summary>
    private FormBase? asked_;
    /// <summary>The update in which a press last turned a page and did nothing else.</summary>
    private int read_ = Never;

    /// <summary>Whether the latest press was made with a key or a gamepad.</summary>
    public bool IsByKey { get; private set; }

    /// <summary>Where the mouse or a finger pressed last on the game's surface. Null after a key, or after a press on another surface.</summary>
    public (int X, int Y)? Hand { get; private set; }

    /// <summary>Whether the player has only just turned a page: another press now probably isn't meant for the screen below the pages.</summary>
    public bool HasJustRead => Now - read_ < PaceUpdates;

    /// <summary>Whether a press that would have paid was held back on this screen: the next one pays.</summary>
    public bool AsksAgain => asked_ != null && asked_ == Latest.Top.Form;

    /// <summary>
    /// Whether the latest press pays at once. Otherwise it's held back, and the next one pays. With keys it always takes these two presses. A click is only
    /// held back when nobody can have read the price yet, when it quickly follows another click at the same place, or right after clicks that turned pages.
    /// </summary>
    public bool MayPay()
    {
        bool isRead = !IsHasty && !IsRepeat, mayPay = isRead && (AsksAgain || !IsByKey && !HasJustRead);
        asked_ = mayPay ? null : Latest.Top.Form;
        return mayPay;
    }

    /// <summary>Called when the player has moved on to another choice: forgets that a press was held back, and that pages were turned.</summary>
    public void NoteChoice() => (asked_, read_) = (null, Never);

    /// <summary>
    /// Called before a press is judged. A press with another device, or at another place, can't confirm an earlier press that would have paid.
    /// </summary>
    private void NoteHand(bool isByKey, bool isIn, int x, int y)
    {
        if (isByKey != IsByKey || !isByKey && IsDrag(x, y)) NoteChoice();
        IsByKey = isByKey;
        Hand = isByKey || !isIn ? null : (x, y);
    }
}
