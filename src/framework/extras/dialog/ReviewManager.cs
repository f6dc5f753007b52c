/*
 * Leads the request for a review through its states. Start begins the countdown, Update counts
 * frames and opens the form, and Reset returns to STATE_NONE. ChangeState stores each step in
 * PlayerPrefs, so a later run of the game knows whether the request was already made.
 */
using lumet.tarn.form;
using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>Asks for a review in the store once, some time after the game wished for it.</summary>
public static class ReviewManager
{
    public const int STATE_NONE = 0, STATE_START = 1, STATE_SHOW = 2, STATE_FINISH = 3;
    public const int DEFAULT_WAIT = 0;

    private const string PrefState = "@REVIEW_MANAGER_STATE", PrefWait = "@REVIEW_MANAGER_WAIT";
    private const int AtOnce = -1;

    private static int state_, frame_, wait_;
    private static ReviewForm? form_;
    private static bool initialized_;

    public static void Initialize()
    {
        (state_, frame_) = (PlayerPrefs.GetInt(PrefState, 0), PlayerPrefs.GetInt(PrefWait, 0));
        initialized_ = true;
    }

    /// <param name="wait">Frames to wait; −1 asks at once.</param>
    public static void Start(int wait)
    {
        if (!initialized_) Initialize();
        // Once a request has begun, further calls do nothing until Reset.
        if (state_ != STATE_NONE) return;
        // Set before Show, which reads it to decide on the fade.
        wait_ = wait;
        if (wait == AtOnce) Show();
        ChangeState(wait == AtOnce ? STATE_FINISH : STATE_START, 0);
    }

    /// <summary>True in the frame in which the question appears.</summary>
    public static bool Update()
    {
        if (!initialized_) Initialize();
        if (state_ == STATE_START)
        {
            // With a wait of 3, two calls return false and the third shows the form. The count is
            // stored only when Save runs, not in each frame.
            if (++frame_ < wait_) return false;
            ChangeState(STATE_SHOW, 0);
        }
        // form_ stays set until Reset and so prevents a second form. After a restart it is null,
        // so a stored STATE_SHOW asks again.
        if (state_ != STATE_SHOW || form_ != null) return false;
        Show();
        return true;
    }

    public static void Show()
    {
        // The form takes its size from the first surface, so without one nothing opens.
        if (Canvas.GetInstance().surfaceManager?.GetSurfaceList() is not { } surfaces || surfaces.Size() == 0) return;
        form_ = new ReviewForm(surfaces.ElementAt(0).GetGameWidth(), surfaces.ElementAt(0).GetGameHeight(), LibraryFormBase.ID_DLGCMD);
        if (wait_ >= 0) form_.FadeIn();
        FormManagerBase.GetInstance()?.Push(form_);
    }

    public static void Reset()
    {
        form_ = null;
        ChangeState(STATE_NONE, 0);
    }

    public static void ChangeState(int state, int frame)
    {
        (state_, frame_) = (state, frame);
        Save();
    }

    public static void Save()
    {
        PlayerPrefs.SetInt(PrefState, state_);
        PlayerPrefs.SetInt(PrefWait, frame_);
        PlayerPrefs.Save();
    }

    public static bool IsFinish() => state_ == STATE_FINISH;
}
