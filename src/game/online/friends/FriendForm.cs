/*
 * Runs each friends' screen as one form whose type_ picks an entry in modes_, with its own update,
 * draw and set-up steps. Init fetches the friend data and loads the shared pictures before the
 * mode's set-up runs. After that, each frame goes to the mode's update and draw, except while a
 * request started by Ask is held in th_: then input is ignored, a connection sign is drawn, and
 * the answer is taken once the task has ended. Touches arrive as packed numbers and are stored in
 * the same selection fields that the keys change.
 */
using lumet.tarn.io;
using system.friend.ui;

namespace system.form;

/// <summary>
/// All screens about friends: the player's name, the friends, requests that come and go, and reports. What a screen shows and does is
/// told by its mode; one screen leads to another by pushing a new form.
/// </summary>
public sealed partial class FriendForm : MyFormBase
{
    public const int FORMID_FRIEND = 901;

    /// <summary>
    /// Each type in use needs an entry in modes_. Init, Update and Draw look it up without a check,
    /// so a type without one throws.
    /// </summary>
    public const int TYPE_INPUT_NAME = 0, TYPE_RENAME = 1, TYPE_FRIEND_LIST = 2, TYPE_SEARCH = 3, TYPE_APPLY = 4, TYPE_APPLY_CONFIRM = 5, TYPE_APPROVE = 6,
        TYPE_APPROVE2 = 7,
        TYPE_REFUSE = 8, TYPE_REFUSE2 = 9, TYPE_ERROR_MSG = 10, TYPE_ABOUT_FRIEND = 11, TYPE_FRIEND_LIST_EX = 16, TYPE_FRIEND_MENU_SELECT = 17,
        TYPE_NAME_AND_KIYAKU = 18,
        TYPE_APPLY_LIST = 19, TYPE_ABOUT_FRIEND2 = 20;
    /// <summary>Offered for screens about bonuses, which this game doesn't have.</summary>
    public const int TYPE_PLAY_BONUS1 = 12, TYPE_PLAY_BONUS2 = 13, TYPE_NEW_FRIEND_BONUS1 = 14, TYPE_NEW_FRIEND_BONUS2 = 15;

    /// <summary>
    /// In the plain friend list, FRIEND_LIST_MAX is also the value of select_ for the buttons below
    /// the rows, so the rows must stay below it.
    /// </summary>
    public const int FRIEND_LIST_MAX = 15, FRIEND_SELECT_SELF = 0, FRIEND_SELECT_SEARCH = 1, FRIEND_SELECT_RANDOM = 2;

    /// <summary>
    /// A touch value holds its kind in the upper bits and a number in the lower 16. ValueOwnId | 1
    /// is 65,536,001: masked with Kind it gives 65,536,000, which is ValueOwnId, and masked with
    /// NUMBER it gives 1.
    /// </summary>
    private const int Area = 240, M3dVersion = 3, Kind = ~0xFFFF, NUMBER = 0xFFFF, ValueOwnId = 1000 << 16, Dim = 64, DimFrames = 5;
    private const string Archive = "friend.dat";

    /// <summary>One screen. For the soft keys it has the ids of their labels.</summary>
    private sealed record Mode(Action<FriendForm> Update, Action<FriendForm, Graphics> Draw, Action<FriendForm>? Init = null, int SoftLeft = AppData.SOFT_NONE,
        int SoftRight = AppData.SOFT_MODORU);

