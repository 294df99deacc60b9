using System.Text.Json;
using ProtoBuf;

namespace Lumora.Playthrough;

/// <summary>The damage that a failing disk does to a saved file: its end is missing, or some of it is overwritten.</summary>
public sealed record Damage(string File, byte[] Bytes, string Kind)
{
    [ProtoContract]
    private sealed class AnyRecord;

    /// <summary>Errors that the log may have after a damage. A house that comes back as it was yesterday pays tickets again, for trends that are
    /// already found.</summary>
    public static string[] Errors { get; } = ["is damaged and now called", "There isn't any uncompleted tiktoks"];

    /// <summary>Whether the game can notice the damage. Otherwise the file may still read as a record, only a wrong one: without its checksum and
    /// without a copy of an earlier day it could come from an older version. The game must start and keep the other records.</summary>
    public bool IsNoticeable => Bytes.Length == 0 || IsUnreadable;

    public bool IsUnreadable
    {
        get
        {
            try
            {
                if (Path.GetExtension(File) == ".json")
                    JsonDocument.Parse(Bytes).Dispose();
                else
                    Serializer.Deserialize<AnyRecord>(Bytes.AsMemory());
                return false;
            }
            catch (Exception)
            {
                return true;
            }
        }
    }

    public static bool Threatens(string file) => Path.GetExtension(file) is "" or ".json" && !file.Contains('/');

    public static Damage To(string file, byte[] whole, Random chance)
    {
        var (bytes, cuts) = (whole.ToArray(), chance.Next(2) == 0);
        var from = chance.Next(4) == 0 ? 0 : chance.Next(bytes.Length);
        if (cuts)
            bytes = bytes[..from];
        else
            chance.NextBytes(bytes.AsSpan(from, Math.Min(bytes.Length - from, chance.Next(4, 200))));
        return new(file, bytes, $"{file} {(cuts ? "cut" : "overwritten")} at byte {from}");
    }
}
