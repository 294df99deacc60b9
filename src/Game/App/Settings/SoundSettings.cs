using Lumora.Data;

namespace Lumora;

/// <summary>Sound and music follow the player's switches.</summary>
public static class SoundSettings
{
    /// <summary>One of the steps right after the first scene.</summary>
    public static void Init()
    {
        SettingsDataManager.SoundChanged += SoundManager.SetSound;
        SettingsDataManager.MusicChanged += SoundManager.SetMusic;
        Apply();
    }

    /// <summary>Without a fade: who has switched them off hears nothing of the start either, nor while another program uses her switches' file.</summary>
    public static void Apply()
    {
        var isKnown = DataFolder.CanRead(static file => file == SettingsDataManager.Instance.RelativeFilePath);
        SoundManager.SetSoundVolume(isKnown && SettingsDataManager.Sound ? 1 : 0, 0);
        SoundManager.SetMusicVolume(isKnown && SettingsDataManager.Music ? 1 : 0, 0);
    }
}
