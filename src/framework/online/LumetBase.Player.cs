namespace lumet.tarn.system;

// Who plays, as the server knows it.
public partial class LumetBase
{
    public string GetUserId() => "";

    public string GetFriendId() => "";

    /// <summary>Reports what the player did with the account. True when it was sent, or when there's no server.</summary>
    public bool ConnectUser(string operation_mode, string? other) => true;
}
