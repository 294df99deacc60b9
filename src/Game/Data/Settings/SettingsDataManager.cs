/*
 * Gives static access to the settings in the shared instance's data. Each setter hands its field
 * by reference to Switch, which stores, saves and reports a change. Vibration is saved like the
 * others but has no event.
 */
namespace Lumora.Data;

/// <summary>The player's settings for sound, music, vibration and reminders.</summary>
public sealed class SettingsDataManager : SingletonCloudSavableDataManager<SettingsDataManager, SettingsData>
{
    public static event Action<bool>? SoundChanged;
    public static event Action<bool>? MusicChanged;
    public static event Action<bool>? NotificationChanged;

    public static bool Sound
    {
        get => Instance.Data.Sound;
        set => Switch(ref Instance.Data.Sound, value, SoundChanged);
    }

    public static bool Music
    {
        get => Instance.Data.Music;
        set => Switch(ref Instance.Data.Music, value, MusicChanged);
    }

    public static bool Vibration
    {
        get => Instance.Data.Vibration;
        set => Switch(ref Instance.Data.Vibration, value, null);
    }

    public static bool Notifications
    {
        get => Instance.Data.Notifications;
        set => Switch(ref Instance.Data.Notifications, value, NotificationChanged);
    }

    /// <summary>
    /// Setting a value that is already stored ends at the comparison, with no save and no event. A
    /// new value is stored before the handlers run, so they already read it from the property.
    /// </summary>
    private static void Switch(ref bool stored, bool value, Action<bool>? changed)
    {
        if (stored == value)
            return;
        stored = value;
        Instance.Save();
        changed.Raise(value);
    }
}
