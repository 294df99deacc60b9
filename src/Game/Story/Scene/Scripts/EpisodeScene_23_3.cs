using Channels = Velmoran.SoundManager;

namespace Lumora.Story;

/// <summary>
/// The script of Lantern Night. While the spare parts play their tune, no other music is heard. When the lamp wakes, the music comes back at the
/// lamp's own entry.
/// </summary>
public sealed class EpisodeScene_23_3 : DefaultEpisodeScene
{
    private const string Hush = "hush", GoesOn = "goes_on", Wakes = "wakes";

    /// <summary>
    /// The position in the music, in seconds, from which it goes on when the lamp wakes. It fades in for a second, so that the lamp's entry at 67.5
    /// is heard in full.
    /// </summary>
    private const float BeforeTheLampsEntry = 66.6f;

    private bool _isHushed;

    public override void PreRestart1()
    {
        EndHush();
        base.PreRestart1();
    }

    public override void PreRestart2()
    {
        EndHush();
        base.PreRestart2();
    }

    private void EndHush()
    {
        if (!_isHushed)
            return;
        _isHushed = false;
        // The faded music runs on unheard. Once it is stopped for good, it begins again at its noted place.
        Channels.StopMusic(0);
        Sounds.PlayMusic();
    }

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        switch (eventName)
        {
            case Hush:
                _isHushed = true;
                Sounds.StopMusic();
                break;
            case GoesOn:
                EndHush();
                break;
            case Wakes:
                Sounds.Music?.StoppedAt = BeforeTheLampsEntry;
                EndHush();
                break;
        }
    }
}
