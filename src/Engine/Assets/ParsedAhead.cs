using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Files that another thread has parsed before anybody asked. Each serves once, and only for the same bytes.</summary>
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
            // Whoever loads it hears of the fault.
        }
    }

    public static void ForgetAll() => Files.Clear();
    public static void Forget(string name) => Files.TryRemove(name, out _);

    public static JObject? Take(string name, byte[] bytes) => Files.TryRemove(name, out var file) && file.Bytes.AsSpan().SequenceEqual(bytes) ? file.Json : null;
}
