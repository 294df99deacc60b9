namespace Lumora.Online;

/// <summary>The support page that is part of the game. It answers frequent questions and shows the game's version.</summary>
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
