/*
 * Builds a list with one row for each sound clip, and connects the switches and buttons of the
 * loaded scene to the sound manager and the haptics. The two name lists decide both the icon of a
 * row and the channel its clip plays on. Play checks a haptic, then a sound, and turns the sounds
 * off last, since the check before needs them on.
 */
namespace Lumora.Scenes;

/// <summary>Every sound and every haptic of the game. Tracks fade into each other, and the steps run on their own channel.</summary>
public sealed class SoundsScene : TestScene
{
    private static readonly string[] Tracks = ["home_theme_2", "merge_music", "results_theme"];
    private static readonly string[] Ambience = ["home_hero_wood_step_loop", "locked_area_loop"];

    protected override void Build()
    {
        // The haptic pulses are shown with the frame rate, whose switch is saved in the player's folder.
        FpsMeter.Show = true;
        // The switch is saved, so it is set back on quitting and does not outlast the scene.
        Application.Quitting += static () => FpsMeter.Show = false;

        Scene.Load("Trials/Widgets/Sounds");
        var list = Scene.FindFirst<VerticalListView>()!;
        foreach (var clip in SoundResources.Instance.SoundsList.Select(static s => s.Clip!))
        {
            var row = Resources.Load<SceneObject>("Trials/Widgets/Line")!.Copy();
            // The object keeps the clip's name, while the label has spaces: base_icone_close is
            // tapped as "base icone close".
            row.Name = clip.Name;
            row.GetBelow<Text>()!.Value = clip.Name.Replace('_', ' ');
            row.Find("Icon")!.Get<Image>()!.Sprite = Resources.Load<Sprite>(Tracks.Concat(Ambience).Contains(clip.Name) ? "Icons/music" : "Icons/sound");
            row.Get<BaseButton>()!.Click += () => Play(clip);
            list.Add(row.Get<ListElement>());
        }

        Find<Toggle>("SoundSwitch").Changed += SoundManager.SetSound;
        Find<Toggle>("MusicSwitch").Changed += SoundManager.SetMusic;
        Find<BaseButton>("Pause").Click += SoundManager.PauseAll;
        Find<BaseButton>("Resume").Click += SoundManager.ResumeAll;
        Find<BaseButton>("Stop").Click += () =>
        {
            SoundManager.StopMusic();
            SoundManager.StopAmbient();
            SoundManager.StopAllSounds();
        };
        // The scene must have a button named after each haptic type, because Find throws when
        // there is none.
        foreach (var haptic in Enum.GetValues<HapticType>())
            Find<BaseButton>($"{haptic}").Click += () => haptic.Vibrate();
    }

    public override async Task Play(Player player)
    {
        IReadOnlyList<VibrationPart> felt = [];
        // Keeps only the parts of the latest vibration, which is the one from the tap that
        // follows.
        Device.Vibration.Played += parts => felt = parts;
        await player.Tap("Failure");
        // Parts with strength 0 do not shake, so they are left out of the count.
        Expect(felt.Count(p => p.Strength > 0) == 4, "a failure shakes four times");

        await player.Tap("base icone close");
        Expect(Velmoran.SoundManager.SoundsAudio.Any(a => a.AudioSource.Clip!.Name == "base_icone_close"), "the sound plays");
        await player.Tap("SoundSwitch");
        // The volume is read after a pause, not straight after the tap.
        await Wait.Seconds(1.1, Game.Running);
        Expect(Velmoran.SoundManager.GlobalSoundsVolume == 0, "the sounds are off");
    }

    /// <summary>
    /// A clip in neither list is played as a plain sound.
    /// </summary>
    private static void Play(SoundClip clip)
    {
        if (Tracks.Contains(clip.Name))
            clip.PlayMusic();
        else if (Ambience.Contains(clip.Name))
            clip.PlayAmbient();
        else
            clip.PlaySound();
    }

    private static T Find<T>(string name) where T : Component => Scene.FindAll<T>().First(c => c.Name == name);
}
