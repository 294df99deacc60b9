namespace Lumora.MiniGames;

/// <summary>A figure of one or more skeletons that play the same clips together. A missing clip counts as played.</summary>
public class BaseSkeletonView : Element
{
    [Stored] private SkeletonAnimation[] _skeletons = [];
    [Stored] private string _idle = "";
    [Stored] private string[] _positive = [], _negative = [];
    [Stored] private string _win = "", _lose = "";

    /// <summary>Raised when a clip begins, with its name and whether it loops.</summary>
    public event Action<string, bool>? AnimationStart;

    public IReadOnlyList<SkeletonAnimation> Skeletons => _skeletons;
    public string Idle => _idle;

    public virtual void Init() => Hide();
    public void Hide() => Object.SetActive(false);

    public void ResetToStart()
    {
        Object.SetActive(true);
        Begin(_idle, loop: true);
    }

    /// <summary>Plays one clip, and then a loop. If another clip takes over, the task ends and that clip stays.</summary>
    public async Task Animation(string name, string loop)
    {
        var plays = Begin(name, loop: false);
        var ends = await Task.WhenAll(plays.Select(play => play.Ended(Alive)));
        if (plays.Length > 0 && ends.All(static completed => completed) && plays.All(static play => play.IsCurrent))
            Begin(loop, loop: true);
    }

    public Task Positive() => React(_positive);
    public Task Negative() => React(_negative);
    public Task Win() => Animation(_win, _idle);
    public Task Loose() => Animation(_lose, _idle);

    protected Task React(string[] clips) => clips.Length > 0 ? Animation(clips.Random()!, _idle) : Task.CompletedTask;

    private TrackEntry[] Begin(string name, bool loop)
    {
        var able = Array.FindAll(_skeletons, skeleton => skeleton.State.ContainsAnimation(name));
        if (able.Length < _skeletons.Length)
            Log.Error($"{Name}: there is no clip {name}", this);
        var plays = Array.ConvertAll(able, skeleton => skeleton.SetAnimation(0, name, loop));
        if (plays.Length > 0)
            AnimationStart.Raise(name, loop);
        return plays;
    }
}
