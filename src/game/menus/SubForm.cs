/*
 * Ties menus to the form system through MyFormBase and declares the callbacks by which a menu
 * reports back. The static methods here answer null and call none of the callbacks they are given,
 * so a caller must not wait for an answer when it gets no form.
 */
using data;
using ecs;
using lumet.tarn.ecs;
using lumet.tarn.ui;
using main;
using model.resident;

namespace form;

/// <summary>A menu. Each of its modes is a screen of its own, made by one of these methods. Those that answer null are to come.</summary>
public sealed partial class SubForm : MyFormBase
{
    public delegate void PaidCostMethod(bool paid);
    public delegate void DialogResultMethod(int result);

    /// <summary>
    /// Hands the base the same form id for every menu, so the id alone cannot tell one screen from
    /// another.
    /// </summary>
    private SubForm() : base(AppData.FORMID_SUB)
    {
    }

    public static SubForm? CreateGetEvent(GetEventType type, int dataId, int num, int eventMsgId) => null;

    public static SubForm? CreateOpenProduction(int mode, int menu) => null;

    public static SubForm? CreateStartRealm() => null;

    /// <summary>
    /// paidCostMethod is not called, neither with true nor with false.
    /// </summary>
    public static SubForm? CreatePayCost(PaidCostMethod paidCostMethod, Cost[] costs) => null;

    public static SubForm? CreateCoinShop() => null;

    public static SubForm? CreateTapjoy(int contentType) => null;

    public static SubForm? CreateNewJobFind(int jobId, int extraRecruitChance) => null;

    public static SubForm? CreateExpGet(List<Entity> members, BattleSystem.Prize[] exps, bool allowWounded) => null;

    public static SubForm? CreateEndOfLife(Entity entity) => null;

    public static SubForm? CreateHumanBorn(Family family, Child child) => null;

    public static SubForm? CreateDateResult(Date date) => null;

    public static SubForm? CreateLose(string townName) => null;

    public static SubForm? CreateFriendBye(int friendId) => null;

    public static SubForm? CreateItemAddToTownSelect(ItemData itemData, int num) => null;

    /// <summary>Draws what something costs in points. Answers the width.</summary>
    public static int DrawPointCost(Graphics g, int x, int y, int type, int cost, int anchor, int padding, Entity? town) => 0;

    public static SubForm? MakeTalkForm(int talkId, string arg) => null;

    public static SubForm? MakeTalkForm(int talkId, int charaIndex, string arg) => null;

    /// <summary>
    /// The first number is a character index here but a talk id in the two overloads above. The
    /// argument types alone pick the overload, so check the order when changing a call.
    /// </summary>
    public static SubForm? MakeTalkForm(int charaIndex, string text, string arg, int charaType) => null;

    public static SubForm? MakeEvent(int id, string arg, int[]? scr, List<Entity>? entity, bool save) => null;

    /// <summary>
    /// Most arguments have defaults, so name those that are passed out of order. Neither method nor
    /// onSoftLabelLeft is run here.
    /// </summary>
    public static SubForm? MakeDialog(
        int type, string text, string buttons, int defaultSelect = 0, string title = "メッセージ", object? arg = null,
        DialogResultMethod? method = null, int softLabelLeft = -1, Action? onSoftLabelLeft = null, int rightButtonFontSize = 12,
        int rightButtonPaddingW = 10) => null;
}
