using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>The handbook's remote configurations for the other flows, each with its own list of lessons.</summary>
public static class RemoteFlow
{
    /// <summary>Makes a data folder with the flow's configuration, and with the files of a save if there is one. A remote configuration needs a real
    /// folder.</summary>
    /// <param name="flow">The name of the <see cref="GameFlowType"/>.</param>
    public static ScratchFolder MakeFolder(string flow, SavedDay? start = null)
    {
        var file = flow == "Mergeless" ? "flow_without_board" : "flow_with_missions";
        var configuration = JsonNode.Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, $"{file}.remote_config.json")))!;
        configuration["game_settings"]!["ConstantsConfig"]!["_flowType"] = flow;
        var folder = new ScratchFolder();
        new SavedDay(new(start?.Files ?? []) { [RemoteConfigFile.Name] = JsonSerializer.SerializeToUtf8Bytes(configuration) }, default).Unpack(folder.Path);
        return folder;
    }
}
