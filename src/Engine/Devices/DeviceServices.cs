using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What a host knows of the machine and can ask of it. This plain form serves where there is no device: it is online,
/// knows little and says of everything else that it cannot do it. The game asks through <see cref="Device"/>.
/// </summary>
public class DeviceServices
{
    public Vibration Vibration { get; init; } = new();
    public LocalNotifications Notifications { get; init; } = new();
    public IStoreUpdates StoreUpdates { get; init; } = new NoStore();

    public virtual bool IsOnline => true;
    /// <summary>Whole megabytes where the game keeps its data, or -1 when the system does not tell.</summary>
    public virtual int FreeStorage => -1;
    public virtual int TotalStorage => -1;

    /// <summary>Language and country as in "en-US".</summary>
    public virtual string Locale => "en-US";
    public virtual string Model => "";
    public virtual string System => RuntimeInformation.OSDescription;
    /// <summary>Megabytes.</summary>
    public virtual int Memory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public virtual bool Open(Uri address) => false;
}
