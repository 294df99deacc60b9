using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Tells the game about the machine, and does for it what only a host can do. This base class serves where there is no device: it is online, knows
/// little and can do nothing else. The game asks through <see cref="Device"/>.
/// </summary>
public class DeviceServices
{
    public Vibration Vibration { get; init; } = new();
    public LocalNotifications Notifications { get; init; } = new();
    public IStoreUpdates StoreUpdates { get; init; } = new NoStore();

    public virtual bool IsOnline => true;
    /// <summary>The free space where the game keeps its data, in whole megabytes. -1 when the system does not tell.</summary>
    public virtual int FreeStorage => -1;
    /// <summary>The whole space where the game keeps its data, in whole megabytes. -1 when the system does not tell.</summary>
    public virtual int TotalStorage => -1;

    /// <summary>The player's language and country, as in "en-US".</summary>
    public virtual string Locale => "en-US";
    public virtual string Model => "";
    public virtual string System => RuntimeInformation.OSDescription;
    /// <summary>The machine's memory in megabytes.</summary>
    public virtual int Memory => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public virtual bool Open(Uri address) => false;
}
