/*
 * Shows a belt with a friend's character, a balloon and the news that they have gone home, until
 * the select key closes it. Without a character the menu closes at its first update and draws
 * nothing.
 */
namespace form;

/// <summary>A friend's character goes home.</summary>
[Menu(SubForm.TYPE_FRIEND_BYE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class FriendBye(Entity? guest) : SubForm
{
    private readonly Entity? guest_ = guest;
    private string speech_ = "";

    protected override void OnInit() => speech_ = PickBalloonText(BalloonFlags.Surething);

    protected override void OnUpdate()
    {
        // The count goes up before the key is read: from 0, the eleventh update is the first that
        // takes it.
        if (guest_ == null) Pop();
        else if (++frame_ > 10 && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        if (guest_ is not { } friend) return;
        BeginBelt(g);
        if (speech_ != "") FukidashiSystem.DrawFukidashi(g, 42, 26, speech_, AppData.ColorBlue, 9);
        DrawHuman(g, friend, 42, 56, 0, ResChara.Wait, Direction.DOWN, loopCounter_);
        TextLayout.Draw(g, LT("<0>さんが自分の王国へ帰りました", friend.ownerPlayer.name ?? ""), 77, 0, 160, 64, Lib.BLACK, 8, anchor: Centre);
        EndBelt(g);
    }
}
