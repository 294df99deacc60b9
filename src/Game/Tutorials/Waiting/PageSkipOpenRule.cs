namespace Lumora.Tutorials;

/// <summary>Takes over a single request for a page.</summary>
public sealed class PageSkipOpenRule<T> : IBasePageOpenRule where T : BasePage
{
    private readonly Func<bool>? _isActive;

    private PageSkipOpenRule(Func<bool>? isActive) => _isActive = isActive;

    public event Action? Started;

    public bool IsActive => _isActive?.Invoke() ?? true;

    /// <summary>The parameters of the request. Whoever opens a page for it passes their callbacks on.</summary>
    public ViewParam? Param { get; private set; }

    public static void Skip(Action action) => Skip(null, action);
    public static void Skip(Action<ViewParam?> action) => Skip(null, action);
    public static void Skip(Func<bool>? isActive, Action action) => Skip(isActive, _ => action());

    /// <summary>Runs the action in place of the first opening of the page for which the condition holds.</summary>
    public static void Skip(Func<bool>? isActive, Action<ViewParam?> action)
    {
        var rule = new PageSkipOpenRule<T>(isActive);
        rule.Started += () =>
        {
            // The rule is removed first, because the action may ask for the page itself.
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
