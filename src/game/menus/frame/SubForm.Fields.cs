namespace form;

// What all menus remember.
public abstract partial class SubForm
{
    public delegate void DialogRenderMethod(Graphics g, int x, int y);
    public delegate void ScrollListElementRenderMethod(Graphics g, int index, int x, int y);
    public delegate void CameraMovedMethod();
    public delegate void PaidCostMethod(bool paid);
    public delegate void DialogResultMethod(int result);
    public delegate void PopupDrawMethod(Graphics g, int x, int y);
    public delegate void FuncDrawFacilityInfo(Graphics g, int x, int y, Entity entity);

    /// <summary>One of the TYPE_… numbers.</summary>
    public readonly int type_;
    /// <summary>
    /// How many dots the menu is moved right and down from its usual place. For a <see cref="SubMenu"/>, where its buttons begin on the screen.
    /// </summary>
    public int x_, y_;
    public int winType_, winW_, winH_;
    /// <summary>How many updates the menu still waits before it begins.</summary>
    public int wait_;
    /// <summary>Updates since the menu was made.</summary>
    public int loopCounter_;
    /// <summary>The map behind is blurred.</summary>
    public bool blur_ = true;
    /// <summary>A sound for the next update; −1 for none.</summary>
    public int jingle_ = -1;
    /// <summary>When a talk over the map began. Offered: nothing in the game asks for it.</summary>
    public long touchInvalidTime_;
    protected World world_ = null!;

    /// <summary>A picture that the menu has painted for itself. It's disposed of when the menu ends.</summary>
    public Image? offscreen_;
    public ResourceManager? resTitle_;

    // A touch writes its value into one of these.
    public int select_, select2_, select3_, scrollValue_, focus_, page_, value1_;

    /// <summary>For menus that go through several steps: counts the updates of the present step.</summary>
    public int frame_;
    /// <summary>What a message says.</summary>
    public string text_ = "", title_ = "";
    public ScrollList? scrollList_;
    public ScrollListElementRenderMethod? ScrollListElementRender;

    /// <summary>How many people or monsters the player can leaf through; <see cref="page_"/> is the index of the shown one.</summary>
    protected int pagesNum_;
}
