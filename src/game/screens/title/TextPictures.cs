/*
 * Registers coins, materials, parameters, tickets, digits, a lock and ranks with TextLayout, each
 * under the key by which a text names it. Register looks the sprites up at once, so the common and
 * game resources must be loaded before it's called.
 */
namespace form;

/// <summary>The small pictures that can stand in a text, which asks for them by their names.</summary>
internal static class TextPictures
{
    public static void Register(AppData state)
    {
        ResourceManager res = state.resCom;
        Add(Param.PicKeys[0], res, ResCom.CoinSmall, 0, 0, -1, 2);
        for (int i = 1; i <= 8; i++) Add(Param.PicKeys[i], res, ResCom.MaterialIcons, i, 0, -1, 2);
        // Frame 14 rather than 9, since frames 9 to 13 of this sprite belong to ticket0 to ticket4
        // below.
        Add(Param.PicKeys[9], res, ResCom.MaterialIcons, 14, 0, -1, 2);
        for (int i = Param.HP; i <= 22; i++) Add(Param.PicKeys[i], state.resGame, ResGame.ParameterIcons, i, 0, -1, 2);
        for (int i = 0; i < 5; i++) Add("ticket" + i, res, ResCom.MaterialIcons, 9 + i, 0, -1, 2);
        // The keys run backwards: frame 0 gets key 38, frame 2 gets key 36.
        for (int i = 0; i < 3; i++) Add(Param.PicKeys[38 - i], res, ResCom.MetalCoins, i, 1, -1, 1);
        for (int digit = 0; digit < 10; digit++)
        {
            Add("num_blue_" + digit, res, ResCom.DigitsStandard, digit, 1, 1, 0);
            Add("num_m_02_" + digit, res, ResCom.DigitsMedium, digit, 1, 1, 1);
        }
        Add("lock", res, ResCom.Padlock, 0, -1, -3, 2);
        for (int rank = 0; rank <= 6; rank++) Add("rank_" + rank, res, ResCom.RankLetters, rank, 0, -16, 0);
    }

    private static void Add(string key, ResourceManager res, int seb, int frame, int x, int y, int margin) =>
        TextLayout.AddPictograph(key, res.seb[seb], frame, 1, x, y, margin, scale: 100, enableColor: false);
}
