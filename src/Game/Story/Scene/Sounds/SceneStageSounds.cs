namespace Lumora.Story;

/// <summary>What is heard in one stage.</summary>
public sealed class SceneStageSounds
{
    [Stored] private SoundClip? _transition, _intro, _loop, _actionL, _actionR, _actionAD, _actionMusicL, _actionMusicR, _actionMusicAD;
    [Stored] private List<InterruptionSounds> _interruptions = [];

    public SoundClip? Transition { get => _transition; set => _transition = value; }
    public SoundClip? Intro { get => _intro; set => _intro = value; }
    /// <summary>While the player chooses.</summary>
    public SoundClip? Loop { get => _loop; set => _loop = value; }
    public SoundClip? ActionL { get => _actionL; set => _actionL = value; }
    public SoundClip? ActionR { get => _actionR; set => _actionR = value; }
    public SoundClip? ActionAD { get => _actionAD; set => _actionAD = value; }
    /// <summary>Played once, in place of the scene's music.</summary>
    public SoundClip? ActionMusicL => _actionMusicL;
    public SoundClip? ActionMusicR => _actionMusicR;
    public SoundClip? ActionMusicAD => _actionMusicAD;

    /// <summary>Only the first one of a part counts.</summary>
    public InterruptionSounds? InterruptionOf(EpisodeStage stage) => _interruptions.Find(i => i.Stage == stage);

    /// <summary>Has them rendered on another thread, so that none begins late.</summary>
    public void Prepare()
    {
        foreach (var clip in (SoundClip?[])[_transition, _intro, _loop, _actionL, _actionR, _actionAD, _actionMusicL, _actionMusicR, _actionMusicAD])
            if (clip != null)
                clip.Prepare();
    }
}
