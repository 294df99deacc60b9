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
        // Without a fade: who has switched them off hears nothing of the start either.
        SoundManager.SetSoundVolume(SettingsDataManager.Sound ? 1 : 0, 0);
        SoundManager.SetMusicVolume(SettingsDataManager.Music ? 1 : 0, 0);
    }
}
