namespace Engine;

/// <summary>Tells where the game gets the content that does not ship with it.</summary>
public sealed class ContentSettings : SettingsAsset
{
    [Stored] private string _webAddress = "";

    /// <summary>
    /// The address of a server that holds the files of the packed "Remote" folder. When it is empty, they are read from that folder beside the
    /// program.
    /// </summary>
    public string WebAddress => _webAddress;
}
