using lumet.tarn.ui;
using main;
using parameter;

namespace form;

/// <summary>The small pictures that texts can name.</summary>
internal static class TextPictures
{
    private const int SEB_COIN = 55, SEB_GOODS = 166, SEB_PARAMETERS = 79, SEB_COINS = 224;
    private const int SEB_DIGITS_BLUE = 26, SEB_DIGITS = 78, SEB_LOCK = 62, SEB_RANKS = 218;

    public static void Register(AppData state)
    {
        ResourceManager res = state.resCom;
        Add(Param.PicKeys[0], res, SEB_COIN, 0, 0, -1, 2);
        for (int i = 1; i <= 8; i++) Add(Param.PicKeys[i], res, SEB_GOODS, i, 0, -1, 2);
        Add(Param.PicKeys[9], res, SEB_GOODS, 14, 0, -1, 2);
        for (int i = Param.HP; i <= 22; i++) Add(Param.PicKeys[i], state.resGame, SEB_PARAMETERS, i, 0, -1, 2);
        for (int i = 0; i < 5; i++) Add("ticket" + i, res, SEB_GOODS, 9 + i, 0, -1, 2);
        for (int i = 0; i < 3; i++) Add(Param.PicKeys[38 - i], res, SEB_COINS, i, 1, -1, 1);
        for (int digit = 0; digit < 10; digit++)
        {
            Add("num_blue_" + digit, res, SEB_DIGITS_BLUE, digit, 1, 1, 0);
            Add("num_m_02_" + digit, res, SEB_DIGITS, digit, 1, 1, 1);
        }
        Add("lock", res, SEB_LOCK, 0, -1, -3, 2);
        for (int rank = 0; rank <= 6; rank++) Add("rank_" + rank, res, SEB_RANKS, rank, 0, -16, 0);
    }

    private static void Add(string key, ResourceManager res, int seb, int frame, int x, int y, int margin) =>
        TextLayout.AddPictograph(key, res.seb[seb], frame, 1, x, y, margin, 100, false);
}
