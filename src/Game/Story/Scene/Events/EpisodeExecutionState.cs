namespace Lumora.Story;

/// <summary>The moment at which a scene event reacts: at one point of one stage, or some seconds of the episode's time after it.</summary>
public class EpisodeExecutionState
{
    [Stored] private int _stage;
    [Stored] private EpisodeState _state;
    [Stored] private float _delay;

    public int Stage => _stage;
    public EpisodeState State => _state;
    public float Delay => _delay;
}