    /// <summary>
    /// The table is shared by all forms, so each step gets its form as an argument. Texts are
    /// looked up inside the draw steps, at each drawing, and not once when the table is built.
    /// Where the right label isn't named, it is the one that IsBack checks.
    /// </summary>
    private static readonly Dictionary<int, Mode> modes_ = new()
    {
        [TYPE_INPUT_NAME] = new(form => form.UpdateName(), (form, g) => form.DrawName(g)),
        [TYPE_RENAME] = new(form => form.UpdateName(), (form, g) => form.DrawName(g), form => form.text_ = SubForm.GetPlayerName()),
        [TYPE_FRIEND_LIST] = new(form => form.UpdateFriendList(), (form, g) => form.DrawFriendList(g), form => form.InitFriendList(), AppData.SOFT_RENAME),
        [TYPE_SEARCH] = new(form => form.UpdateSearch(), (form, g) => form.DrawSearch(g)),
        [TYPE_APPLY] = new(form => form.UpdateApply(), (form, g) => form.DrawConfirmWindow(g, LT("フレンド申請を送ります"), LT("承認まで時間がかかります"), LT("申請する\tやめる"))),
        [TYPE_APPLY_CONFIRM] = new(form => form.UpdateApplyConfirm(), (form, g) => form.DrawApplyConfirm(g)),
        [TYPE_APPROVE] = new(form => form.UpdateApprove(), (form, g) => form.DrawConfirmWindow(g, LT("フレンド申請がありました!"), LT("反映まで時間がかかります"), LT("承認する\t拒否する"))),
        [TYPE_APPROVE2] = new(form => form.UpdateApproved(), (form, g) => form.DrawApproved(g), SoftRight: AppData.SOFT_NONE),
        [TYPE_REFUSE] = new(form => form.UpdateRefuse(), (form, g) => form.DrawRefuse(g)),
        [TYPE_REFUSE2] = new(form => form.UpdateRefuse(), (form, g) => form.DrawRefuse(g)),
        [TYPE_ERROR_MSG] = new(form => form.UpdateReport(), (form, g) => form.DrawErrorMsg(g)),
        [TYPE_ABOUT_FRIEND] = new(form => form.UpdateReport(), (form, g) => form.DrawAboutFriendList(g)),
        [TYPE_FRIEND_LIST_EX] = new(form => form.UpdateFriendListEx(), (form, g) => form.DrawFriendListEx(g), form => form.InitFriendListEx()),
        [TYPE_FRIEND_MENU_SELECT] = new(form => form.UpdateFriendMenuSelect(), (form, g) => form.DrawFriendMenuSelect(g), form => form.InitFriendMenuSelect()),
        [TYPE_NAME_AND_KIYAKU] =
            new(form => form.UpdateNameAndKiyaku(), (form, g) => form.DrawNameAndKiyaku(g), form => form.InitNameAndKiyaku(), SoftRight: AppData.SOFT_NONE),
        [TYPE_APPLY_LIST] = new(form => form.UpdateApplyList(), (form, g) => form.DrawApplyList(g), form => form.InitApplyList()),
        [TYPE_ABOUT_FRIEND2] = new(form => form.UpdateFriendAbout(), (form, g) => form.DrawFriendAbout(g), SoftRight: AppData.SOFT_NONE),
    };

    /// <summary>The pictures of the friends' screens. The first of these screens loads them, and they stay loaded.</summary>
    private static ResourceManager? resFriend_;

    /// <summary>
    /// The meaning of these depends on the mode. On the search screen, select2_ says that the own
    /// id was touched; in the plain list, it tells the two buttons below the rows apart.
    /// </summary>
    public int type_, frame_, select_, select2_, page_, value1_, scrollValue_;
    private int loopCounter_;
    /// <summary>
    /// The search screen keeps the typed id in text_ and the cleaned one in text2_; an error report
    /// shows them as its two remarks.
    /// </summary>
    public string text_ = "", text2_ = "";
    private string message_ = "";
    /// <summary>
    /// Null until Init has run, so nothing may use it in a constructor or an initializer.
    /// </summary>
    private FriendData friendData_ = null!;
    /// <summary>The player whom the screen is about.</summary>
    public FriendData.Friend? friend_;
    public ScrollList? scrollList_;
    private SubForm.ScrollListElementRenderMethod? ScrollListElementRender;
    private List<FriendData.Friend> ary1_ = [];

    /// <summary>
    /// Only the type is stored here. Callers add friend_ or the texts in an object initializer,
    /// which finishes before the form can be pushed and initialised. TYPE_RENAME then overwrites
    /// text_ with the player's present name.
    /// </summary>
    public FriendForm(int type = TYPE_INPUT_NAME) : base(FORMID_FRIEND) => type_ = type;

    public static FriendForm CreateNameAndKiyaku() => new(TYPE_NAME_AND_KIYAKU);
    public static FriendForm CreateFriendMenuSelect() => new(TYPE_FRIEND_MENU_SELECT);
    public static FriendForm CreateFriendListEx() => new(TYPE_FRIEND_LIST_EX);
    public static FriendForm CreateApplyList() => new(TYPE_APPLY_LIST);
    public static FriendForm CreateFriendAbout(string text) => new(TYPE_ABOUT_FRIEND2) { text_ = text };

    public override string ToString() => "FriendForm:" + type_;

    public override bool Init()
    {
        base.Init();
        friendData_ = FriendData.GetInstance();
        SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
        LoadResource();
        // The mode's set-up comes after the friend data and pictures, so it can use both. The
        // labels follow it, because they depend on whether a request is running by then.
        modes_[type_].Init?.Invoke(this);
        ShowSoftLabel();
        return true;
    }

