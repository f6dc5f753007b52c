namespace parameter;

/// <summary>
/// One numeric attribute of an entity: a value with its maximum, a level with its experience. The largest int as a maximum means
/// that there is none.
/// </summary>
public sealed class Parameter : ISerializable
{
    /// <summary>Stands for "no limit".</summary>
    public const int Unlimited = int.MaxValue;

    private int id_;
    private int value_;
    private int maxValue_;
    private int extraValue_;
    private int extraMaxValue_;
    private int level_;
    private int maxLevel_;
    private int exp_;
    private int maxExp_;
    private int expBuf_;

    /// <summary>For loading.</summary>
    public Parameter()
    {
    }

    public Parameter(int id, int value, int maxValue, int level, int maxLevel, int exp, int maxExp)
    {
        id_ = id;
        value_ = value;
        maxValue_ = maxValue;
        level_ = level;
        maxLevel_ = maxLevel;
        exp_ = exp;
        maxExp_ = maxExp;
    }

    public int id => id_;

    public string name => Param.Names[id_];

    public int value => value_ + extraValue_;

    /// <summary>The parameter's own maximum, 0 where it has none, plus an extra maximum that only a save can bring.</summary>
    public int maxValue => extraMaxValue_ + (hasMaxValue ? maxValue_ : 0);

    public int level => level_;

    public int maxLevel => maxLevel_;

    /// <summary>Experience towards the next level.</summary>
    public int exp { get => exp_; set => exp_ = value; }

    /// <summary>Experience that the next level takes.</summary>
    public int maxExp { get => maxExp_; set => maxExp_ = value; }

    /// <summary>Experience that was given, but isn't counted in <see cref="exp"/> yet, as an animation still shows it arriving.</summary>
    public int expBuf { get => expBuf_; set => expBuf_ = value; }

    public bool hasMaxValue => maxValue_ != Unlimited;

    public bool hasMaxLevel => maxLevel_ != Unlimited;

    public bool hasMaxExp => maxExp_ != Unlimited;

    /// <summary>The value in percent of the maximum.</summary>
    public int rate => hasMaxValue ? Percent(value, maxValue_ + extraMaxValue_) : 0;

    public int levelRate => hasMaxLevel ? Percent(level_, maxLevel_) : 0;

    /// <summary>Never 0 once there is some experience.</summary>
    public int expRate => Math.Max(hasMaxExp ? Percent(exp_, maxExp_) : 0, exp_ > 0 ? 1 : 0);

    private static int Percent(int part, int whole) => whole == 0 ? 0 : (int)Math.Clamp(part * 100L / whole, 0, 100);

    /// <summary>Answers by how much the sum was out of bounds: above the maximum, or below 0 as a negative number.</summary>
    public int Add(int value) => Add(value, maxValue_);

    /// <param name="maxValue">Below 1 for no bounds at all.</param>
    public int Add(int value, int maxValue)
    {
        long sum = (long)value_ + value;
        value_ = (int)Math.Clamp(sum, maxValue < 1 ? int.MinValue : 0, maxValue < 1 ? int.MaxValue : maxValue);
        return (int)(sum - value_);
    }

    /// <param name="force">Keeps the value even outside its bounds.</param>
    public void Set(int value, int maxValue, bool force) => value_ = maxValue > 0 && !force ? Math.Clamp(value, 0, maxValue) : value;

    /// <summary>Answers how much was missing. A parameter without a maximum falls below 0 instead.</summary>
    public int Sub(int value)
    {
        int rest = value_ - value;
        value_ = hasMaxValue ? Math.Max(rest, 0) : rest;
        return value_ - rest;
    }

    public void AddMaxValue(int value)
    {
        if (hasMaxValue) maxValue_ += value;
    }

    public void SetMaxValue(int maxValue) => maxValue_ = maxValue;

    public void Full()
    {
        if (hasMaxValue) value_ = maxValue_;
    }

    /// <summary>Answers how many levels were gained.</summary>
    public int AddLevel(int n)
    {
        if (level_ >= maxLevel_) return 0;
        int before = level_;
        level_ = Math.Max(Math.Min(level_ + n, maxLevel_), 1);
        return level_ - before;
    }

    public void SetLevel(int level) => level_ = Math.Max(Math.Min(level, maxLevel_), 1);

    public void SetMaxLevel(int maxLevel) => maxLevel_ = maxLevel;

    public void ChargeExpBuf(int exp) => expBuf_ += exp;

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteByte(stream, id_);
        StreamUtil.WriteInt(stream, value_);
        StreamUtil.WriteInt(stream, maxValue_);
        StreamUtil.WriteInt(stream, extraValue_);
        StreamUtil.WriteInt(stream, extraMaxValue_);
        StreamUtil.WriteShort(stream, level_);
        StreamUtil.WriteShort(stream, maxLevel_);
        StreamUtil.WriteInt(stream, exp_);
        StreamUtil.WriteInt(stream, maxExp_);
        StreamUtil.WriteInt(stream, expBuf_);
    }

    public void Deserialize(InputStream stream)
    {
        id_ = StreamUtil.ReadByte(stream);
        value_ = StreamUtil.ReadInt(stream);
        maxValue_ = StreamUtil.ReadInt(stream);
        extraValue_ = StreamUtil.ReadInt(stream);
        extraMaxValue_ = StreamUtil.ReadInt(stream);
        level_ = StreamUtil.ReadShort(stream);
        // "No limit" is the largest int, which was saved as a short: that reads as -1.
        maxLevel_ = StreamUtil.ReadShort(stream) is var maxLevel and not -1 ? maxLevel : Unlimited;
        exp_ = StreamUtil.ReadInt(stream);
        maxExp_ = StreamUtil.ReadInt(stream);
        expBuf_ = StreamUtil.ReadInt(stream);
        if (hasMaxExp) exp_ = Math.Max(Math.Min(exp_, maxExp_), 0);
    }

    // Offered, but not used by this game.

    public int extraValue => extraValue_;

    public int extraMaxValue => extraMaxValue_;

    /// <summary>Takes levels away, down to 0 at most. Answers how many were lacking, as a negative number, or 0.</summary>
    public int SubLevel(int n)
    {
        int rest = level_ - n;
        level_ = Math.Max(Math.Min(rest, maxLevel_), 0);
        return rest - level_;
    }

    public void AddMaxLevel(int value)
    {
        if (hasMaxLevel) maxLevel_ += value;
    }
}
