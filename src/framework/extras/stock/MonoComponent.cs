namespace lumet.tarn.component;

/// <summary>Ties an object of a scene to the control that it belongs to.</summary>
public class MonoComponent(UIComponent component)
{
    public UIComponent component = component;
}
