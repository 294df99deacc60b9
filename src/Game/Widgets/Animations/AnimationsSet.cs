namespace Lumora;

public sealed class AnimationsSetParams
{
    [Stored] private float _delay;
    [Stored] private bool _sequential;

    public float Delay => _delay;
    /// <summary>One after another instead of all together.</summary>
    public bool Sequential { get => _sequential; set => _sequential = value; }
}

/// <summary>
/// Plays several animations as one. Its delay comes before those of its members. Popups add the animations of what
/// they show when they open, and take them out when they have closed.
/// </summary>
public sealed class AnimationsSet : BaseUiAnimation
{
    [Stored] private AnimationsSetParams _showParam = new();
    [Stored] private AnimationsSetParams _hideParam = new();
    [Stored] private List<BaseUiAnimation> _animations = [];

    /// <summary>The delay is over and no member has begun. A handler that fails stops the set.</summary>
    public event Action? ShowStart, HideStart;

    public AnimationsSetParams ShowParams => _showParam;

    public void Add(BaseUiAnimation animation) => _animations.Add(animation);
    public void AddRange(IEnumerable<BaseUiAnimation> animations) => _animations.AddRange(animations);
    public void Remove(BaseUiAnimation animation) => _animations.Remove(animation);
    public void Clear() => _animations.Clear();

    public override void Show() => _animations.ForEach(static a => a.Show());
    public override void Hide() => _animations.ForEach(static a => a.Hide());

    public override Task DoShow(float delay) => After(delay + _showParam.Delay, _ =>
    {
        ShowStart?.Invoke();
        return Play(_showParam, static a => a.DoShow(0));
    });

    public override Task DoHide(float delay) => After(delay + _hideParam.Delay, _ =>
    {
        HideStart?.Invoke();
        return Play(_hideParam, static a => a.DoHide(0));
    });

    private async Task Play(AnimationsSetParams settings, Func<BaseUiAnimation, Task> play)
    {
        if (!settings.Sequential)
            await Task.WhenAll(_animations.Select(play));
        else
            foreach (var animation in _animations)
                await play(animation);
    }
}
