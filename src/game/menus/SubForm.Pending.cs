namespace form;

// Menus that aren't written yet: opened, they say so. Whoever writes one strikes it here.
public sealed partial class SubForm
{
    public static SubForm CreateInstall(int type) => new(TYPE_TAPJOY);
}
