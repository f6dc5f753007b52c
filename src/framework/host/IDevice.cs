namespace lumet.host;

/// <summary>What the game asks of the computer that it runs on.</summary>
public interface IDevice
{
    /// <summary>The folder for this user's data of the game. It always exists.</summary>
    string DataFolder { get; }
    /// <summary>Language and country, such as "en-GB".</summary>
    string Locale { get; }
    string Clipboard { get; set; }
    (int Percent, bool Charging) Battery { get; }
    /// <summary>Opens an absolute http or https address in the browser; false for anything else.</summary>
    bool OpenUrl(string url);
    /// <summary>Opens the player's mail program with a new message.</summary>
    bool WriteMail(string subject, string text) => false;
    /// <summary>A message box of the system, for failures before the game can draw. Returns the button's index or −1.</summary>
    int Message(string title, string text, params string[] buttons);
}
