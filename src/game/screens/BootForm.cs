using main;

namespace form;

/// <summary>The title: loads what the game needs, and begins, continues or resets a game.</summary>
public sealed partial class BootForm() : MyFormBase(AppData.FORMID_BOOT)
{
}
