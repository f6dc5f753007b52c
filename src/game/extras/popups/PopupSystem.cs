namespace game;

/// <summary>Messages that rise from a line at the foot of the screen, upon one another, type themselves and sink again.</summary>
public sealed partial class PopupSystem
{
    public const int MAX_POPUPS = 32;

    private static readonly PopupSystem instance_ = new();

    // The oldest first. Spare records are used again.
    private readonly List<Popup> popups_ = [];
    private readonly Stack<Popup> spares_ = new();
    private int creationCount_;

    public static PopupSystem GetInstance() => instance_;

    public int GetPopupsNum() => popups_.Count;

    public void Init() => Remove(_ => true);

    /// <summary>
    /// Answers the message's index in the list (not its id), or −1 when there is no room or the assistant's messages include the same text already.
    /// </summary>
    /// <param name="chara">The picture of who speaks.</param>
    /// <param name="infinitely">It stays until it's removed.</param>
    public int CreatePopup(Popup.Type type, int chara, string? message, bool infinitely = false, string? args = null, object[]? objs = null)
    {
        if (popups_.Count >= MAX_POPUPS)
        {
            Log.Info("PopupSystem.createPopup: over max");
            return -1;
        }
        if (ExistSameMessagePopup(message)) return -1;
        Popup popup = spares_.TryPop(out Popup? spare) ? spare : new Popup();
        popup.Start(type, creationCount_, chara, message, infinitely, args, objs);
        creationCount_ = (creationCount_ + 1) % int.MaxValue;
        popups_.Add(popup);
        return popups_.Count - 1;
    }

    private bool ExistSameMessagePopup(string? message) => popups_.Exists(shown => shown.type_ == Popup.Type.Assist && shown.IsMessage(message));

    public Popup? SearchPopup(int id) => popups_.Find(popup => popup.id_ == id);

    public void RemoveAllInfinityPopups() => Remove(popup => popup.infinitely_);

    private void Remove(Predicate<Popup> match)
    {
        foreach (Popup popup in popups_)
            if (match(popup)) spares_.Push(popup);
        popups_.RemoveAll(match);
    }

    public void Update()
    {
        int below = 0;
        foreach (Popup popup in popups_) below = popup.Update(below);
        Remove(popup => popup.IsOver);
    }

    /// <param name="bottom">The line from which the messages rise.</param>
    public void Draw(Graphics g, int bottom)
    {
        var view = surface.GameView.GetInstance();
        g.PushOrigin((view.GetGameWidth() - 240) / 2, 0, concat: false);
        for (int i = popups_.Count - 1; i >= 0; i--) popups_[i].Draw(g, bottom);
        g.PopOrigin();
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, popups_.Count);
        foreach (Popup popup in popups_) popup.Serialize(stream);
        StreamUtil.WriteInt(stream, popups_.Count);
        foreach (Popup popup in popups_) StreamUtil.WriteInt(stream, popup.id_);
    }

    public void Deserialize(InputStream stream)
    {
        Init();
        var read = new List<Popup>();
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            var popup = new Popup();
            popup.Deserialize(stream);
            read.Add(popup);
        }
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            int id = StreamUtil.ReadInt(stream);
            if (read.Find(popup => popup.id_ == id) is { } popup) popups_.Add(popup);
        }
    }

    public void RemovePopup(Popup.Type type) => Remove(popup => popup.type_ == type);

    public void RemovePopup(string message) => Remove(popup => popup.IsMessage(message));
}
