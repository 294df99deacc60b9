namespace Lumora;

/// <summary>The looks of the universal flying particle, by the name of the flight.</summary>
public sealed class FlyingCurrencyVFXTrailsConfig : SettingsAsset
{
    [Stored] private SerializedDictionary<string, FlyingCurrencySettings> _settings = new();

    public FlyingCurrencySettings? GetTrailSettingsFor(string type) => _settings.TryGetValue(type, out var look) ? look : null;
}
