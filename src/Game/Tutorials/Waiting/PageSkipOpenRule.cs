namespace Lumora.Tutorials;

/// <summary>Takes over one request for the page.</summary>
public sealed class PageSkipOpenRule<T> : IBasePageOpenRule where T : BasePage
{
    private readonly Func<bool>? _isActive;

    private PageSkipOpenRule(Func<bool>? isActive) => _isActive = isActive;

    public event Action? Started;

    public bool IsActive => _isActive?.Invoke() ?? true;

    /// <summary>What the page would have been opened with. Somebody waits for its callbacks.</summary>
    public ViewParam? Param { get; private set; }

    public static void Skip(Action action) => Skip(null, action);
    public static void Skip(Action<ViewParam?> action) => Skip(null, action);
    public static void Skip(Func<bool>? isActive, Action action) => Skip(isActive, _ => action());

    /// <summary>Runs the action in place of the first opening for which the condition holds.</summary>
    public static void Skip(Func<bool>? isActive, Action<ViewParam?> action)
    {
        var rule = new PageSkipOpenRule<T>(isActive);
        rule.Started += () =>
        {
            // Before the action, which may ask for the page itself.
            TransitionManager.RemoveRule<T>(rule);
            rule.Started = null;
            action(rule.Param);
        };
        TransitionManager.AddRule<T>(rule);
    }

    public void Init() { }

    public void Start(ViewParam? param)
    {
        Param = param;
        Started.Raise();
    }
}
