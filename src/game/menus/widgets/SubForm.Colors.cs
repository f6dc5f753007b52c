/*
 * Holds colours that the menus share, each computed once when the class is initialised. Static
 * fields in another partial declaration shouldn't be computed from these, since C# fixes no
 * initialisation order between them.
 */
namespace form;

// Colours that several menus draw with.
public abstract partial class SubForm
{
    /// <summary>
    /// The rename button switches from orangeFill_ to orangeHeld_ while it's touched; its border
    /// stays the same.
    /// </summary>
    protected static readonly int orangeBorder_ = Graphics.GetColorOfRGB(255, 230, 217), orangeHeld_ = Graphics.GetColorOfRGB(255, 127, 64),
        orangeFill_ = Graphics.GetColorOfRGB(239, 97, 34), valueRule_ = Graphics.GetColorOfRGB(230, 213, 139),
        valueFill_ = Graphics.GetColorOfRGB(255, 247, 232);
    protected static readonly int dialogBorder_ = Graphics.GetColorOfRGB(197, 205, 219), dialogBox_ = Graphics.GetColorOfRGB(245, 251, 247),
        dialogText_ = Graphics.GetColorOfRGB(40, 40, 40), eventText_ = Graphics.GetColorOfRGB(30, 30, 30);
    protected static readonly int cardFrame_ = Graphics.GetColorOfRGB(213, 151, 86), rowFill_ = Graphics.GetColorOfRGB(63, 63, 50),
        nameFill_ = Graphics.GetColorOfRGB(106, 56, 31), brownEdge_ = Graphics.GetColorOfRGB(81, 45, 27), darkEdge_ = Graphics.GetColorOfRGB(32, 32, 32);
}
