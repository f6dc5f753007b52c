namespace system.install;

/// <summary>A bonus as the account server sends it.</summary>
/// <param name="InstallDataGid">The installation that it's for.</param>
/// <param name="GameAppliStateList">What the server knows of each of the maker's games.</param>
public sealed record BonusItem(int Gid, int BonusValue, long ReceivedTimeMillis, int State, int InstallDataGid, List<(int Gid, int Flag)> GameAppliStateList)
{
    public static BonusItem Read(byte[] data)
    {
        using var stream = new ByteArrayInputStream(data);
        var bonus = new BonusItem(
            StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadLong(stream), StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream),
            ReadStates(stream));
        return bonus.BonusValue >= 0 ? bonus : throw new IOException("A bonus takes nothing away.");
    }

    internal static List<(int Gid, int Flag)> ReadStates(InputStream stream)
    {
        List<(int, int)> states = [];
        for (int count = StreamUtil.ReadInt(stream); count > 0; count--) states.Add((StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream)));
        return states;
    }

    // Offered, but not used by this game.

    /// <summary>The same bonus, but worth no more than a maximum.</summary>
    public BonusItem ClampBonusValue(int max) => this with { BonusValue = Math.Min(BonusValue, max) };
}
