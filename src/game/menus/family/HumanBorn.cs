/*
 * Announces a birth, has the player name the child and then points to the day care. Select opens
 * the name panel while the child is nameless; a later update sees that a name is there and moves
 * step_ on. Only then does select save and close the scene.
 */
using model.resident;

namespace form;

/// <summary>A child is born and gets a name.</summary>
[Menu(SubForm.TYPE_HUMAN_BORN, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_FULL)]
public sealed class HumanBorn(Family family, Child child) : FamilyScene
{
    private readonly Family family_ = family;
    private readonly Child child_ = child;
    /// <summary>
    /// Set when the panel is opened and cleared by the next update that looks for the name.
    /// </summary>
    private bool isNaming_;
    private int step_;

    // The steps of the scene.
    private const int ChildIsNameless = 0, ChildIsNamed = 1;

    public static void ShowChildNameInputPanel(Child child)
    {
        // The label gives half of MaxNameLength, since a full-width character counts as two. The
        // panel itself gets the whole length.
        string label = LT("子供の名前") + (Jp() ? LT("(全角<0>文字)", MaxNameLength / 2) : "");
        // Who can't type takes the name that's offered.
        string offered = !string.IsNullOrEmpty(child.Name) ? child.Name
            : Latin() ? NameData.GenerateName(child.Gender).Split(' ')[0] : NameData.GenerateName(child.Gender);
        // A null result keeps the name the child had before.
        new MainPanel(label, offered, MaxNameLength).Show(AppData.canvas_, name => child.Name = name ?? child.Name);
    }

    // The scene

    protected override void OnInit()
    {
        news_ = LT("<0>さん<br><1>さん<br><2>人目の子供がうまれました!",
            [family_.Couple?.Resident1?.human.name ?? "", family_.Couple?.Resident2?.human.name ?? "", family_.BirthCount]);
        InitPaperStorm(null);
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    protected override void OnUpdate()
    {
        UpdatePaperStorm(true);
        // The scene doesn't go on until the child has a name.
        if (step_ == ChildIsNameless && isNaming_)
        {
            // Cleared whether or not there is a name. If the name is still empty, step_ stays as
            // it is and the next press of select opens the panel again.
            isNaming_ = false;
            if (!string.IsNullOrEmpty(child_.Name)) (step_, news_) = (ChildIsNamed, LT("<0>で詳細が確認できます", LT("保育所")));
        }
        // Stands after the check of the name, so the scene moves on to the named step without
        // another press.
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (step_ == ChildIsNameless)
        {
            ShowChildNameInputPanel(child_);
            isNaming_ = true;
        }
        else SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        // The ground lies 84 dots above the lower edge and the text box begins at 72, which leaves
        // 12 dots between the feet and the box.
        int centre = GetGameWidth() / 2, ground = GetGameHeight() - 84;
        g.PushOrigin(0, 0, concat: false);
        DrawMeadow(g);
        DrawFlash(g, centre, ground - 52, loopCounter_, 200, 128);
        DrawHuman(g, family_.Couple?.Resident1, centre - 60, ground, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, scale: 300);
        DrawHuman(g, family_.Couple?.Resident2, centre + 60, ground, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, scale: 300);
        DrawBaby(g, centre, ground - 52);
        apdat_.resCom.DrawSebEx(g, centre, ground - 100, ResCom.GenderSign, child_.Gender, 200, Centre);
        DrawPaperStorm(g, origin: false);
        DrawNewsText(g);
        g.PopOrigin();
    }
}
