/*
 * Counts how often a special boss has been beaten: NewGame clears the count, AddDefeatCount adds
 * to it, and IsClear holds once it's above 0. Saving and loading both handle the base data first,
 * then the count.
 */
namespace data;

/// <summary>A battle against a special boss.</summary>
public sealed partial class SpecialBossData : BaseData
{
    private int defeatCount_;

    public bool IsClear => defeatCount_ > 0;

    public void AddDefeatCount(int n) => defeatCount_ += n;

    public int GetDefeatCount() => defeatCount_;

    public override void NewGame() => defeatCount_ = 0;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, defeatCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        defeatCount_ = StreamUtil.ReadInt(stream);
    }
}
