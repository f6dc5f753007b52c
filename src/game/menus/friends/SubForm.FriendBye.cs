/*
 * Describes the farewell menu as a MenuMode, whose lambdas are handed the form they work on.
 * CreateFriendBye sets the character, Init picks the balloon text, Update waits for the select key
 * or closes at once without a character, and Draw leads to DrawFriendBye. The MenuMode is static
 * and shared, so what belongs to one visit has to stay in the form's fields.
 */
namespace form;

// A friend's character goes home. entity1_ is the character.
public sealed partial class SubForm
{
    private static readonly MenuMode friendBye_ = new(TYPE_FRIEND_BYE)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Init = form => form.text_ = PickBalloonText(BalloonFlags.Surething),
        Update = form =>
        {
            if (form.entity1_ == null) form.Pop();
            else if (++form.frame_ > 10 && form.canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) form.SaveAndPop();
        },
        Draw = (form, g) => form.DrawFriendBye(g),
    };

    public static SubForm CreateFriendBye(int friendId) => new(TYPE_FRIEND_BYE) { entity1_ = GetFriendCharacter(friendId) };

    private void DrawFriendBye(Graphics g)
    {
        if (entity1_ is not { } friend) return;
        // Fades the belt in over 5 counts of loopCounter_. The weights of picture and background
        // add up to 255.
        int alpha = Graph.Easing(0, 255, 5, loopCounter_, 80);
        apdat_.SetOffsetPosCenter(g, 240, 64);
        g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        apdat_.resCom.DrawSebAcross(g, 0, 0, ResCom.MessageBand);
        if (text_ != "") FukidashiSystem.DrawFukidashi(g, 42, 26, text_, AppData.ColorBlue, 9);
        DrawHuman(g, friend, 42, 56, 0, ResChara.Wait, Direction.DOWN, loopCounter_);
        TextLayout.Draw(g, LT("<0>さんが自分の王国へ帰りました", friend.ownerPlayer.name ?? ""), 77, 0, 160, 64, Lib.BLACK, 8, Centre);
        g.PopRenderMode();
        AddScreenTouch(g);
    }
}
