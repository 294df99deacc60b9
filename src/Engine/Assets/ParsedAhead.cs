using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>JSON files that another thread has parsed before they are loaded. Each result is used once, and only for the same bytes.</summary>
internal static class ParsedAhead
{
    private static readonly ConcurrentDictionary<string, (byte[] Bytes, JObject Json)> Files = new();

    public static void Parse(string name, byte[] bytes)
    {
        try
        {
            Files[name] = (bytes, JsonText.Parse(AssetFile.TextOf(bytes), name));
        }
        catch (ContentException)
        {
            // The fault is reported when the file is loaded.
        }
    }

    public static void ForgetAll() => Files.Clear();
    public static void Forget(string name) => Files.TryRemove(name, out _);

    public static JObject? Take(string name, byte[] bytes) => Files.TryRemove(name, out var file) && file.Bytes.AsSpan().SequenceEqual(bytes) ? file.Json : null;
}
