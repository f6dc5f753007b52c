namespace form;

/// <summary>Offered, but not used by this game: draws end with the list in their own scene.</summary>
[Menu(SubForm.TYPE_GACHA_RESULT, Window = AppData.WINDOW_NONE)]
public sealed class GachaResult : SubForm;
