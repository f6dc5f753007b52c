/*
 * Plays the scene of an inheritance whose result is settled in OnInit, before anything is drawn.
 * The gains found there wait in gains_, and the update steps show them one after another while
 * both people talk. step_ goes from teaching to learnt, and on to the farewell only if the master
 * was destroyed. frame_ restarts at 0 with each change of step, and the poses, fades and texts are
 * timed by it. Once the last step has been shown, a tap closes all the sub forms.
 */
namespace form;

/// <summary>
/// Shows how a master teaches a pupil, and how a master leaves who has nothing left to teach. The pupil has learnt everything as soon as the scene opens.
/// </summary>
[Menu(SubForm.TYPE_INHERIT_PRODUCTION, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class InheritProduction(Entity master, Entity pupil) : SubForm
{
    public const int INHERIT_POP_TIME = 20;

    /// <summary>
    /// TapFrame lies just past the 40 frames in which the text unrolls and the leaving master
    /// fades, so a tap can't cut either short.
    /// </summary>
    private const int TeachStep = 0, LearntStep = 1, FarewellStep = 2, TapFrame = 41;

    // How the master stands while teaching, in turn.
    private static readonly int[] teachingPoses_ = [40, 196, 160, 36];

    private readonly Entity master_ = master;
    private readonly Entity pupil_ = pupil;
    private string masterName_ = "";

    /// <summary>
    /// Frame counts only while the gain is at the head of gains_; those behind it wait at 0.
    /// </summary>
    private sealed record Gain(string Text, bool IsLevel)
    {
        public int Frame;
    }

    /// <summary>What someone says for a while.</summary>
    private sealed class Speech
    {
        public string Text = "";
        public int Frames;

        public void Say(BalloonFlags flag, int frames)
        {
            // If no balloon is found, the previous text and its remaining time stay as they are.
            if (BalloonData.GetRandData(flag) is { } balloon) (Text, Frames) = (balloon.text, frames);
        }
    }

    private readonly Queue<Gain> gains_ = new();
    private readonly Speech masterSpeech_ = new(), pupilSpeech_ = new();
    private bool masterLeaves_;
    // The job and the gender of the master; masterName_ is the name. They are kept because a master who leaves is gone already when the scene begins.
    private int masterJobId_, masterGender_;
    /// <summary>How far the leaving master has gone.</summary>
    private int masterWay_;
    private int step_;

    protected override void OnInit()
    {
        Entity master = master_, pupil = pupil_;
        (masterJobId_, masterGender_, masterName_) = (master.human.jobId, master.human.gender, master.human.name);
        (int Level, int Exp)[] before = Array.ConvertAll(JobData.PARAM_IDS, id => (pupil.parameter[id].level, pupil.parameter[id].exp));
        // The levels and experience must be copied before this call, since it changes the pupil
        // and may destroy the master.
        world_.GetSystem<InheritSystem>().ExecuteInherit(master, pupil);
        masterLeaves_ = master.isDestroyed;
        for (int i = 0; i < before.Length; i++)
        {
            Parameter param = pupil.parameter[JobData.PARAM_IDS[i]];
            // A raised level hides the change in experience: from level 3 to 5 only "2UP!" is
            // shown. At an unchanged level, experience going from 10 to 25 gives "+15", and a
            // parameter without any gain adds no entry.
            int levels = param.level - before[i].Level, exp = param.exp - before[i].Exp;
            if (levels > 0) gains_.Enqueue(new Gain($"{LT(param.name)} {LT("Lv")} {LT("<0>UP!", levels)}", IsLevel: true));
            else if (exp > 0) gains_.Enqueue(new Gain($"{LT(param.name)} {LT("EXP")} +{exp}", IsLevel: false));
        }
        apdat_.ReserveAutoSave();
    }

    protected override void OnUpdate()
    {
        // Holding the select key runs the teaching three times as fast. Whole steps are repeated,
        // so no sound or speech that hangs on an exact frame is skipped.
        for (int i = step_ == TeachStep && canvas_.CheckKeyState(Canvas.KEY_SELECT) ? 3 : 1; i > 0; i--) _UpdateInheritProdction();
        if (step_ == TeachStep || frame_ < TapFrame || !canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (step_ == LearntStep && masterLeaves_) (step_, frame_) = (FarewellStep, 0);
        else apdat_.PopAllSubForms();
    }

    private void _UpdateInheritProdction()
    {
        frame_++;
        if (frame_ > 40 && gains_.TryPeek(out Gain? gain))
        {
            if (gain.Frame == 10) apdat_.PlaySe(gain.IsLevel ? LevelUpSe : DoneSe);
            // A gain stays for 21 steps, with its sound on the 11th. The next one starts on the
            // step after.
            if (gain.Frame++ >= INHERIT_POP_TIME) gains_.Dequeue();
        }
        masterSpeech_.Frames--;
        pupilSpeech_.Frames--;
        if (step_ == FarewellStep) masterWay_ += 2;
        if (step_ != TeachStep) return;
        Talk();
        // Teaching lasts at least 61 steps and goes on until the queue is empty: none or one gain
        // ends it at frame 61, two at 82, three at 103.
        if (frame_ <= 60 || gains_.Count > 0) return;
        (step_, frame_) = (LearntStep, 0);
        apdat_.PlaySe(GiftSe);
        masterSpeech_.Say(BalloonFlags.InheritTeachEnd, 40);
        pupilSpeech_.Say(BalloonFlags.InheritLearnEnd, 40);
    }

    private void Talk()
    {
        // Speeches are counted down before Talk runs, so the master's 19 frames are used up at
        // frame 20, just when the pupil answers.
        if (frame_ == 1) masterSpeech_.Say(BalloonFlags.InheritTeachStart, 19);
        else if (frame_ == 20) pupilSpeech_.Say(BalloonFlags.InheritLearnStart, 19);
        else if (frame_ > 40 && frame_ % 10 == 0)
        {
            if (masterSpeech_.Frames < 1 && Lib.Hits(50)) masterSpeech_.Say(BalloonFlags.InheritTeach, 15 + Lib.Random(10));
            if (pupilSpeech_.Frames < 1 && Lib.Hits(50)) pupilSpeech_.Say(BalloonFlags.InheritLearn, 15 + Lib.Random(10));
        }
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("継承中"));
        g.ClipRect(2, 29, 232, 118);
        apdat_.resCom.DrawSeb(g, 2, 29, ResCom.MasterHall);
        DrawHuman(g, pupil_, 80, 140, 0, ResChara.Sit, Direction.RIGHT, loopCounter_);
        DrawMaster(g);
        if (pupilSpeech_.Frames > 0) FukidashiSystem.DrawFukidashi(g, 80, 110, pupilSpeech_.Text, AppData.ColorBlue, 9);
        if (masterSpeech_.Frames > 0) FukidashiSystem.DrawFukidashi(g, 140, 102, masterSpeech_.Text, AppData.ColorBlue, 9);
        // A gain at the head with Frame 0 hasn't begun yet, which keeps the first one hidden
        // during the opening talk.
        if (gains_.TryPeek(out Gain? gain) && gain.Frame > 0)
        {
            g.PushFont(10);
            // Fully opaque from the fifth frame on, as 5 * 51 is 255.
            PushFade(g, Math.Min(gain.Frame * 51, 255));
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(gain.Text, 80, 140 - Graph.Easing(0, 8, INHERIT_POP_TIME, gain.Frame, 100),
                gain.IsLevel ? AppData.ColorBlue : AppData.ColorBrown, Centre);
            g.PopRenderMode();
            g.PopFont();
        }
        g.PopClip();
        DrawInheritText(g);
        AddScreenTouch(g, step_ == TeachStep ? GameView.ID_KEYPRESS : GameView.ID_DLGCMD);
    }

    private void DrawMaster(Graphics g)
    {
        bool leaves = step_ == FarewellStep;
        // Each teaching pose lasts 20 frames. As teaching poses start at frame 41, the first one
        // shown is at index 2, since 41 % 80 / 20 is 2.
        int pose = leaves ? 4 : step_ == TeachStep && frame_ > 40 ? teachingPoses_[frame_ % 80 / 20] : 0;
        if (leaves) PushFade(g, Graph.Easing(255, 0, 40, frame_, -100));
        // Drawn from the saved job and gender, as the master's entity may be destroyed by now.
        DrawHuman(g, Data.jobData[masterJobId_], masterGender_, 140 + masterWay_, 134, 0, pose, leaves ? Direction.RIGHT : Direction.DOWN,
            frame: loopCounter_, weaponId: 0, shieldId: 0);
        if (leaves) g.PopRenderMode();
    }

    private void DrawInheritText(Graphics g)
    {
        DrawPanelBox(g, 3, 148, 230, 66);
        if (step_ == TeachStep)
        {
            // Nought to three dots, one more every 20 frames: frame 50 shows two.
            g.DrawString2(LT("能力伝承中<0>", [new string('.', frame_ % 80 / 20)]), 83, 174, TopLeft, Lib.BLACK);
            return;
        }
        string text = step_ == LearntStep ? LT("能力を受け継いで<br>パラメータが上昇した!") : LT("師匠<0>さんは<br>全ての役割を果たし<br>静かに去っていった", masterName_);
        // The growing clip uncovers the text from the top, and does so again for the farewell
        // because frame_ has restarted.
        g.ClipRect(3, 148, 230, Graph.Easing(0, 66, 40, frame_));
        TextLayout.Draw(g, text, 3, 148, 230, 66, Lib.BLACK, 6, anchor: Centre);
        g.PopClip();
    }
}
