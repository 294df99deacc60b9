namespace Engine;

/// <summary>How this game gets the content that does not ship with it.</summary>
public sealed class ContentSettings : SettingsAsset
{
    [Stored] private string _webAddress = "";

    /// <summary>A server that holds the files of the packed "Remote" folder. Empty: that folder itself, beside the program.</summary>
    public string WebAddress => _webAddress;
}
