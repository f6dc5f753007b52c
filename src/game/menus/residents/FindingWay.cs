/*
 * Offers three ways to look for a new resident for one town and leads on to the menu of the chosen
 * one. OnInit counts the candidates once, OnDraw shows the counts, and OnUpdate ignores a way that
 * has none. The first way only closes this menu, just as the back soft key does. Texts, counts and
 * user keys share one order, so a new way needs its place in all three.
 */
namespace form;

/// <summary>The ways to find somebody new.</summary>
[Menu(SubForm.TYPE_NEW_RESIDENT_FINDING_WAY_SELECT, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class FindingWay(Entity town) : SubForm
{
    private static readonly string[] ways_ = ["通常の方法で探す", "引越し屋から探す", "保育所から探す"];

    private readonly Entity town_ = town;

    /// <summary>For each way of finding somebody, how many people can be chosen; 0 for the usual way, where they aren't counted.</summary>
    private int[] wayCounts_ = [];

    protected override void OnInit() =>
        wayCounts_ = [0, world_.GetSystem<RelocationSystem>().relocatorsCount, world_.GetSystem<FamilySystem>().CountAdultInDayCareCenter()];

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) && wayCounts_[1] > 0) GoOnWith(CreateRelocationSelect(RELOCATION_SELECT_MODE_CHOOSE_RELOCATOR, town_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3) && wayCounts_[2] > 0)
            GoOnWith(CreateDayCareCenter(DAY_CARE_CENTER_MODE_SELECT_CHILD_ASSIGN_TO_TOWN, town_));
    }

    private void GoOnWith(SubForm menu)
    {
        Pop(OtherMenu);
        apdat_.Push(menu);
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 174, 190);
        for (int i = 0; i < ways_.Length; i++)
        {
            // The shift gives way 0, 1 and 2 the keys that OnUpdate checks, which relies on these
            // being neighbouring bits.
            DrawButton2(g, LT(ways_[i]), 0, 66 * i, Canvas.KEY_USER1 << i, Lib.WHITE, i == 0 || wayCounts_[i] > 0, seb: ResCom.ChoiceBox,
                boldColor: AppData.ColorGray);
            if (wayCounts_[i] > 0) apdat_.DrawNumberCircle(g, 17, 66 * i + 13, wayCounts_[i]);
        }
    }
}
