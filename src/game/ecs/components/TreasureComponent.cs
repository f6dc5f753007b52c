/*
 * Ties a chest entity to its row in the treasure table and carries its opening state and pending
 * results through a save.
 */
namespace ecs;

/// <summary>A treasure chest.</summary>
[ComponentKind(ComponentType.Treasure)]
public sealed class TreasureComponent : IComponent
{
    [Bytes(2)] public int dataId;
    public bool isOpenable;
    /// <summary>What is still to be handed out.</summary>
    public Queue<TreasureData.TreasureResult>? resultQueue;

    /// <summary>
    /// Looked up anew at each call, so it follows dataId, which must be a valid index.
    /// </summary>
    public TreasureData data => Data.treasureData[dataId];

    public override void Serialize(OutputStream stream)
    {
        // The id is saved as a 16-bit number and must stay within -32768 to 32767.
        StreamUtil.WriteShort(stream, (short)dataId);
        StreamUtil.WriteBoolean(stream, isOpenable);
        StreamUtil2.WriteQueue(stream, resultQueue);
    }

    public override void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadShort(stream);
        isOpenable = StreamUtil.ReadBoolean(stream);
        resultQueue = StreamUtil2.ReadQueue<TreasureData.TreasureResult>(stream);
    }
}
