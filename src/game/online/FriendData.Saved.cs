using lumet.tarn.util;

namespace system.friend.ui;

// What is kept of the friends from run to run.
public partial class FriendData
{
    /// <summary>How many friends the player can have.</summary>
    public const int FRIEND_MAX = 30;

    public const int FRISAVEI_FLAG = 0;
    public const int FRISAVEI_MINUTE_MY = 1;
    public const int FRISAVEI_MINUTE_PREVIOUS = 2;
    public const int FRISAVEI_MINUTE_DIFF = 3;
    public const int FRISAVEI_MINUTE_TOTAL = 4;
    public const int FRISAVEI_SAVE_VERSION = 5;
    public const int FRISAVEI_END = 6;

    public Property friSave_ = new([], new int[FRISAVEI_END], [], [""], [[], []]);

    /// <summary>How many minutes longer than the player somebody has played.</summary>
    public int GetMinutesAhead(Friend friend) => friend.minute_ - friSave_.ints![FRISAVEI_MINUTE_MY];
}
