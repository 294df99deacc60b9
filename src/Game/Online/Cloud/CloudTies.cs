using System.Text;

namespace Lumora.Online;

/// <summary>
/// The names of the cloud saves that this local save has written: the last one that the server has confirmed, and those that were sent since and may
/// have arrived. By them the game recognises a cloud save as its own. They have a separate file, which older versions do not change, and which is
/// written even while a lesson delays other saves.
/// </summary>
internal static class CloudTies
{
    public const string FileName = "cloud-save";

    /// <summary>The largest number of names that are kept. Each attempt to write to the cloud adds one until the server confirms a save.</summary>
    private const int Most = 100;

    public static string[] Of(string user) => Lines is [var owner, .. var ids] && owner == user ? ids : [];

    /// <summary>Adds the name of a cloud save that is about to be sent.</summary>
    public static void Add(string user, string id)
    {
        var known = Of(user);
        Write(user, known.Length < Most ? [.. known, id] : [known[0], .. known[^(Most - 2)..], id]);
    }

    /// <summary>Keeps only the name of the cloud save that the server has just confirmed.</summary>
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

    // Written after the records that were saved before, so it is never newer than they are. If the game is closed while these wait for
    // free space on the disk, the player is asked which save to use.
    private static void Keep() => DataFolder.Write(FileName, Encoding.UTF8.GetBytes(string.Join('\n', Lines)));
}
