using System.Diagnostics.CodeAnalysis;

namespace form;

// How touches write their values into the fields of the menu on top.
public abstract partial class SubForm
{
    protected const int Kind = ~0xFFFF, Number = 0xFFFF, RippleReach = 30;

    /// <summary>Whether the menu opens beside what was touched, wherever that is, and not in the middle of the window.</summary>
    public virtual bool IsBesideTouch => false;

    public override int GetTouchValue(int type, int index) => (type & Kind) switch
    {
        GameView.VALUE_SELECT => select_,
        GameView.VALUE_SELECT2 => select2_,
        GameView.VALUE_SELECT3 => select3_,
        GameView.VALUE_SCROLL => scrollValue_,
        GameView.VALUE_PAGE => page_,
        GameView.VALUE_FOCUS => focus_,
        GameView.VALUE_1 => value1_,
        _ => base.GetTouchValue(type, index),
    };

    public override void SetTouchValue(int type, int value)
    {
        switch (type & Kind)
        {
            case GameView.VALUE_SELECT: select_ = value; break;
            case GameView.VALUE_SELECT2: select2_ = value; break;
            case GameView.VALUE_SELECT3: select3_ = value; break;
            case GameView.VALUE_SCROLL: scrollValue_ = value; break;
            case GameView.VALUE_PAGE: page_ = value; break;
            case GameView.VALUE_FOCUS: focus_ = value; break;
            case GameView.VALUE_1: value1_ = value; break;
            case GameView.VALUE_TOWN: townStep_ = (value & Number) == 0 ? -1 : 1; break;
            case GameView.VALUE_EXPLAIN: apdat_.Push(MakeDialog(LT(explanations_[value & Number]))); break;
            default: base.SetTouchValue(type, value); break;
        }
    }

    /// <summary>What is explained when somebody touches a part of a menu that may puzzle them.</summary>
    private static readonly string[] explanations_ =
    [
        "Nobody came within two minutes? Then a knock-out costs a life. The last one is the last one.",
        "Give somebody a trade instead of food. When this gauge is full, they awaken, and all their limits rise by 30.",
    ];

    protected const int ExplainLives = 0, ExplainAwakening = 1;

    protected static void AddExplanation(Graphics g, int x, int y, int width, int height, int explanation) =>
        GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, width, height, GameView.VALUE_EXPLAIN | explanation);

    public override bool ShowsChoice(int id) => id switch
    {
        GameView.ID_LIST => scrollList_ != null || type_ is TYPE_SHOP_SELECT or TYPE_TRIAL_SHOP_SELECT,
        GameView.ID_DLGSEL => type_ is TYPE_DIALOG,
        _ => false,
    };

    /// <summary>
    /// Called when the focus frame has reached the place that this touch value stands for. If that's a line of the menu's own list, the arrow keys
    /// go on from there.
    /// </summary>
    public void GoOnFrom(int line)
    {
        if (!HasLine(line)) return;
        GameView.Set(line, null);
        scrollList_.MoveTo(line & Number);
    }

    /// <summary>Changes when the list is another one, whose lines stand for something else.</summary>
    internal virtual int ListMeaning => HashCode.Combine(scrollList_, scrollList_?.elementsNum);

    /// <summary>Whether a touch value stands for a line of the menu's own list.</summary>
    [MemberNotNullWhen(true, nameof(scrollList_))]
    public bool HasLine(int value) => scrollList_ != null && (value & Kind) == scrollList_.ValueType;

    public override bool OnTouchEvent(TouchEvent e)
    {
        if (e.type == TouchEvent.TYPE_CLICK) GameView.AddEffect(TouchEffect.ID_BUTTON, e.x - RippleReach, e.y - RippleReach, GameView.TEX_TOUCH, e.component!);
        return OnTouch(e) && ScrollList.OnTouchEvent(scrollList_, e);
    }
}
