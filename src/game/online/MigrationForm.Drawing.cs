/*
 * Draws the menu of a transfer, or small progress text while a request runs, reading state that
 * the form's other half changes. Draw picks one of the two each frame, DrawMenu lays out the
 * panel, and DrawRow adds each choice along with its touch area. A form opened for a single
 * request has no menu and shows only the progress text.
 */
using R.Library;

namespace system.form;

// Draws how a transfer works, and its two choices: to send the game or to fetch it.
public sealed partial class MigrationForm
{
    private const int WIDTH = 223, HEIGHT = 249, RowSend = 199, RowReceive = 220;
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private static readonly int[] boxColors_ =
        [Graphics.GetColorOfRGB(205, 205, 205), Graphics.GetColorOfRGB(133, 133, 133), Graphics.GetColorOfRGB(255, 255, 255)];
    private static readonly int headColor_ = Graphics.GetColorOfRGB(255, 235, 190), barColor_ = Graphics.GetColorOfRGB(255, 153, 0),
        textColor_ = Graphics.GetColorOfRGB(30, 30, 30), waitColor_ = Graphics.GetColorOfRGB(32, 32, 32);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (!Active()) return;
        if (IsRunning)
        {
            g.PushFont(10);
            g.SetColor(waitColor_);
            // Zero to three dots follow the word, one more for each 20 counts of draw_: at 50
            // there are two, at 80 none again.
            g.DrawString(LumetText.LT("読込中") + new string('.', draw_ / 20 % 4), GetGameWidth() - 48, GetGameHeight() - 8,
                Graphics.ANCHOR_LEFT | Graphics.ANCHOR_BOTTOM);
            g.PopFont();
        }
        if (!HasMenu || IsRunning) return;
        // DrawMenu counts from the panel's corner. The origin goes back to zero even if drawing
        // throws, or whatever is drawn next would be shifted.
        try
        {
            g.SetOrigin((GetGameWidth() - WIDTH) / 2, (GetGameHeight() - HEIGHT) / 2);
            DrawMenu(g);
        }
        finally
        {
            g.SetOrigin(0, 0);
        }
    }

    private void DrawMenu(Graphics g)
    {
        Lib.FillBox(g, 0, 0, WIDTH, HEIGHT, boxColors_);
        g.FillRect(2, 2, WIDTH - 4, 17, headColor_);
        g.DrawString2(LT("<co=60,100,200>◆ ゲームデータの移行方法 ◆</co>"), WIDTH / 2, 5, Graphics.ANCHOR_CENTER, textColor_);
        bool isApple = Config.APPLI_TYPE == Config.APPLITYPE_IPHONE;
        g.PushFont(8);
        TextLayout.Draw(g, LT("① 現在プレイしている端末で\n「ゲームデータを送る」を選び、\n表示されるデータコードをメモします。\n\n② 移行先の端末でアプリを起動し\n「ゲームデータを受け取る」を選び、\nパスワードを入力してダウンロードします。\n\n<co=255,64,0>データコードの有効期限は1週間です\n移行元の端末ではプレイ出来なくなります\n<0>から<1>へのデータ移行は出来ません</co>", isApple ? "iOS\t異なるプラットフォーム" : "Android\tiOS"), 5, 25, 213, 167, textColor_, 4, anchor: Centred);
        g.PopFont();
        DrawRow(g, RECEIVE, RowReceive, LT("ゲームデータを受け取る"));
        // Without a saved game the row keeps its place and touch area but has no label, and
        // choosing it does nothing, as AskToSend returns at once.
        if (!recvOnly_) DrawRow(g, SEND, RowSend, apdat_.SaveDataExists() ? LT("ゲームデータを送る") : "");
    }

    private void DrawRow(Graphics g, int row, int y, string label)
    {
        if (migrationSelect_ == row) g.FillRect(14, y - 3, 194, 18, barColor_);
        Duzarezu.DataTransfer.Draw(g, 15, y - 2, row);
        g.DrawString(label, 57, y, Graphics.ANCHOR_LEFT, textColor_);
        // The row sits in the low 16 bits, which IsRow masks off to recognise both rows. The areas
        // don't overlap: sending covers 195 to 214, receiving 216 to 235.
        GameView.AddTouch(g, GameView.ID_DLGSEL, 0, y - 4, WIDTH, 20, KEY_VALUE_MIGRATION_SELECT + row);
    }
}
