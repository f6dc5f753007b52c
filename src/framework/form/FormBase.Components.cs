/*
 * Keeps a form's controls and finds them by type, name or both. The look-ups hand a condition to
 * Find or FindAll, which apply it to this form's list and then, through OtherForms, to the rest of
 * the manager's stack.
 */
using lumet.tarn.component;

namespace lumet.tarn.form;

/// <summary>Controls. Look-ups search this form first, then the floating controls of the other forms.</summary>
public partial class FormBase
{
    public virtual List<UIComponent> Components { get; set; } = [];

    public virtual T AddComponent<T>(T component) where T : UIComponent =>
        AddComponent(component, component.DefaultDisplayMode, component.DefaultLayer);

    public virtual T AddComponent<T>(T component, UIComponent.DisplayModes mode, int layer) where T : UIComponent
    {
        // Mode, layer and form are set before the component is notified, so its handler can rely
        // on them.
        component.DisplayMode = mode;
        component.Layer = layer;
        Components.Add(component);
        component.Form = this;
        component.InvokeAddComponent(this);
        return component;
    }

    /// <summary>
    /// The list isn't changed here; removal is left to the component's own call.
    /// </summary>
    public virtual void RemoveComponent(UIComponent component) => component.InvokeRemoveComponent(this);

    /// <summary>
    /// The generic look-ups also accept subclasses of T, while those that take a Type want exactly
    /// that type.
    /// </summary>
    public virtual T? GetComponent<T>() where T : UIComponent => (T?)Find(c => c is T);
    public virtual T? GetComponent<T>(string name) where T : UIComponent => (T?)Find(c => c is T && c.Name == name);
    public virtual UIComponent? GetComponent(Type type) => Find(c => c.GetType() == type);
    public virtual UIComponent? GetComponent(Type type, string name) => Find(c => c.GetType() == type && c.Name == name);
    public virtual UIComponent? GetComponent(string name) => Find(c => c.Name == name);
    public virtual T[] GetComponents<T>() where T : UIComponent => Array.ConvertAll(FindAll(c => c is T), c => (T)c);
    public virtual UIComponent[] GetComponents(Type type) => FindAll(c => c.GetType() == type);

    private UIComponent? Find(Predicate<UIComponent> match)
    {
        if (Components.Find(match) is { } own) return own;
        foreach (var form in OtherForms())
            if (form.Components.Find(c => IsFloat(c) && match(c)) is { } found) return found;
        return null;
    }

    private UIComponent[] FindAll(Predicate<UIComponent> match)
    {
        // List.FindAll makes a new list, so adding the other forms' controls leaves Components as
        // it was.
        var found = Components.FindAll(match);
        foreach (var form in OtherForms()) found.AddRange(form.Components.FindAll(c => IsFloat(c) && match(c)));
        return [.. found];
    }

    private static bool IsFloat(UIComponent component) => component.DisplayMode == UIComponent.DisplayModes.Float;

    /// <summary>
    /// Without a form manager there are no other forms, and a look-up ends with this form's own
    /// controls.
    /// </summary>
    private IEnumerable<FormBase> OtherForms()
    {
        for (int i = 0; i < (formManager_?.GetFormsNum() ?? 0); i++)
            if (formManager_!.GetForm(i) is var form && form != this) yield return form;
    }
}
