namespace Lumora.Story;

/// <summary>Another music or ambience from some point on.</summary>
public sealed class MusicEpisodeEvent : BaseEpisodeEvent<MusicEpisodeEvent.MusicEpisodeExecutionState>
{
    public sealed class MusicEpisodeExecutionState : EpisodeExecutionState
    {
        [Stored] private SoundClip _audio = null!;
        [Stored] private bool _isAmbient;

        public SoundClip Audio => _audio;
        public bool IsAmbient => _isAmbient;
    }

    // Through the scene's sounds, which stop it when the episode is left.
    protected override void Execute(MusicEpisodeExecutionState entry)
    {
        if (entry.IsAmbient)
            EpisodeScene.Sounds.PlayAmbient(entry.Audio);
        else
            EpisodeScene.Sounds.PlayMusic(entry.Audio, loop: true);
    }
}
