using System.Globalization;

namespace lumet.tarn.system.lineup.ui;

/// <summary>One of the maker's other games, with a few words and a banner.</summary>
public sealed class LineupData
{
    private const int NotHere = -1;

    private int gameId_, priority_;
    private string explain_ = "", url_ = "", file_ = "";
    /// <summary>How likely each running game recommends this one, as a weight; the first entry is for all games without one of their own.</summary>
    private (int Game, int Weight)[] ratio_ = [];
    private Image? image_;

    public int GetGameId() => gameId_;
    public string GetExplain() => explain_;
    public string GetURL() => url_;
    public Image? GetImage() => image_;
    public string GetFileName() => "gm" + gameId_ + file_ + ".png";

    /// <param name="field">Text, link, end of the banner's name, priority and weights.</param>
    public void Load(int gameId, string field)
    {
        string[] parts = field.Split('@');
        gameId_ = gameId;
        (explain_, url_, file_, priority_) = (parts[0], parts[1], parts[2], Parse(parts[3]));
        ratio_ = Array.ConvertAll(parts[4].Split('&'),
            pair => pair.Split(',') is [var game, var weight] ? (Parse(game), Parse(weight)) : throw new FormatException(pair));

        static int Parse(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>If the link is only the name of a program in the store, puts this name into the store's address.</summary>
    internal void LinkToStore(string template)
    {
        if (!url_.Contains("://")) url_ = template.Replace("<0>", url_);
    }

    /// <summary>The weight with which the running game recommends this other game; 0 when players can't get the other game on their device.</summary>
    public int GetRatio()
    {
        if (explain_ == "" || url_ == "" || !LumetBase.GetInstance().GetAppList(languageOnly: true, releaseOnly: true).Any(app => app.Pid == gameId_)) return 0;
        foreach ((int game, int weight) in ratio_.Skip(1))
            if (game == Config.PID && weight != NotHere) return weight;
        return Math.Max(ratio_[0].Weight, 0);
    }

    public void UnloadImage()
    {
        image_?.Dispose();
        image_ = null;
    }

    // Offered, but not used by this game.

    public int GetPriority() => priority_;

    /// <summary>Loads the banner from the device. False when there's none.</summary>
    public bool LoadImage()
    {
        if (image_ == null && LineupManager.ReadBanner(GetFileName()) is { } file) SetImage(file);
        return image_ != null;
    }

    internal void SetImage(byte[] file) => image_ = Image.LoadReceived(file);
}
