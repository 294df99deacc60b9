using System.Text;

namespace Engine;

/// <summary>Reads the device's id from where the host keeps it, takes one over from the data folder, or makes one.</summary>
internal sealed class DeviceId
{
    private const string Inside = "device-id";

    public DeviceId()
    {
        var outside = Game.Current.Options.DeviceIdFile;
        if (File.Exists(outside) && IdIn(File.ReadAllBytes(outside)) is { } kept)
        {
            Value = kept;
            // A file that was copied from another computer may be readable for other users.
            if (IsOpenToOthers(outside))
                TryKeep(outside);
            return;
        }

        var known = IdIn(DataFolder.Read(Inside));
        Value = known ?? Guid.NewGuid().ToString();
        if (outside is not null && TryKeep(outside))
            DataFolder.Delete(Inside);
        else if (known is null || (DataFolder.Path is { } folder && IsOpenToOthers(Path.Combine(folder, Inside))))
            DataFolder.WritePrivate(Inside, Encoding.UTF8.GetBytes(Value));
    }

    public string Value { get; }

    private static string? IdIn(byte[]? file) => Encoding.UTF8.GetString(file ?? []).Trim() is { Length: > 0 } id ? id : null;

    private static bool IsOpenToOthers(string file) =>
        !OperatingSystem.IsWindows() && (File.GetUnixFileMode(file) & (UnixFileMode.GroupRead | UnixFileMode.OtherRead)) != 0;

    private bool TryKeep(string file)
    {
        try
        {
            DataFolder.WritePrivateFile(file, Encoding.UTF8.GetBytes(Value));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The device's id cannot be kept in {file}: {e.Message}");
            return false;
        }
    }
}
