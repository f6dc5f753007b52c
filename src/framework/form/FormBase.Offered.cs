/*
 * Lets a form update and draw its own controls, and set its process mode and frame skipping.
 */
using lumet.tarn.component;

namespace lumet.tarn.form;

// Offered, but not used by this game.
public partial class FormBase
{
    public void UpdateComponents()
    {
        // Going backwards, a control that removes itself while updating doesn't make the loop skip
        // another.
        for (int i = Components.Count - 1; i >= 0; i--)
            if (!IsFloat(Components[i])) Components[i].Update();
    }

    public void DrawComponents(Graphics g) => DrawComponents(g, int.MinValue, int.MaxValue);
    public void DrawComponents(Graphics g, int layer) => DrawComponents(g, layer, layer);

    public void DrawComponents(Graphics g, int beginLayer, int lastLayer)
    {
        // Layers only filter here: within the range, controls are drawn in the order they were
        // added.
        for (int i = 0; i < Components.Count; i++)
        {
            var component = Components[i];
            if (component.DisplayMode == UIComponent.DisplayModes.Form && component.Layer >= beginLayer && component.Layer <= lastLayer)
                component.Draw(g);
        }
    }

    public void SetProcessMode(int mode) => formProcMode_ = mode;

    public void SetFrameRate(bool frameSkip) => frameSkip_ = frameSkip;
}
