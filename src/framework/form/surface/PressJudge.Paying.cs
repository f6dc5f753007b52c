using lumet.tarn.form;

namespace lumet.tarn.surface;

// Whether a press may pay for something: not every press that counts may do so.
public sealed partial class PressJudge
{
    /// <summary>The screen on which a press was held back that would have paid. The next press there pays.</summary>
    private FormBase? asked_;
    /// <summary>The update in which a press last turned a page and did nothing else.</summary>
    private int read_ = Never;

    /// <summary>Whether the latest press was made with a key or a gamepad.</summary>
    public bool IsByKey { get; private set; }

    /// <summary>
    /// Where mouse or finger pressed last on the game's surface: the next press may follow at the same point. Null after a key, or a press on another
    /// surface.
    /// </summary>
    public (int X, int Y)? Hand { get; private set; }

    /// <summary>Whether pages were turned until a moment ago: one press too many isn't meant for what lies below them.</summary>
    public bool HasJustRead => Now - read_ < PaceUpdates;

    /// <summary>Whether a press that would have paid was held back on this screen: the next one pays.</summary>
    public bool AsksAgain => asked_ != null && asked_ == Latest.Top.Form;

    /// <summary>
    /// Whether the latest press pays at once, without a question. With keys the first press never does, nor the first one after a purchase or after
    /// anything else was chosen. A click pays, unless nobody can have seen what it costs, or it follows clicks that turned pages until a moment
    /// ago.
    /// </summary>
    public bool MayPay()
    {
        bool isRead = !IsHasty && !IsRepeat, mayPay = isRead && (AsksAgain || !IsByKey && !HasJustRead);
        asked_ = mayPay ? null : Latest.Top.Form;
        return mayPay;
    }

    /// <summary>Called when the player has moved on to another choice: that shows that they look, and a press that was held back is forgotten.</summary>
    public void NoteChoice() => (asked_, read_) = (null, Never);

    /// <summary>
    /// Called before a press is judged. If the player has changed the device or the place since the last press, a press that was held back instead of paying is
    /// forgotten.
    /// </summary>
    private void NoteHand(bool isByKey, bool isIn, int x, int y)
    {
        if (isByKey != IsByKey || !isByKey && IsDrag(x, y)) NoteChoice();
        IsByKey = isByKey;
        Hand = isByKey || !isIn ? null : (x, y);
    }
}
