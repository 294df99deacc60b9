namespace Lumora.Story;

/// <summary>Plays another music or ambience from some point of a stage on.</summary>
public sealed class MusicEpisodeEvent : BaseEpisodeEvent<MusicEpisodeEvent.MusicEpisodeExecutionState>
{
    public sealed class MusicEpisodeExecutionState : EpisodeExecutionState
    {
        [Stored] private SoundClip _audio = null!;
        [Stored] private bool _isAmbient;

        public SoundClip Audio => _audio;
        public bool IsAmbient => _isAmbient;
    }

    // The scene's sounds play it, because they stop it when the episode is left.
    protected override void Execute(MusicEpisodeExecutionState entry)
    {
        if (entry.IsAmbient)
            EpisodeScene.Sounds.PlayAmbient(entry.Audio);
        else
            EpisodeScene.Sounds.PlayMusic(entry.Audio, loop: true);
    }
}
