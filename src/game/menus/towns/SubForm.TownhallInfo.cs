/*
 * Draws the panel of a town hall: a stage with the residents, a plate for the king, a button to
 * rename the town and seven lines of figures. DrawTownhallInfo looks up the town and its residents
 * once and hands them to the helpers, which paint over each other in the order of the calls.
 * Nothing is changed here: the rename button only registers a touch area that reports RenameValue.
 */
namespace form;

// A town hall, with everybody who lives around it.
public sealed partial class SubForm
{
    private const int CrowdSize = 25, RenameValue = GameView.VALUE_KEY | KEY_BIT_USER1;

    private static readonly int kingBorder_ = Graphics.GetColorOfRGB(230, 212, 147, 192), kingFill_ = Graphics.GetColorOfRGB(255, 255, 255, 192);

    private void DrawTownhallInfo(Graphics g, Entity hall)
    {
        if (GetTownOf(hall) is not { } town) return;
        Entity[] residents = [.. TownSystem.GetResidents(world_, town, false)];
        // Without a king the first resident takes the middle, but gets no plate; with no residents
        // the middle stays empty.
        Entity? centre = Array.Find(residents, IsKing) ?? residents.FirstOrDefault();
        DrawPanelBox(g, 2, 28, 232, 185);
        apdat_.resCom.DrawSeb(g, 2, 28, ResCom.StageWide);
        DrawCrowd(g, residents, centre);
        if (centre != null) DrawHuman(g, centre, 118, 92, 0, ResChara.ArmedWait, Direction.RIGHT, frameCounter_);
        if (centre != null && IsKing(centre)) DrawKingPlate(g, centre);
        DrawRenameButton(g);
        DrawTownhallLines(g, hall, town, residents.Length);
    }

    /// <summary>They stand on both sides of the middle, six in a row.</summary>
    private static void DrawCrowd(Graphics g, Entity[] residents, Entity? centre)
    {
        Entity[] crowd = [.. residents.Where(resident => resident != centre && !IsKing(resident)).Take(CrowdSize)];
        g.PushClip(3, 29, 230, 66);
        // Drawn from last to first, because later rows stand higher up and must be covered by
        // those in front.
        for (int i = crowd.Length - 1; i >= 0; i--)
        {
            // Even numbers stand on the right, odd ones on the left, and twelve fill a row: 0 is
            // at x 147, 1 at 89, and 12 at 141, six dots higher.
            int side = i % 2 == 0 ? 1 : -1, row = i / 12;
            DrawHuman(g, crowd[i], 118 + side * (29 + 15 * (i / 2 % 6)) - 6 * row, 93 - 6 * row, 0, ResChara.ArmedWait, Direction.RIGHT, frameCounter_);
        }
        g.PopClip();
    }

    private void DrawKingPlate(Graphics g, Entity king)
    {
        Lib.FillBox2(g, 5, 31, 164, 20, kingBorder_, kingFill_);
        apdat_.resCom.DrawSeb(g, Latin() ? 11 : 23, 34, ResCom.TownFlag);
        g.DrawString2(LT("王"), Latin() ? 31 : 43, 41, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Lib.BLACK);
        g.DrawString2(king.human.name, Latin() ? 111 : 102, 41, Centre, Lib.BLACK);
    }

    private void DrawRenameButton(Graphics g)
    {
        // While held, the button shrinks by a dot on each side; the label's middle stays at 201,
        // 40.
        bool isHeld = view_.CheckTouch(GameView.ID_KEYCLICK, RenameValue);
        (int x, int y, int w, int h) = isHeld ? (172, 32, 59, 15) : (171, 31, 61, 17);
        Lib.FillBox2(g, x, y, w, h, orangeBorder_, isHeld ? orangeHeld_ : orangeFill_);
        g.PushFont(isHeld ? 9 : 10);
        g.DrawString2(LT("名前変更"), x + w / 2, y + h / 2 + 1, Centre, Lib.WHITE);
        g.PopFont();
        // The touch area keeps the full size even while the button is drawn smaller.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 171, 31, 61, 17, RenameValue, TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY));
    }

    private void DrawTownhallLines(Graphics g, Entity hall, Entity town, int residents)
    {
        string rest = FormatRestTime(StaminaSystem.GetSecondsToFill(hall)) is { Length: > 0 } time ? time : "--";
        string pictures = string.Concat(town.parameter.keys.Where(id => Param.PicKeys[id] != "").Select(id => $"<pic={Param.PicKeys[id]}>"));
        // Draw raises this with each call, so the calls' order is the order on the screen. The
        // seven lines end at y 132, 148 and so on from 116 to 212; an eighth would leave the
        // panel, which ends at 213.
        int line = 0;
        Draw("耐久度", Fraction(Param.HP));
        Draw("仲間の数", residents + "/" + TownSystem.GetMaxResidents(town));
        Draw("範囲(ﾏｽ数)", hall.mapChip.data.facilityData.validRange.ToString());
        Draw("敗北回数", town.town.lossCount.ToString());
        // One number follows all the pictures: the maximum that the town has for Param.Grass.
        Draw("ﾀｳﾝﾎｰﾙ収納資源", pictures + Param.GetMaxValue(town, Param.Grass).ToString().PadLeft(5));
        Draw("ｴﾅｼﾞｰ収穫", Fraction(Param.StaminaStock));
        Draw("ｴﾅｼﾞｰ収穫時間", rest);

        // Reads the hall's own values, whereas the stored resources and the losses come from the
        // town.
        string Fraction(int param) => Param.GetValue(hall, param) + "/" + Param.GetMaxValue(hall, param);

        void Draw(string label, string value)
        {
            int y = 116 + 16 * line++;
            g.DrawLine(3, y - 16, 232, y - 16, 1, valueRule_);
            g.DrawLine(3, y, 232, y, 1, valueRule_);
            g.SetColor(AppData.ColorBlue);
            g.DrawText(LT(label), 12, y - 7, NameWidth, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
            g.FillRect(123, y - 15, 110, 14, valueFill_);
            g.DrawString2(value, 227, y - 7, RightMiddle, Lib.BLACK);
        }
    }
}
