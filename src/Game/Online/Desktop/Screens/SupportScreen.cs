namespace Lumora.Online;

/// <summary>The shipped support page: answers to what players ask most, and which version they play.</summary>
public sealed class SupportScreen : SdkScreen
{
    public const string Address = "Pellkit/Screens/Support";

    [Stored] private Text _version = null!;

    protected override void OnWake()
    {
        base.OnWake();
        _version.Value = Version.VersionIdentifier;
    }
}
