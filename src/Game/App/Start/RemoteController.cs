using System.Reflection;
using Lumora.Localization;
using Lumora.Online;

namespace Lumora;

/// <summary>Takes the language and the remote configuration from the publisher's SDK, and applies the latter to the shipped settings.</summary>
public static class RemoteController
{
    public const bool Enabled = true;

    /// <summary>Whether a remote configuration has been applied in this run.</summary>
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

    /// <summary>Applies the remote configuration: each of its fields overwrites the settings class of the same name. Fields without such a class are
    /// ignored.</summary>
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

    // A mistake in the remote configuration must not keep players on the loading page.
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
