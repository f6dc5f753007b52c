/*
 * Checks that blackboards can be read without changing them, that Pop removes what it returns, and
 * the exact bytes a blackboard is saved as.
 */
using lumet.tarn.ai;

namespace tests.ecs;

public class BlackboardTests
{
    [Fact]
    public void Reads_without_inserting_and_takes_values_out()
    {
        var board = new BlackboardLong { [BKL.LAB_ENTITY_ID] = (1L << 32) + 5 };
        Assert.Equal(0, board[BKL.TENT_ENTITY_ID]);
        Assert.Equal(1, board.Count);
        // GetInt keeps the low 32 bits, so 2^32 + 5 reads as 5.
        Assert.Equal(5, board.GetInt(BKL.LAB_ENTITY_ID, 0));
        Assert.Equal(-1, board.GetInt(BKL.TENT_ENTITY_ID, defaultValue: -1));
        Assert.Equal((1L << 32) + 5, board.Pop(BKL.LAB_ENTITY_ID, 7));
        Assert.Equal(7, board.Pop(BKL.LAB_ENTITY_ID, 7));
        Assert.False(board.ContainsKey(BKL.LAB_ENTITY_ID));
    }

    [Fact]
    public void Saved_form()
    {
        var stream = new ByteArrayOutputStream();
        new BlackboardInt().Serialize(stream);
        new BlackboardLong { [BKL.TALK_PARTNER_ENTITY_ID] = 5 }.Serialize(stream);
        byte[] written = stream.ToByteArray();
        // The empty board is just a four-byte count of 0; then come a count of 1, the key 68 in
        // four bytes and the long 5 in eight, high byte first.
        Assert.Equal([0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 68, 0, 0, 0, 0, 0, 0, 0, 5], written);
        var read = new BlackboardLong { [BKL.TENT_ENTITY_ID] = 1 };
        // Skips the empty board's four bytes. Loading replaces what the board held before.
        read.Deserialize(new ByteArrayInputStream(written[4..]));
        Assert.Equal([BKL.TALK_PARTNER_ENTITY_ID], read.Keys);
    }
}
