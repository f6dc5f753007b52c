/*
 * Holds a control's state, its place in the tree and the hooks that derived controls override.
 * AddComponent links a child to its parent and form and then notifies it; RemoveComponent unlinks
 * a container and disposes of the child when no container is left. Dispose detaches the control
 * first and then takes its children down with it, unless Keep is set. Touch requests enter through
 * the Do methods, which check Enable and Current before they call the hooks.
 */
using lumet.tarn.form;
using lumet.tarn.surface;
using lumet.tarn.type;

namespace lumet.tarn.component;

/// <summary>
/// A retained control: a named node that draws itself inside a form, updates once a frame, answers touch values for the areas
/// it registers, may take all keys for itself, and holds child controls.
/// </summary>
public partial class UIComponent : IComponentContainer
{
    public enum DisplayModes
    {
        /// <summary>The control is drawn by its parent.</summary>
        Form,
        /// <summary>Belongs to the nearest form and is drawn after all forms.</summary>
        Float,
        /// <summary>The parent updates the control, but doesn't draw it.</summary>
        Manual,
    }

    public enum KeyInputModes
    {
        Disable, Modeless,
        /// <summary>While the control updates, all keys go to its own key pad.</summary>
        Modal,
    }

    /// <summary>
    /// Holds a reference to each control that was ever kept. Setting Keep to false doesn't take a
    /// control off the list; RemoveKeepComponents skips those already disposed of and then empties
    /// it.
    /// </summary>
    private static readonly List<UIComponent> keepComponents_ = [];

    private int drawCall_;
    private PointF position_ = new(0, 0, 0);
    private SizeF size_ = new(0, 0);
    private bool visible_ = true;
    private readonly Keypad keypad_;
    /// <summary>
    /// fontBuf_ holds the caller's font during a draw, fontBuf2_ the fresh one the control starts
    /// with. Each control has its own pair, so a child drawn inside its parent doesn't overwrite
    /// the parent's saved font.
    /// </summary>
    private readonly Font fontBuf_ = new(), fontBuf2_ = new();
    private bool keep_;

    /// <summary>The control that is being drawn or updated now.</summary>
    public static UIComponent? Current { get; private set; }

    public string Name { get; set; }
    public FormBase? Form { get; set; }
    public UIComponent? Parent { get; set; }
    /// <summary>
    /// False until it is set. Draw replaces it for the length of the call, but an Update outside a
    /// draw goes by the control's own value.
    /// </summary>
    public bool Enable { get; set; }
    public int Layer { get; set; }
    public UIOffscreen Offscreen { get; }
    public int BackColor { get; set; }
    public KeyInputModes KeyInputMode { get; set; }
    public object? Tag { get; set; }
    public bool IsDispose { get; private set; }
    /// <summary>
    /// At 255 no render mode is pushed. Otherwise the two weights add up to 255: an alpha of 100
    /// leaves 155 for what lies beneath.
    /// </summary>
    public int Alpha { get; set; } = 255;
    public DisplayModes DisplayMode { get; set; }
    public List<UIComponent> Components { get; } = [];
    public List<IComponentContainer> ParentContainers { get; } = [];
    public DisplayModes DefaultDisplayMode { get; set; }
    public int DefaultLayer { get; set; }
    /// <summary>
    /// False holds back DynamicRender, except for a paint forced by switching Blur off.
    /// </summary>
    public bool RenderEnable { get; set; } = true;
    /// <summary>False draws the control with the origin set back to (0, 0).</summary>
    public bool Origin { get; set; } = true;

    public Action<UIComponent>? PreUpdate { get; set; }
    public Action<UIComponent, Graphics, SurfaceBase?>? PreDraw { get; set; }

    public UIComponent(string name)
    {
        Name = name;
        keypad_ = new Keypad(this);
        Offscreen = new UIOffscreen(this);
    }

    public Keypad? Keypad => KeyInputMode == KeyInputModes.Modal ? keypad_ : null;

    public bool Visible
    {
        get => visible_;
        set
        {
            visible_ = value;
            // The hook runs at each assignment, even if the value is the same.
            VisibleChanged();
        }
    }

    public PointF Position
    {
        get => position_;
        set
        {
            position_ = value;
            // Draw assigns Position and Size each time a visible control is drawn, so
            // PositionChanged and SizeChanged run then too and should be cheap.
            PositionChanged();
        }
    }

    public SizeF Size
    {
        get => size_;
        set
        {
            size_ = value;
            SizeChanged();
        }
    }

    /// <summary>A kept control survives its container, until <see cref="RemoveKeepComponents"/>.</summary>
    public bool Keep
    {
        get => keep_;
        set
        {
            if (value && !keepComponents_.Contains(this)) keepComponents_.Add(this);
            keep_ = value;
        }
    }

