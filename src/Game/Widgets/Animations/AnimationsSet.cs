namespace Lumora;

public sealed class AnimationsSetParams
{
    [Stored] private float _delay;
    [Stored] private bool _sequential;

    public float Delay => _delay;
    /// <summary>Whether the animations play one after another. Otherwise they play at the same time.</summary>
    public bool Sequential { get => _sequential; set => _sequential = value; }
}

/// <summary>Plays several animations as one. Its own delay comes before those of its members. Popups add the animations of their contents when they
/// open, and remove them when they have closed.</summary>
public sealed class AnimationsSet : BaseUiAnimation
{
    [Stored] private AnimationsSetParams _showParam = new();
    [Stored] private AnimationsSetParams _hideParam = new();
    [Stored] private List<BaseUiAnimation> _animations = [];

    /// <summary>Raised when the set begins to show its objects, after its own delay. A handler that throws stops the set.</summary>
    public event Action? ShowStart;
    /// <summary>Raised when the set begins to hide its objects, after its own delay. A handler that throws stops the set.</summary>
    public event Action? HideStart;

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
