/*
 * The first update runs the review event; the next one opens the review page and closes, with
 * hasAsked_ telling them apart.
 */
namespace form;

/// <summary>Asks for a review.</summary>
[Menu(SubForm.TYPE_REVIEW, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class Review : LinkMenu
{
    private const int ReviewEvent = 96;

    private bool hasAsked_;

    protected override void OnUpdate()
    {
        if (!hasAsked_) apdat_.ExecEvent(ReviewEvent);
        else OpenPage(Config.URL_REVIEW);
        hasAsked_ = true;
    }
}
