using game.ui;

namespace surface;

// Keeps players from paying by a hasty press: PressJudge decides whether a press may pay, and the view shows "Once more!" if it may not.
public sealed partial class GameView
{
    private static PressJudge? Presses => SurfaceManager.GetInstance()?.Presses;

    /// <summary>Whether the player can have read what was pressed last. If not, a sign on the map that would spend something ignores the press.</summary>
    public static bool IsMeant => Presses?.IsHasty != true;

    /// <inheritdoc cref="PressJudge.Hand"/>
    internal static (int X, int Y)? Hand => Presses?.Hand;

    /// <inheritdoc cref="PressJudge.HasJustRead"/>
    internal static bool HasJustRead => Presses?.HasJustRead == true;

    /// <summary>
    /// Whether a press that costs pennies, materials or pep may pay at once, without a question. If it may not, this shows "Once more!", and the next
    /// press pays. What costs glints calls <see cref="SubForm.AskToPay(int, Action)"/> instead.
    /// </summary>
    public bool MayPay()
    {
        if (Presses is not { } judge) return true;
        bool mayPay = judge.MayPay();
        // Paying takes the mark off the clicked line. So the next click on that line only marks it, and doesn't pay again.
        if (mayPay) ClearMarker();
        else AskAgain(judge);
        return mayPay;
    }

    /// <summary>Tells the player "Once more!" after a press that pays nothing yet. A clicked line of a list stays marked for the next click.</summary>
    private void AskAgain(PressJudge judge)
    {
        markComponentFrame_ = 0;
        if (!judge.IsByKey) markComponentKey_ = pressedKey_;
        AppData.GetInstance().PlaySe(Sounds.SeClickLow);
        Toast.Clear();
        (int x, int y) = judge.IsByKey && !HasFocus && formMan_.GetTopForm() is GameForm { PointedPlace: { } place } ? place : marked_;
        // "Once more!" stands on the upper edge of the pressed line or button, where it covers no words.
        Toast.Ask(Language.LT("Once more!"), Toast.COLOR_AQUA, x, y + 1, () => judge.AsksAgain);
    }

    /// <inheritdoc cref="PressJudge.NoteChoice"/>
    internal static void NoteChoice() => Presses?.NoteChoice();

    /// <inheritdoc cref="PressJudge.NoteFrameComes"/>
    internal static void NoteFrameComes() => Presses?.NoteFrameComes();

    /// <summary>Called when the focus frame has moved, so that it glows anew.</summary>
    internal void NoteFrameMoved()
    {
        markComponentFrame_ = 0;
        NoteChoice();
    }
}
