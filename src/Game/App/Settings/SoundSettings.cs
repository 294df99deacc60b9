using Lumora.Data;

namespace Lumora;

/// <summary>Applies the player's settings for sound and music.</summary>
public static class SoundSettings
{
    /// <summary>Begins to follow the settings. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        SettingsDataManager.SoundChanged += SoundManager.SetSound;
        SettingsDataManager.MusicChanged += SoundManager.SetMusic;
        Apply();
    }

    /// <summary>Applies the settings at once, without a fade. Everything stays silent while the settings' file cannot be read, because the player may
    /// have switched the sound off.</summary>
    public static void Apply()
    {
        var isKnown = DataFolder.CanRead(static file => file == SettingsDataManager.Instance.RelativeFilePath);
        SoundManager.SetSoundVolume(isKnown && SettingsDataManager.Sound ? 1 : 0, 0);
        SoundManager.SetMusicVolume(isKnown && SettingsDataManager.Music ? 1 : 0, 0);
    }
}