    public virtual void Dispose()
    {
        Form?.Components.Remove(this);
        Form = null;
        Parent?.Components.Remove(this);
        Parent = null;
        // A kept control is only detached. Its children stay, OnDispose isn't called and IsDispose
        // remains false, so it can be added to another container.
        if (keep_) return;
        // Runs backwards because each child takes itself out of this list through its Parent.
        for (int i = Components.Count - 1; i >= 0; i--) Components[i].Dispose();
        OnDispose();
        IsDispose = true;
    }

    // Children

    public virtual T AddComponent<T>(T component) where T : UIComponent =>
        AddComponent(component, component.DefaultDisplayMode, component.DefaultLayer);

    public virtual T AddComponent<T>(T component, DisplayModes mode, int layer) where T : UIComponent
    {
        var form = FindForm();
        // A floating control is handed to the form. If no form is found, it becomes a child of
        // this control like the others.
        if (mode == DisplayModes.Float && form != null) return form.AddComponent(component, mode, layer);
        component.DisplayMode = mode;
        component.Layer = layer;
        Components.Add(component);
        component.Parent = this;
        component.Form = form;
        // Comes last, so that OnAddComponent already finds Parent, Form and Layer set.
        component.InvokeAddComponent(this);
        return component;
    }

    /// <summary>
    /// Form is set when a control is added and may be null if the branch had no form yet. If A gets
    /// its form only after B was added to it, B.Form is still null, but the search from B finds A's
    /// form.
    /// </summary>
    private FormBase? FindForm()
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Form != null) return node.Form;
        return null;
    }

    /// <summary>
    /// The child leaves Components only by way of Dispose, which is called once its last container
    /// is gone.
    /// </summary>
    public virtual void RemoveComponent(UIComponent component) => component.InvokeRemoveComponent(this);

    internal void InvokeAddComponent(IComponentContainer container)
    {
        ParentContainers.Add(container);
        OnAddComponent(container);
        Offscreen.ResetOffscreen();
    }

    internal void InvokeRemoveComponent(IComponentContainer container)
    {
        ParentContainers.Remove(container);
        OnRemoveComponent(container);
        // For a kept control this only detaches it, as Dispose returns early.
        if (ParentContainers.Count == 0) Dispose();
        Offscreen.ResetOffscreen();
    }

    /// <summary>
    /// Lookups by Type want exactly that class, while the generic ones also accept derived classes.
    /// Both search direct children only, and the single ones answer the first match or null.
    /// </summary>
    public virtual UIComponent? GetComponent(Type type) => Components.Find(c => c.GetType() == type);
    public virtual UIComponent[] GetComponents(Type type) => Components.FindAll(c => c.GetType() == type).ToArray();
    public virtual UIComponent? GetComponent(Type type, string name) => Components.Find(c => c.GetType() == type && c.Name == name);
    public virtual UIComponent? GetComponent(string name) => Components.Find(c => c.Name == name);
    public virtual T? GetComponent<T>() where T : UIComponent => (T?)Components.Find(c => c is T);
    public virtual T? GetComponent<T>(string name) where T : UIComponent => (T?)Components.Find(c => c is T && c.Name == name);
    public virtual T[] GetComponents<T>() where T : UIComponent => Array.ConvertAll(Components.FindAll(c => c is T).ToArray(), c => (T)c);

    // Touch

    public TouchValue DoGetTouchValue(int type, int index) => Enable || Current == this ? GetTouchValue(type, index) : TouchValue.Empty;
    /// <summary>
    /// A disabled control can still reach its own touch values while it is being drawn or updated,
    /// as it is Current then.
    /// </summary>
    public bool DoSetTouchValue(int type, int value) => (Enable || Current == this) && SetTouchValue(type, value);

    // Hooks

    protected virtual void PositionChanged()
    {
    }

    protected virtual void SizeChanged()
    {
    }

    protected virtual void VisibleChanged()
    {
    }

    protected virtual void OnDispose()
    {
    }

    protected virtual void OnPreDraw(Graphics g, SurfaceBase? surface)
    {
    }

    protected virtual void OnDraw(Graphics g, float x, float y, float width, float height)
    {
    }

    protected virtual void OnPreUpdate()
    {
    }

    protected virtual void OnUpdate()
    {
    }

    /// <summary>
    /// Overrides that know the type can return a plain int, which converts to an active value, even
    /// if it is 0.
    /// </summary>
    protected virtual TouchValue GetTouchValue(int type, int index) => TouchValue.Empty;
    protected virtual bool SetTouchValue(int type, int value) => false;

    protected virtual void OnAddComponent(IComponentContainer container)
    {
    }

    protected virtual void OnRemoveComponent(IComponentContainer container)
    {
    }

    // Offered, but not used by this game.

    public int ForeColor { get; set; }

    public object? Option { get; set; }
}
