using System.Text;
using Lumora.Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>Saves a server address that was given on the command line in the local remote configuration, so that later launches use it too.</summary>
public static class ServerAddress
{
    /// <summary>
    /// Saves the server address from the command line, if there is one. Must be called before the publisher's SDK reads the remote configuration.
    /// </summary>
    public static void TakeOver()
    {
        if (Game.Current.Options.Server is not var (address, key))
            return;
        var values = new JObject { ["_serverUri"] = address, ["_serverKey"] = key };
        try
        {
            if (DataFolder.Path is not null)
                Keep(values);
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Backend] The server holds for this start only: {RemoteConfigFile.Name} cannot take it. {e.Message}");
        }
        ConstantsConfig.Instance.FromJson(values.ToString());
    }

    private static void Keep(JObject values)
    {
        var config = Parse(DataFolder.Read(RemoteConfigFile.Name) is { } file ? Encoding.UTF8.GetString(file).TrimStart('\uFEFF') : null);
        if (config["game_settings"] is not JObject settings)
            config["game_settings"] = settings = [];
        var constants = Parse(settings[nameof(ConstantsConfig)]?.ToString());
        constants.Merge(values);
        settings[nameof(ConstantsConfig)] = constants.ToString(Formatting.None);
        DataFolder.WritePrivate(RemoteConfigFile.Name, Encoding.UTF8.GetBytes(config.ToString()));
    }

    private static JObject Parse(string? text) =>
        string.IsNullOrWhiteSpace(text) ? [] : JObject.Load(new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None });
}
