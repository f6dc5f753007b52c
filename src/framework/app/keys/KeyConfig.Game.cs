using lumet.host;

namespace lumet.tarn.ui;

// The commands that a game adds come after those that all games have.
public static partial class KeyConfig
{
    /// <summary>How many commands there are, including the one that resets the keys.</summary>
    public static int CommandsNum => configTable_.Length;

    /// <summary>Adds a command whose key the player can choose. Returns its number.</summary>
    /// <param name="preference">The name under which the player's key is stored.</param>
    public static int AddCommand(string name, KeyCode key, string preference)
    {
        var row = new Row(CommandsNum, name, key, [], preference);
        LoadKey(row);
        configTable_ = [.. configTable_, row];
        return row.Command;
    }
}
