namespace form;

// What choosing someone from the list of residents does.
public abstract partial class SubForm
{
    protected const string StaminaPicture = "<pic=stamina>";

    /// <summary>Back to the map, which goes along with somebody.</summary>
    protected void Follow(Entity human)
    {
        apdat_.PopAllSubForms();
        world_.GetSystem<CursorRenderSystem>().StartCatch(human);
    }
}