    private static void LoadResource()
    {
        if (resFriend_ != null) return;
        try
        {
            // A missing archive isn't logged. The screens still work, since the pictures are drawn
            // only when resFriend_ isn't null.
            if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is not { } archive) return;
            var pictures = new ResourceManager();
            pictures.Load(archive, M3dVersion);
            // Assigned only after loading has succeeded. If Load throws, the field stays null, and
            // the next friends' screen tries again.
            resFriend_ = pictures;
        }
        catch (Exception e)
        {
            Log.Error("The pictures of the friends' screens can't be read.", e);
        }
    }

    /// <summary>There are no labels while the server is asked.</summary>
    private void ShowSoftLabel()
    {
        Mode mode = modes_[type_];
        SetSoftLabel(th_ != null ? AppData.SOFT_NONE : mode.SoftLeft, th_ != null ? AppData.SOFT_NONE : mode.SoftRight);
    }

    public override bool Update()
    {
        base.Update();
        // The counter returns to 0 just before int.MaxValue, so it never overflows into negative
        // numbers.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        apdat_.resCom.seb[ResCom.FingerPen].Frame();
        apdat_.resCom.seb[ResCom.FingerSpare].Frame();
        try
        {
            // The mode's update is skipped for as long as th_ is set, so a second request can't
            // replace the first one's callbacks. Result is read only after completion, so the
            // frame never waits for the server.
            if (th_ == null) modes_[type_].Update(this);
            else if (th_.IsCompleted) TakeAnswer();
        }
        finally
        {
            // The step above may have started or ended a request, which changes the labels. The
            // finally keeps them right even when a callback throws.
            ShowSoftLabel();
        }
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        // Of several friends' screens, only the one in front is drawn.
        if (formMan_.ExistsFormInFront(this, form => form is FriendForm)) return;
        // The counter starts at 0 with each form, so the darkening begins anew for each screen. It
        // is drawn before the origin moves to the middle area.
        if (apdat_.CountSubFormNum() > 0) Lib.DrawScreenFilter(g, COLOR_BLACK, Graph.Easing(0, Dim, DimFrames, loopCounter_, 80));
        try
        {
            // All screens are laid out in an area of 240 dots, in the middle.
            g.SetOrigin((GetGameWidth() - Area) / 2, (GetGameHeight() - Area) / 2);
            if (th_ == null) modes_[type_].Draw(this, g);
            else ConnectForm.DrawConnect(g, ConnectForm.DISP_TYPE_LOAD, rate: -1);
        }
        finally
        {
            // The origin belongs to the shared Graphics; left moved, it would shift whatever is
            // drawn next.
            g.SetOrigin(0, 0);
        }
    }

    private bool IsBack() => apdat_.IsPushSoftLabel(AppData.SOFT_MODORU);

    // Touches

    public override int GetTouchValue(int type, int index) => (type & Kind) switch
    {
        GameView.VALUE_SELECT => select_,
        GameView.VALUE_SCROLL => scrollValue_,
        ValueOwnId => select2_,
        _ => base.GetTouchValue(type, index),
    };

    public override void SetTouchValue(int type, int value)
    {
        switch (type & Kind)
        {
            case GameView.VALUE_SELECT:
                // In the plain list, select_ has the same value for both buttons below the rows. select2_ tells which of them it is.
                select_ = type_ == TYPE_FRIEND_LIST ? Math.Min(value & NUMBER, FRIEND_LIST_MAX) : value & NUMBER;
                // With 15 rows at most, number 15 gives select_ 15 and select2_ 0, number 16 gives
                // select_ 15 and select2_ 1, and number 3 gives select_ 3 and leaves select2_
                // alone.
                if (type_ == TYPE_FRIEND_LIST && select_ == FRIEND_LIST_MAX) select2_ = (value & NUMBER) - FRIEND_LIST_MAX;
                break;
            // Stored whole, without the mask that selections get.
            case GameView.VALUE_SCROLL: scrollValue_ = value; break;
            case ValueOwnId: select2_ = value; break;
            default: base.SetTouchValue(type, value); break;
        }
    }

    /// <summary>
    /// scrollList_ is null on screens without a list, and it is passed on as it is.
    /// </summary>
    public override bool OnTouchEvent(TouchEvent e) => ScrollList.OnTouchEvent(scrollList_, e);

    /// <summary>
    /// "And" binds tighter than "or": list rows always show the choice, dialog buttons do so except
    /// in the plain list, where select_ can't tell the two buttons apart.
    /// </summary>
    public override bool ShowsChoice(int id) => id == GameView.ID_LIST || id == GameView.ID_DLGSEL && type_ != TYPE_FRIEND_LIST;
}
