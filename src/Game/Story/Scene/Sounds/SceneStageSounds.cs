namespace Lumora.Story;

/// <summary>The sounds of one stage.</summary>
public sealed class SceneStageSounds
{
    [Stored] private SoundClip? _transition, _intro, _loop, _actionL, _actionR, _actionAD, _actionMusicL, _actionMusicR, _actionMusicAD;
    [Stored] private List<InterruptionSounds> _interruptions = [];

    public SoundClip? Transition { get => _transition; set => _transition = value; }
    public SoundClip? Intro { get => _intro; set => _intro = value; }
    /// <summary>The sound that is heard while the player chooses.</summary>
    public SoundClip? Loop { get => _loop; set => _loop = value; }
    public SoundClip? ActionL { get => _actionL; set => _actionL = value; }
    public SoundClip? ActionR { get => _actionR; set => _actionR = value; }
    public SoundClip? ActionAD { get => _actionAD; set => _actionAD = value; }
    /// <summary>The music that is played once with the left answer, in place of the scene's.</summary>
    public SoundClip? ActionMusicL => _actionMusicL;
    /// <summary>The music that is played once with the right answer, in place of the scene's.</summary>
    public SoundClip? ActionMusicR => _actionMusicR;
    /// <summary>The music that is played once with the answer for a video, in place of the scene's.</summary>
    public SoundClip? ActionMusicAD => _actionMusicAD;

    /// <summary>The change of music or ambience in a part of the stage. If a part has several, only the first one counts.</summary>
    public InterruptionSounds? InterruptionOf(EpisodeStage stage) => _interruptions.Find(i => i.Stage == stage);

    /// <summary>Has the stage's sounds rendered on another thread, so that none begins late.</summary>
    public void Prepare()
    {
        foreach (var clip in (SoundClip?[])[_transition, _intro, _loop, _actionL, _actionR, _actionAD, _actionMusicL, _actionMusicR, _actionMusicAD])
            if (clip != null)
                clip.Prepare();
    }
}
