namespace data;

/// <summary>
/// A row of a data table: the designer's columns, and the state that the current game adds. Rows live as long as the program; each game begins by resetting
/// that state.
/// </summary>
public class BaseData : ISerializable
{
    public const int STATE_UNFOUND = 0;
    public const int STATE_FOUND = 1;

    /// <summary>STATE_UNFOUND or STATE_FOUND. Some tables have further states behind <see cref="STATE_FOUND"/>.</summary>
    public int state_;
    /// <summary>Screens draw a badge on the row.</summary>
    public bool new_;
    public bool share_;
    /// <summary>Set by a screen that has shown the badge: when it closes, the badge goes.</summary>
    public bool deleteNew_;
    public int id_ = -1;
    public int flag_;

    protected static AppData apdat_ => AppData.GetInstance();

    /// <summary>The row's index in its table.</summary>
    public int id { get => id_; set => id_ = value; }

    /// <summary>The switches of the row, set in the table; each table has its own FLAG constants.</summary>
    public int flag { get => flag_; set => flag_ = value; }

    public int state => state_;

    public bool isUnfound => state_ == STATE_UNFOUND;

    public bool isFound => state_ == STATE_FOUND;

    public bool isNew => new_;

    /// <summary>Whether any of the bits is set.</summary>
    public bool Check(int bits) => (flag_ & bits) != 0;

    public virtual void Find(bool isNew)
    {
        state_ = STATE_FOUND;
        new_ = isNew;
    }

    public virtual void ChangeState(int state) => state_ = state;

    /// <summary>Reads the row from a line of its table's file.</summary>
    public virtual BaseData Load(string? text)
    {
        if (!string.IsNullOrEmpty(text)) Load(new StringArrayStream(text));
        return this;
    }

    /// <summary>Reads the columns in the order of the file.</summary>
    public virtual void Load(StringArrayStream row)
    {
    }

    /// <summary>Takes back what an earlier game has changed. <see cref="NewGame"/> follows, and some rows take back a part of it only there.</summary>
    public virtual void OnCreate()
    {
        state_ = STATE_UNFOUND;
        new_ = share_ = deleteNew_ = false;
    }

    /// <summary>Prepares the row for a game that begins or is about to be loaded.</summary>
    public virtual void NewGame()
    {
    }

    public virtual void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, state_);
        StreamUtil.WriteBoolean(stream, new_);
    }

    public virtual void Deserialize(InputStream stream)
    {
        state_ = StreamUtil.ReadInt(stream);
        new_ = StreamUtil.ReadBoolean(stream);
    }

    /// <summary>Saves the fields that older saves lack. They come after all others.</summary>
    public virtual void SerializeExtra(OutputStream stream)
    {
    }

    public virtual void DeserializeExtra(InputStream stream)
    {
    }

    /// <summary>Called once the row's saved state has been read.</summary>
    public virtual void Deserialized()
    {
    }

    public virtual void DeserializeShare(InputStream stream)
    {
    }

    // Offered, but not used by this game.

    public virtual void Share()
    {
    }

    public virtual void SerializeShare(OutputStream stream)
    {
    }
}
