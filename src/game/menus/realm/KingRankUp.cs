/*
 * Plays the scene in which the king's rank rises. OnUpdate goes through three steps: the ruler
 * spins while a text appears and the screen turns white, a single update raises the rank and
 * changes the text, and then the screen clears and the select key can close the menu. step_ and
 * frame_ steer both update and drawing, and OnInit has to run first, as it creates the text
 * layout.
 */
using game.gacha;

namespace form;

/// <summary>The ruler spins round and comes out of it as a better one.</summary>
[Menu(SubForm.TYPE_KING_RANK_UP, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_FULL)]
public sealed class KingRankUp(Entity king) : SubForm, IGift
{
    private const int KING_RANK_UP_STEP_BEFORE_RANK_UP = 0, KING_RANK_UP_STEP_RANK_UP = 1, KING_RANK_UP_STEP_AFTER_RANK_UP = 2;
    private const int SpinFrames = 60, ShowFrames = 30;

    private readonly Entity king_ = king;
    internal TextLayout? textLay_;
    private int rulerDir_;
    /// <summary>Frames since the ruler last turned to another side.</summary>
    private int rulerTurnFrame_;
    internal int step_;

    protected override void OnInit()
    {
        rulerDir_ = Direction.DOWN;
        textLay_ = new TextLayout(autoScale: true, localizeFontEnable: true);
        textLay_.SetAnchor(Centre);
        textLay_.SetColor(Lib.WHITE);
        textLay_.SetLineSpace(12);
        textLay_.SetSize(208, 100);
        textLay_.SetText(LT("おや…? 王様の様子が…"));
        InitPaperStorm(null);
    }

    /// <summary>
    /// True until the rank-up step has run. It is step_ that ends this, not the call of Give
    /// itself.
    /// </summary>
    public bool HasGift => step_ != KING_RANK_UP_STEP_AFTER_RANK_UP;

    public void Give() => RealmSystem.RaiseKing(king_);

    protected override void OnUpdate()
    {
        switch (step_)
        {
            case KING_RANK_UP_STEP_BEFORE_RANK_UP:
                frame_++;
                textLay_!.Frame();
                // The interval between turns shrinks from 10 frames towards 1, never to 0, by
                // which % would throw. Testing for more than 0 prevents a turn on the first
                // update, since 0 % n is 0.
                if (rulerTurnFrame_ > 0 && rulerTurnFrame_ % Graph.Easing(10, 1, 20, frame_) == 0)
                    (rulerDir_, rulerTurnFrame_) = ((rulerDir_ + 1) % Direction.END, 0);
                rulerTurnFrame_++;
                if (textLay_.IsEnd() && frame_ > SpinFrames) step_ = KING_RANK_UP_STEP_RANK_UP;
                break;
            case KING_RANK_UP_STEP_RANK_UP:
                // Must come before the text is set, which reads the new rank from the king.
                Give();
                textLay_!.SetText(king_.human.name + "<br>" + LT("<0>ランクになった!", GachaPrize.RANK_ALPHABETS[king_.human.job.rank]));
                textLay_.Reset();
                (frame_, rulerDir_, step_) = (0, Direction.DOWN, KING_RANK_UP_STEP_AFTER_RANK_UP);
                apdat_.PlaySe(Sounds.SeCapstoneBHp);
                break;
            default:
                UpdatePaperStorm(true);
                frame_++;
                textLay_!.Frame();
                if (textLay_.IsEnd() && frame_ > ShowFrames && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
                break;
        }
    }

    protected override void OnDraw(Graphics g)
    {
        int width = GetGameWidth(), height = GetGameHeight(), left = (width - 208) / 2;
        bool isRaised = step_ == KING_RANK_UP_STEP_AFTER_RANK_UP;
        g.PushOrigin(0, 0, concat: false);
        DrawCurtain(g);
        if (isRaised) DrawFlash(g, width / 2, height / 2 - 24, loopCounter_, 400, 128);
        DrawHuman(g, king_, width / 2, height / 2 + 32, 0, isRaised ? ResChara.Celebrate : ResChara.Wait, rulerDir_, loopCounter_, scale: 300);
        apdat_.resCom.DrawSebEx(g, width / 2, height / 2 - 95, ResCom.RankLetters, king_.human.job.rank, anchor: Graphics.ANCHOR_CENTER);
        // The white starts to rise at frame 20, well before the spin can end after frame 60, so it
        // hides the sudden change of pose and rank letter. The new step restarts frame_ at 0, and
        // the white fades out again from there.
        Lib.DrawScreenFilter(g, Lib.WHITE, isRaised ? Graph.Easing(255, 0, 30, frame_, -100) : Graph.Easing(0, 255, 15, frame_ - 20, 100));
        DrawPaperStorm(g, origin: true);
        apdat_.resCom.DrawSeb(g, left, 17, ResCom.TitlePlate);
        g.DrawString2(LT("王様ランクアップ!"), left + 104, 32, Centre, Lib.WHITE);
        apdat_.resCom.DrawSeb(g, left, height - 110, ResCom.TextPanel);
        textLay_!.Draw(g, left, height - 110);
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
