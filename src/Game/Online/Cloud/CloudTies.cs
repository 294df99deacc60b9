using System.Text;

namespace Lumora.Online;

/// <summary>
/// Which saves on the server are this game's: the one that the server has confirmed last, and those that were sent since and may
/// have arrived. It is a file of its own, which is written also while a lesson holds back the records, and which older versions
/// leave alone.
/// </summary>
internal static class CloudTies
{
    public const string FileName = "cloud-save";

    /// <summary>While the server is away, each attempt adds one.</summary>
    private const int Most = 100;

    public static string[] Of(string user) => Lines is [var owner, .. var ids] && owner == user ? ids : [];

    /// <summary>Before it is sent.</summary>
    public static void Add(string user, string id)
    {
        var known = Of(user);
        Write(user, known.Length < Most ? [.. known, id] : [known[0], .. known[^(Most - 2)..], id]);
    }

    /// <summary>The server holds this one.</summary>
    public static void Settle(string user, string id) => Write(user, [id]);

    public static byte[] ToFile(string user, string id) => Encoding.UTF8.GetBytes($"{user}\n{id}");

    private static string[]? _lines;

    private static string[] Lines => _lines ??= Read();

    private static string[] Read()
    {
        DataFolder.Remade += Keep;
        return Encoding.UTF8.GetString(DataFolder.Read(FileName) ?? []).Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    private static void Write(string user, string[] ids)
    {
        _lines = [user, .. ids];
        Keep();
    }

    // Never newer than the records: who is killed while these wait for room is asked whose save it is.
    private static void Keep() => DataFolder.Write(FileName, Encoding.UTF8.GetBytes(string.Join('\n', Lines)));
}
