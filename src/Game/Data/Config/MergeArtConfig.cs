namespace Lumora.Data;

/// <summary>Chooses between two looks of the board's webs and boxes.</summary>
public sealed class MergeArtConfig
{
    [Stored] private bool _useNewWebTokens;
    [Stored] private bool _useNewWebBackground;
    [Stored] private bool _useNewBoxes;

    public bool UseNewWebTokens => _useNewWebTokens;
    public bool UseNewWebBackground => _useNewWebBackground;
    public bool UseNewBoxes => _useNewBoxes;
}
