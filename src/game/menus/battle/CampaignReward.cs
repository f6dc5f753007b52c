/*
 * Draws the bonuses of a campaign side by side, one box for each entry of its bonus script, and
 * keeps no changing state of its own.
 */
namespace form;

/// <summary>What a campaign brings.</summary>
[Menu(SubForm.TYPE_CAMPAIGN_REWARD, Window = AppData.WINDOW_NONE)]
public sealed class CampaignReward(int campaignId) : CampaignMenu(campaignId)
{
    private static readonly int bonusBorder_ = Graphics.GetColorOfRGB(255, 199, 110), bonusInside_ = Graphics.GetColorOfRGB(255, 136, 30),
        bonusGround_ = Graphics.GetColorOfRGB(214, 90, 42);

    protected override void OnDraw(Graphics g)
    {
        DrawBanner(g, 60);
        g.DrawString2(LT("討伐ボーナス"), 118, 117, Centre, Lib.WHITE);
        // A campaign without a script shows the banner and its title but no boxes.
        int[][] bonuses = ShownCampaign.bonusScript ?? [];
        g.PushFont(8);
        for (int i = 0; i < bonuses.Length; i++)
        {
            // Boxes are 60 wide and start 64 apart, and the right edge passed on lies 3 inside:
            // box 0 spans 30 to 90 and gets 87, box 1 spans 94 to 154 and gets 151.
            Lib.FillBox3(g, 30 + 64 * i, 136, 60, 36, bonusBorder_, bonusInside_, bonusGround_);
            DrawCampaignBonus(g, bonuses[i], 87 + 64 * i, 27);
        }
        g.PopFont();
    }

    /// <param name="right">The right edge of the bonus.</param>
    /// <param name="lower">By how many dots the bonus is moved down.</param>
    private void DrawCampaignBonus(Graphics g, int[] script, int right, int lower)
    {
        // For box 0 the middle is 87 − 27 = 60, the centre of the box. The second number of the
        // script is an id, or the amount for coins; if it's missing it reads as 0.
        int middle = right - 27, id = script.ElementAtOrDefault(1), top = 111 + lower, foot = 135 + lower;
        string label;
        // An entry needs at least its type here, and a type without a case leaves the box empty.
        switch (script[0])
        {
            case (int)Script.Type.Coin:
                apdat_.resCom.DrawSebEx(g, middle, 115 + lower, ResCom.CoinSmall, loopCounter_ / 2, anchor: Centre);
                g.DrawString2(id.ToString(), middle, foot, Graphics.ANCHOR_CENTER, Lib.WHITE);
                // Coins already show their amount, so the label and the count below are skipped.
                return;
            case (int)Script.Type.Job:
                JobData job = Data.jobData[id];
                // Until the reward has been received, only the figure is drawn with this weak
                // render mode; the rank letter and the label are drawn as usual.
                if (!ShownCampaign.IsRewardGet) g.PushRenderMode(Graphics.OP_REPL, 24, 24);
                DrawHuman(g, job, JobData.Man, middle, 141 + lower, 0, ResChara.ArmedWait, Direction.RIGHT, frame: loopCounter_);
                if (!ShownCampaign.IsRewardGet) g.PopRenderMode();
                apdat_.resCom.DrawSebEx(g, right - 55, top, ResCom.RankLetters, job.jobRank, 50);
                label = LT("職業");
                break;
            case (int)Script.Type.Item:
                DrawItemIcon(g, middle, 127 + lower, Data.itemData[id], Centre);
                label = LT("ｱｲﾃﾑ");
                break;
            case (int)Script.Type.Equip:
                DrawEquipIcon(g, middle, 127 + lower, Data.equipData[id], Centre);
                apdat_.resCom.DrawSebEx(g, right - 55, top, ResCom.RankLetters, Data.equipData[id].rank, 50);
                label = LT("装備");
                break;
            default:
                return;
        }
        g.DrawString2(label, right - 54, foot, TopLeft, Lib.WHITE);
        g.DrawString2(LT("×<0>", script.ElementAtOrDefault(2)), right, foot, TopRight, Lib.WHITE);
    }
}
