/*
 * Shows the last opponent's card with two choices: leave, or ask for friendship. Leaving forgets
 * the opponent, saves and closes. Asking looks the player up on the server by the friendId in
 * Versus and, on success, opens the application form; the opponent stays cached, so this menu can
 * still draw the card afterwards.
 */
using system.form;
using system.friend.ui;

namespace form;

/// <summary>Asks the last opponent to become a friend.</summary>
[Menu(SubForm.TYPE_ARENA_RESULT_REQUEST, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class ArenaResultRequest : ArenaMenu
{
    private static readonly int requestTextBorder_ = Graphics.GetColorOfRGB(226, 226, 226);

    protected override int WayOut => Canvas.KEY_USER1;

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            ForgetOpponent();
            SaveAndPop();
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) RequestFriendship(Versus.friendId);
    }

    private void RequestFriendship(int friendId)
    {
        FriendData.Friend? player = null;
        // Tells apart two ways to end without a player: an answer that named nobody leaves this
        // true, an exception leaves it false, and the dialog's text follows it.
        bool isAnswered = false;
        Connect(() =>
        {
            try
            {
                player = FriendData.GetInstance().CgiSearchFriend(friendId.ToString());
                isAnswered = true;
            }
            catch (Exception e)
            {
                Log.Error(e);
            }
        }, () =>
        {
            if (player != null) apdat_.Push(new FriendForm(FriendForm.TYPE_APPLY) { friend_ = player });
            else apdat_.Push(MakeDialog(LT(isAnswered ? "エラーが発生しました" : "通信に失敗しました")));
        });
    }

    protected override void OnDraw(Graphics g)
    {
        ecs.PvPBattleSystem.PvPUserData opponent = Versus;
        DrawArenaStage(g, isDark: false);
        g.PushFont(12);
        DrawArenaPlayer(g, opponent.name ?? "", opponent.battleRank);
        apdat_.resCom2.DrawSeb(g, 12, 77, ResCom2.FriendRequestCard);
        // A missing, destroyed or non-human leader is left out, and the rest of the card still
        // draws.
        if (opponent.dispTeam_.Leader is { isDestroyed: false, hasHuman: true } leader)
            DrawHuman(g, leader, 58, 148, 0, ResChara.Wait, Direction.RIGHT, loopCounter_, scale: 200);
        DrawRequestChoice(g, LT("また今度"), 127, KEY_BIT_USER1);
        DrawRequestChoice(g, LT("フレンド申請"), 94, KEY_BIT_USER2);
        g.PopFont();
    }

    private void DrawRequestChoice(Graphics g, string text, int y, int key)
    {
        if (apdat_.resCom.GetImage(ResCom.Images.ButtonPlain) is { } button) g.DrawImage(button, 122, y, 0, 0, 98, 24);
        g.SetColor(Lib.BLACK);
        // The text is centred on the 98 by 24 button: 122 + 98 / 2 = 171, and 12 below its top.
        g.DrawStringBold(text, 171, y + 12, requestTextBorder_, Centre);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 122, y, 98, 24, GameView.VALUE_KEY | key);
    }
}
