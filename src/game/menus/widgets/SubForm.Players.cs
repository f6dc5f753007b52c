using game.friend;
using system.form;

namespace form;

// Other players: asking their server, and the scenes in which they're seen.
public abstract partial class SubForm
{
    /// <summary>Runs a request in the background, and then, between two frames, shows what came of it.</summary>
    protected static void Connect(Action request, Action show)
    {
        AppData.GetInstance().Push(ConnectForm.MakeConnectForm(() => request(), 0, 0, onPop: _ => show()));
    }

    protected static Entity? GetFriendCharacter(int friendId) => GameFriendManager.GetInstance().GetGameFriend(friendId)?.GetFriendCharaEntity();

    protected static string PickBalloonText(BalloonFlags flag) => BalloonData.GetRandData(flag)?.text ?? "";

    /// <summary>The window with a landscape, in which somebody is drawn large and says something.</summary>
    protected void DrawFriendScene(Graphics g, Entity? who, string title, string text, int pose)
    {
        DrawWindow(g, "");
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(title, 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        apdat_.resEvent.DrawSeb(g, 2, 28, ResEvent.StripNormal);
        if (text != "") FukidashiSystem.DrawFukidashi(g, 112, 66, text, AppData.ColorBlue, 9);
        // A new realm may have nobody yet.
        if (who != null) DrawHuman(g, who, 106, 122, 0, pose, Direction.DOWN, loopCounter_, scale: 200);
    }

    protected void DrawHeart(Graphics g, int x, int y, int w, int h)
    {
        if (apdat_.resGame.GetImage(ResGame.Images.ThanksPicture) is { } image)
            g.DrawScaledImage(image, x, y, w, h, 0, 0, image.GetWidth(), sheight: image.GetHeight());
    }
}
