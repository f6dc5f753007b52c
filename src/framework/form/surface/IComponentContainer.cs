/*
 * Contract for owners of UIComponents: controls are added, optionally with a display mode and a
 * layer, removed, and looked up by type, name or both, where a lookup of one control may give
 * null.
 */
namespace lumet.tarn.component;

/// <summary>Whatever holds controls: forms and controls themselves.</summary>
public interface IComponentContainer
{
    List<UIComponent> Components { get; }
    T AddComponent<T>(T component) where T : UIComponent;
    T AddComponent<T>(T component, UIComponent.DisplayModes mode, int layer) where T : UIComponent;
    void RemoveComponent(UIComponent component);
    T? GetComponent<T>() where T : UIComponent;
    T[] GetComponents<T>() where T : UIComponent;
    T? GetComponent<T>(string name) where T : UIComponent;
    UIComponent? GetComponent(Type type);
    UIComponent[] GetComponents(Type type);
    UIComponent? GetComponent(Type type, string name);
    UIComponent? GetComponent(string name);
}
