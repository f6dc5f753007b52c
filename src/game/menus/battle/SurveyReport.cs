/*
 * Shows how the surveys of an expedition went and hands out the rewards on leaving. OnInit picks
 * one remark per detail and sets up the list; OnUpdate then offers to sell the reward of a near
 * miss or, on the back key, gives the rewards, saves and closes. A purchase merely sets
 * CanEarnReward on the detail. Row drawing and Give work from the same surveyResult_, so purchases
 * have to come before Give.
 */
using model.survey;

namespace form;

/// <summary>What a survey has brought.</summary>
[Menu(SubForm.TYPE_SURVEY_RESULT, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class SurveyReport(SurveyResult result) : SubForm, IGift
{
    private static readonly int resultListBorder_ = Graphics.GetColorOfRGB(161, 102, 27), resultListFill_ = Graphics.GetColorOfRGB(103, 90, 62),
        returnBoxBorder_ = Graphics.GetColorOfRGB(144, 176, 187), returnBoxInner_ = Graphics.GetColorOfRGB(171, 188, 211),
        returnBoxFill_ = Lib.GetColorOfRGB(255, 255, 255, 215),
        nameEdge_ = Graphics.GetColorOfRGB(106, 145, 198), rewardOfferBorder_ = Graphics.GetColorOfRGB(255, 243, 170),
        rewardOfferFill_ = Graphics.GetColorOfRGB(229, 201, 31);

    /// <summary>
    /// Parallel to surveyResult_.Details: row i shows comments_[i], so both must keep the same
    /// length and order.
    /// </summary>
    private string[] comments_ = [];
    private SurveyResult surveyResult_ = result;

    /// <summary>
    /// Gives null once the surveyor is destroyed; the report is then drawn without figure, town and
    /// name.
    /// </summary>
    private Entity? LivingSurveyor => surveyResult_.Surveyor is { isDestroyed: false } surveyor ? surveyor : null;

    protected override void OnInit()
    {
        // The remarks are partly random, so they are fixed here once; choosing them while drawing
        // would change the text from frame to frame.
        comments_ = [.. surveyResult_.Details.Select(detail => LT(detail.Succeeded ? Lib.RandomElement(Define.SURVEY_SUCCESS_COMMENTS)
            : detail.IsRegrettablyFailure ? "惜しくも失敗!" : Lib.RandomElement(Define.SURVEY_FAILURE_COMMENTS)))];
        int count = surveyResult_.Details.Length;
        ShowList(SurveyResult_DrawScrollListElement, count, width: 218, height: 30, area: 120, lines: 4).MarkFirst();
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        frame_++;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // ElementAtOrDefault covers a selection outside the list, as in an empty one. The
            // pattern admits a near miss without a reward, so one that has been bought isn't
            // offered again.
            if (surveyResult_.Details.ElementAtOrDefault(select_) is { IsRegrettablyFailure: true, CanEarnReward: false } detail) OfferReward(detail);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            // The rewards go out before the save, so that the saved game contains them.
            Give();
            SaveAndPop();
        }
    }

    public void Give() => world_.GetSystem<SurveySystem>().GiveRewards(surveyResult_);

    private void OfferReward(SurveyResult.Detail detail)
    {
        int cost = Data.surveyData[detail.DataId].costToEarnRewardUsingDia;
        AskToPay(LT("<0> を使用して<br>報酬を獲得しますか?", GetBluePrice(cost)), cost, () => detail.CanEarnReward = true);
    }

    private static string GetBluePrice(int cost) => "<pic=money>" + Lib.NumToPic(cost, "num_blue");

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("調査の結果"));
        Lib.FillBox2(g, 4, 92, 220, 122, resultListBorder_, resultListFill_);
        if (apdat_.resCom.GetImage(ResCom.Images.Countryside) is { } picture) g.DrawImage(picture, 2, 24, 0, 0, 232, 68);
        DrawScrollList(g, 5, 93);
        Entity? surveyor = LivingSurveyor;
        if (surveyor != null) DrawHuman(g, surveyor, 117, 87, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        Lib.FillBox3(g, 34, 25, 168, 32, returnBoxBorder_, returnBoxInner_, returnBoxFill_);
        g.PushFont(10);
        if (surveyor != null)
        {
            if (surveyor.hasResident && surveyor.resident.town is { isDestroyed: false } town)
            {
                // Icon and name are centred on x = 118 as one block, with 22 pixels added for the
                // icon. A name 40 wide gives half = 31: the icon starts at 87 and the name runs
                // from 109 to 149.
                int half = (Lib.StringWidth(g, town.town.shownName) + 22) / 2;
                DrawTownIcon(g, town.town.id, 118 - half, 26, TopLeft);
                g.DrawString2(town.town.shownName, 118 + half, 29, TopRight, AppData.ColorBlack);
            }
            g.DrawString2(LT("<0>さん帰還", surveyor.human.name), 118, 42, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        }
        g.PopFont();
        apdat_.DrawChara(g, 28, 88, ResCom2.GuideIdleRight, loopCounter_, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, 211, 89, ResCom2.GuideIdleLeft, loopCounter_, ResCom2.Images.GuideCourtier);
    }

    private void SurveyResult_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        SurveyResult.Detail detail = surveyResult_.Details[index];
        SurveyData row = Data.surveyData[detail.DataId];
        int shift = Latin() ? 2 : 0;
        g.PushOrigin(x, y, concat: true);
        Lib.FillBox3(g, 0, 0, 218, 30, SurveySelect.surveyRowBorder_, SurveySelect.surveyRowInner_, SurveySelect.surveyRowFill_);
        apdat_.resCom.DrawSeb(g, 3, 2, ResCom.SurveyBullet);
        g.PushFont(Latin() ? 8 : 10);
        g.DrawString2(row.name, 16, 3 + shift, TopLeft, nameEdge_);
        g.DrawString2(comments_[index], 6, 16 + shift, TopLeft, detail.IsRegrettablyFailure ? AppData.ColorRed : AppData.ColorBlack);
        // Three outcomes share the right side of the row: an earned reward shows its treasure, a
        // plain failure a red note, and a near miss without a reward gets the offer drawn further
        // below.
        if (detail.CanEarnReward)
        {
            apdat_.resMaterial.DrawSebImg(g, 193, 24, ResMaterial.Box, 0, Data.treasureData[row.rewardTreasureId].img, anchor: 0);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT("お宝ｹﾞｯﾄ!"), 193, 16 + shift, Lib.BLACK, Graphics.ANCHOR_CENTER);
        }
        else if (!detail.IsRegrettablyFailure) g.DrawString2(LT("調査失敗!"), 193, 16 + shift, Graphics.ANCHOR_CENTER, AppData.ColorRed);
        g.PopFont();
        if (detail is { IsRegrettablyFailure: true, CanEarnReward: false }) DrawRewardOffer(g, row.costToEarnRewardUsingDia);
        g.PopOrigin();
    }

    private static void DrawRewardOffer(Graphics g, int cost)
    {
        g.PushFont(10);
        string offer = LT("<0> で獲得しますか", GetBluePrice(cost) + (Latin() || Ko() ? "  " : ""));
        int width = Lib.StringWidth(g, offer) + 6;
        // The right edge stays at 216 and the box grows to the left with its text: an offer 80
        // wide gives width 86, so the box spans 130 to 216 and the text is centred at 173.
        Lib.FillBox2(g, 216 - width, 14, width, 14, rewardOfferBorder_, rewardOfferFill_);
        g.DrawString2(offer, 216 - width / 2, 21, Centre, AppData.ColorBlack);
        g.PopFont();
    }
}
