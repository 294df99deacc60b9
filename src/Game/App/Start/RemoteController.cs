using System.Reflection;
using Lumora.Localization;
using Lumora.Online;

namespace Lumora;

/// <summary>Takes the language from the publisher's SDK and lays its remote configuration over the shipped settings.</summary>
public static class RemoteController
{
    public const bool Enabled = true;

    /// <summary>A configuration has been applied in this run.</summary>
    public static bool Initialized { get; private set; }

    public static async Task Init()
    {
        if (!RemoteConfigProvider.IsInitialized)
            await Wait.Until(static () => RemoteConfigProvider.IsInitialized, Game.Running);
        TextLocalization.InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), isForced: true);

        var config = new PellkitGameConfig();
        Json.Overwrite(config, RemoteConfigProvider.GetGameSettingsJson());
        Fetch(config);
        Initialized = true;
    }

    /// <summary>Each field overwrites the settings class of its name. One that the game has no class for is passed over.</summary>
    private static void Fetch(PellkitGameConfig config)
    {
        var classes = typeof(JsonConfigAsset).Assembly.GetTypes().Where(static t => t.IsSubclassOf(typeof(JsonConfigAsset))).ToLookup(static t => t.Name);
        foreach (var field in typeof(PellkitGameConfig).GetFields().OrderBy(static f => f.MetadataToken))
        {
            var instance = classes[field.Name].FirstOrDefault()?.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy);
            if (instance?.GetValue(null) is JsonConfigAsset asset)
                Apply(asset, field.Name, (string?)field.GetValue(config));
        }
    }

    // One slip of whoever wrote the configuration must not keep every player on the loading page.
    private static void Apply(JsonConfigAsset asset, string name, string? json)
    {
        try
        {
            asset.FromJson(json);
        }
        catch (Exception e)
        {
            Log.Error($"[RemoteController] {name} cannot be read and stays as it was: {e.Message}");
        }
    }
}
